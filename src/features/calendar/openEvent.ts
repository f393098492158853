import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { mapAddress } from '@/platform/maps';
import { CANCELLED, type ServerAction, toldIfFails } from '@/service/callServer';
import { getEventByEventId, refreshEvent } from './actions/events';
import { getEventsCalendar } from './mapEvents';
import type { MappedCalendarEvent, Place } from './records';

export const tellGone = () =>
  void showAlert(t('MSG_atencion'), t('MSG_la_entidad_ya_no_existe_o_no_tiene_acceso_a_ella'));

/** Reads an event in the person's own time zone. Of the failures it tells only that the event is gone. */
export const readNewest =
  (wanted: Parameters<typeof getEventByEventId>[0]): ServerAction<MappedCalendarEvent> =>
  async (dispatch) => {
    const read = await dispatch(getEventByEventId(wanted));
    if (!read.ok) return read;
    const [event] = getEventsCalendar({ events: read.data && [read.data] });
    if (event) return { ok: true, data: event };
    dispatch(refreshEvent({ idEvento: wanted.idEvento }));
    tellGone();
    return CANCELLED;
  };

/** For an event that the person has asked to see or change: it tells why when it cannot. */
export const readEvent = (wanted: Parameters<typeof readNewest>[0]) => toldIfFails(readNewest(wanted));

export function openInMaps({ ubicacion = '', latitud, longitud }: Place) {
  const [latitude, longitude] = [Number(latitud), Number(longitud)];
  const address = mapAddress({ name: ubicacion, point: latitude || longitude ? [latitude, longitude] : undefined });
  linking.openURL(address).catch(() => showToast(t('MSG_no_se_pudo_abrir_el_enlace')));
}
