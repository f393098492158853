import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';

/** Whether the screen is in front and has been drawn since: only then does the browser hold a list's place. */
export function useOnShow() {
  const focused = useIsFocused();
  const [drawn, setDrawn] = useState(focused);
  useEffect(() => {
    const frame = requestAnimationFrame(() => setDrawn(focused));
    return () => cancelAnimationFrame(frame);
  }, [focused]);
  return focused && drawn;
}
