import { type OverlayOptions, openOverlay } from '@/components/ui/overlays/openOverlay';
import { DatePicker, type DateRequest } from './DatePicker';

/** Asks for a day (given as its local midday), a time of day on the day of `value`, or both. */
export function pickDate({ accept, ...request }: DateRequest & Pick<OverlayOptions<Date>, 'accept'> = {}) {
  return openOverlay<Date>((controls) => <DatePicker {...request} {...controls} />, { accept });
}
