/*
 * Turns ticks per group into the server calls that show or hide the groups' calendars. Groups that
 * already are as ticked need no call; the others run together, and the events are read again if at
 * least one succeeded. The first failure found is the outcome, even when other changes went
 * through.
 */
import { sameId } from '@/core/utils/sameId';
import { DONE, type ServerAction } from '@/service/callServer';
import { getTypeCalendarId } from '../CalendarUtils';
import type { CalendarsById } from '../records';
import { getCalendarsByNetAndGroup, toggleShowCalendar } from './calendars';
import { reloadEvents } from './events';

const calendarsOf = (calendars: CalendarsById | null, idRed: number, idGrupo: number) =>
  Object.values(calendars ?? {}).filter(
    ({ red, grupo }) => sameId(red?.idRed, idRed) && sameId(grupo?.idGrupo, idGrupo),
  );

export const shownCalendarOf = (...group: Parameters<typeof calendarsOf>) =>
  calendarsOf(...group).find(
    ({ oculto, tipoCalendario }) => !oculto && tipoCalendario?.idTipoCalendario === getTypeCalendarId('personal'),
  );

/** Shows or hides the calendars of a net's groups, by the groups' ids. After a failure, only what failed is left to do. */
export const chooseGroupCalendars =
  (idRed: number, ticks: Record<number, boolean>): ServerAction =>
  async (dispatch, getState) => {
    const { calendars } = getState().calendars;
    const changes = Object.entries(ticks).flatMap(([key, show]): ServerAction | [] => {
      const idGrupo = Number(key);
      const shown = shownCalendarOf(calendars, idRed, idGrupo);
      // A ticked group with a shown calendar, or an unticked one without, is left alone.
      if (show === !!shown) return [];
      // Hiding takes the shown calendar, showing takes the first one held for the group. If none
      // is held, the group's calendars are fetched instead.
      const idCalendario = (shown ?? calendarsOf(calendars, idRed, idGrupo)[0])?.idCalendario;
      return idCalendario ? toggleShowCalendar({ idCalendario, show }) : getCalendarsByNetAndGroup({ idRed, idGrupo });
    });
    const outcomes = await Promise.all(changes.map((change) => dispatch(change)));
    if (outcomes.some(({ ok }) => ok)) dispatch(reloadEvents());
    return outcomes.find(({ ok }) => !ok) ?? DONE;
  };
