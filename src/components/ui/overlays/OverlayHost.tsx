import { memo, type ReactNode, useEffect } from 'react';
import { Notices } from './Notices';
import { overlays } from './openOverlay';

const Overlay = memo(({ overlay }: { overlay: { draw: () => ReactNode } }) => overlay.draw());

function withdrawAll() {
  for (const overlay of overlays.get()) overlay.withdraw();
}

/** Mounted once, after the app and inside its providers. */
export function OverlayHost() {
  // The process may outlive its window, and the next one would show these above its splash and its gate.
  useEffect(() => withdrawAll, []);
  return (
    <>
      {overlays.useItems().map((overlay) => (
        <Overlay key={overlay.key} overlay={overlay} />
      ))}
      <Notices />
    </>
  );
}
