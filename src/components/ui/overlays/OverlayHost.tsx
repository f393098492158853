import { memo, type ReactNode, useEffect } from 'react';
import { t } from '@/i18n';
import { ErrorBoundary } from '../screen/ErrorBoundary';
import { Notices } from './Notices';
import { overlays } from './openOverlay';
import { showToast } from './showToast';

const Overlay = memo(({ overlay }: { overlay: { draw: () => ReactNode } }) => overlay.draw());

function giveUp(overlay: { withdraw: () => void }) {
  overlay.withdraw();
  showToast(t('MVL_algo_ha_fallado'));
}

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
        <ErrorBoundary key={overlay.key} onError={() => giveUp(overlay)}>
          <Overlay overlay={overlay} />
        </ErrorBoundary>
      ))}
      <Notices />
    </>
  );
}
