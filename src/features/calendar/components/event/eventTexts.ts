/*
 * Turns a mapped event into the phrases shown on cards and in the detail view. Event times go
 * through wallClockValue before they are formatted, while a server instant such as the creation
 * date is first moved to the user's zone by wallAt. Several helpers return undefined or an empty
 * string when they have nothing to say, and the components rely on that to leave out the line.
 */
import dayjs from 'dayjs';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { wallClockAt, wallClockValue } from '@/core/utils/serverTime';
import { type TextKey, t } from '@/i18n';
import type { DayEvent } from '../../days';
import type { Alarm, CatalogueEntry, MappedCalendarEvent } from '../../records';
import type { Catalogues } from '../../useCatalogues';
import { dayText, hourText, momentText, serverText, startOfDay, wallNow } from '../../wallClock';

export const WITHOUT_END = '31/12/9999';

const startOf = (event: MappedCalendarEvent) => wallClockValue(event.startDateObj);
const endOf = (event: MappedCalendarEvent) => wallClockValue(event.endDateObj);
const fillsDay = (event: DayEvent) => event.isAllDay || !!event.fakeData?.isAllDay;

/** The end that an open-ended event carries is only a far-off stand-in. */
const openEndText = (event: MappedCalendarEvent) => `${momentText(startOf(event))} - ...`;

/**
 * The order of the tests matters: an open end wins over all-day, and all-day wins over
 * fakeData.endsAt, which closes a stretch that starts at 00:00.
 */
export function cardTimeText(event: DayEvent) {
  if (event.fechaFinIndeterminada) return openEndText(event);
  if (fillsDay(event)) return t('MSG_todo_el_dia');
  return event.fakeData?.endsAt
    ? `00:00 - ${event.fakeData.endsAt}`
    : `${hourText(startOf(event))} - ${event.duration.str}`;
}

export function dateText(event: DayEvent) {
  if (event.fechaFinIndeterminada) return openEndText(event);
  if (fillsDay(event)) return t('MSG_todo_el_dia');
  return `${momentText(startOf(event))} - ${event.duration.days > 1 ? momentText(endOf(event)) : event.duration.str}`;
}

/**
 * Gives a span just for all-day events of more than one day. The end is treated as exclusive: an
 * end at 00:00 on 4 March, less 1, falls on 3 March, the last day covered.
 */
export const daySpanText = (event: DayEvent) =>
  fillsDay(event) && event.duration.days > 1 && !event.fechaFinIndeterminada
    ? `${dayText(startOf(event), 'DD MMM YYYY')} - ${dayText(endOf(event) - 1, 'DD MMM YYYY')}`
    : undefined;

export function repetitionText({ repeat }: MappedCalendarEvent, frequency: CatalogueEntry[] | null) {
  const entry = repeat?.esRepeticion ? frequency?.find(({ id }) => id === repeat.freq) : undefined;
  if (!repeat || !entry) return undefined;
  const periods: Record<string, string> = {
    DIARIO: t('MSG_duracion_dias__TAREAS'),
    SEMANAL: t('MSG_semanas'),
    MENSUAL: t('MSG_duracion_meses__TAREAS'),
    ANUAL: t('MVL_anos'),
  };
  // A unidad of 1 uses the catalogue's own name, while 2 with SEMANAL fills the template with 2
  // and the word for weeks. An id missing from periods gives undefined, which the final filter
  // drops.
  const often =
    Number(repeat.unidad) === 1
      ? entry.name
      : periods[entry.id] && t('MVL_cada', { num: repeat.unidad, unidad: periods[entry.id] });
  const until = repeat.finStr && repeat.finStr !== WITHOUT_END && t('MVL_hasta_el', { fecha: repeat.finStr });
  return [t('MVL_se_repite'), often?.toLowerCase(), until].filter(Boolean).join(' ');
}

