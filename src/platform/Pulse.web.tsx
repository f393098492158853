/*
 * Scales its children between 1 and 1.4 with the browser's own animation while `active` is set.
 * Clearing `active` or unmounting cancels it, which drops the box back to its natural size.
 */
import { useEffect, useRef } from 'react';
import type { PulseProps } from './Pulse';

/** `Animated` would have React draw every frame here. */
export function Pulse({ active, children }: PulseProps) {
  const box = useRef<HTMLDivElement>(null);

  useEffect(() => {
    if (!active) return;
    const pulse = box.current?.animate?.(
      { transform: ['scale(1)', 'scale(1.4)'] },
      { duration: 1000, easing: 'ease-in-out', direction: 'alternate', iterations: Number.POSITIVE_INFINITY },
    );
    return () => pulse?.cancel();
  }, [active]);

  return <div ref={box}>{children}</div>;
}
