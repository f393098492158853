import { openOverlay } from '@/components/ui/overlays/openOverlay';
import type { PinMode, PinResult } from './PINCodeModal';

/** Gives nothing when the modal was withdrawn: by the signal, or by the end of the session. */
export async function askPin(mode: PinMode, signal?: AbortSignal) {
  const { PINCodeModal } = await import('./PINCodeModal');
  return openOverlay<PinResult>(({ resolve }) => <PINCodeModal mode={mode} onCloseModal={resolve} />, { signal });
}