const UNIT_WORDS: Partial<Record<string, [one: TextKey, many: TextKey]>> = {
  minutos: ['MSG_minuto', 'MSG_minutos'],
  horas: ['MSG_hora', 'MSG_horas'],
  días: ['MSG_dia', 'MSG_dias__abbrev2'],
};

export function alarmText(
  { accion, unidad, cantidad }: Alarm,
  { notificationsActions, notificationsUnits }: Catalogues,
) {
  const unit = notificationsUnits?.find(({ id }) => id === unidad);
  // No phrase is possible without a known unit, for instance while the catalogue is null;
  // EventRows filters the empty string out.
  if (!unit) return '';
  const action = notificationsActions?.find(({ id }) => id === accion);
  const how = action?.id === 'TELEFONO' ? `${t('MSG_llamada_de')} ${action.name}` : (action?.name ?? '');
  const count = Number(cantidad);
  // A count of 1 in horas picks index 0, the singular; 30 minutos picks index 1. A unit outside
  // the table keeps its catalogue name.
  const word = UNIT_WORDS[unit.name]?.[count === 1 ? 0 : 1];
  const when = count === 0 ? t('MSG_a_la_hora_del_evento') : `${count} ${word ? t(word) : unit.name} ${t('MSG_antes')}`;
  return `${how} (${when.toLowerCase()})`;
}

/** What a clock in the zone showed at an instant of the server. */
export function wallAt(instant: string | number | undefined, timeZone?: string) {
  // dayjs(undefined) means now, while dayjs(null) is invalid, so a missing instant has to become
  // null for wallAt to return undefined.
  const time = dayjs(instant ?? null);
  return time.isValid() ? wallClockValue(wallClockAt(time.valueOf(), timeZone)) : undefined;
}

export function creationText({ fechaCreacion }: MappedCalendarEvent, timeZone?: string) {
  const created = wallAt(fechaCreacion, timeZone);
  if (created === undefined) return undefined;
  // Both sides are wall-clock days in the same zone, so this is the user's today. fromNow takes
  // the raw instant instead, since a shifted value would distort the distance.
  const isToday = startOfDay(created) === startOfDay(wallNow(timeZone));
  const ago = isToday ? t('MSG_hoy').toLowerCase() : dayjs(fechaCreacion).fromNow();
  return `${t('MSG_creada')} ${ago} (${serverText(created, 'DD/MM/YYYY HH:mm')})`;
}

const LOAN_STATES: Partial<Record<number, string>> = {
  0: t('MVL_esperando'),
  1: t('MVL_en_fecha'),
  10: t('MVL_prestado'),
  11: t('MVL_no_devuelto'),
  20: t('MVL_devuelto'),
  21: t('MVL_devuelto_fuera_de_plazo'),
  30: t('MSG_cancelada__TAREAS'),
  40: t('MVL_desierta'),
  50: t('MVL_finalizada'),
};

/**
 * State 0 is a real entry, hence ?? and not ||; a missing idEstado becomes -1, which matches no
 * state.
 */
export const loanText = ({ estadoPrestamo }: MappedCalendarEvent) =>
  t('TEMPLATE_la_reserva_esta_VALOR', { valor: LOAN_STATES[estadoPrestamo?.idEstado ?? -1]?.toLowerCase() });

/** The activity or comment that the event belongs to. */
export function postOf({ QuelvaData }: MappedCalendarEvent) {
  // Takes the part before the colon: "123:45" and plain "123" both give activity 123. Without
  // QuelvaData this is NaN, and the lookup by idEntidad finds nothing, so the result is undefined.
  const idActivity = Number(String(QuelvaData?.id).split(':')[0]);
  return {
    [typeEntities.actividad]: {
      idActivity,
      text: t('MSG_este_evento_esta_asociado_ACTIVIDAD'),
      link: t('MSG_ver_actividad'),
    },
    [typeEntities.comentario]: {
      idActivity,
      text: t('MSG_este_evento_esta_asociado_COMENTARIO'),
      link: t('MSG_ver_comentario'),
    },
  }[Number(QuelvaData?.idEntidad)];
}
