import { watchSession } from '@/app/sessionScope';
import { type OverlayOptions, openOverlay } from '@/components/ui/overlays/openOverlay';
import { loadOrTell } from '../overlays/loadOrTell';
import type { DateRequest } from './DatePicker';

/** Asks for a day (given as its local midday), a time of day on the day of `value`, or both. */
export async function pickDate({ accept, ...request }: DateRequest & Pick<OverlayOptions<Date>, 'accept'> = {}) {
  const sameSession = watchSession();
  const picker = await loadOrTell(import('./DatePicker'));
  if (!picker || !sameSession()) return undefined;
  return openOverlay<Date>((controls) => <picker.DatePicker {...request} {...controls} />, { accept });
}
