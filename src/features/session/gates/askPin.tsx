import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { PINCodeModal, type PinMode, type PinResult } from './PINCodeModal';

/** Gives nothing when the modal was withdrawn: by the signal, or by the end of the session. */
export function askPin(mode: PinMode, signal?: AbortSignal) {
  return openOverlay<PinResult>(({ resolve }) => <PINCodeModal mode={mode} onCloseModal={resolve} />, { signal });
}
