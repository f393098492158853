/*
 * Turns a recent item or an upcoming record into what a row shows: icon, colours, title, text and
 * date. getDataElements lays down the common fields from the item, then spreads over them what its
 * kind adds, so a kind needs to state only what differs. An item whose kind has no entry in the
 * table goes to byIds, which judges by the ids present and may replace the title, text and date
 * too.
 */
import dayjs from 'dayjs';
import { Text } from 'react-native';
import { luminosos, strToColorTable } from '@/components/ui/ColorUtils';
import { getTextEntityLinkType, typeEntities as kinds } from '@/components/ui/EntitiesUtils';
import { AppColors } from '@/components/ui/theme';
import { formatDate, isToday, readDate } from '@/core/utils/dates';
import type { Id } from '@/core/utils/sameId';
import { sentenceCase } from '@/core/utils/text/letters';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import type { RecentItemRecord } from '@/features/recent/records';
import { priorityColor } from '@/features/tasks/rules/catalogues';
import { type TextKey, t } from '@/i18n';
import type { ActionRowContent } from './ActionItem';

/** What is read of a recent item, or of an upcoming event, meeting or task. */
export type RowItem = Partial<Omit<RecentItemRecord, 'permisos' | 'color' | 'idEvento' | 'idReunion'>> & {
  /**
   * The two ids are left out of the recent record's fields above and declared again as Id. The
   * name, the dates and the priority are what byIds reads besides.
   */
  idEvento?: Id;
  idReunion?: Id;
  nombre?: string;
  fechaInicio?: string;
  fechaFin?: string;
  prioridad?: { idPrioridad?: number };
};

const PLAIN = '#666666';
const USUAL_PRIORITY = 3;

const time = (date?: string) => formatDate(date, 'HH:mm');

/** In words near today, else as a date. */
function calendarText(date: string | undefined) {
  // Both sides are cut to the start of their day, so calendar days are counted and not spans of 24
  // hours: 23:50 seen at 00:10 is already one day ago. A date still to come gives a negative
  // number.
  const daysAgo = dayjs().startOf('day').diff(readDate(date).startOf('day'), 'day');
  if (daysAgo === 0 || daysAgo === 1) return `${t(daysAgo ? 'MSG_ayer' : 'MSG_hoy')}, ${time(date)}`;
  // From two to six days ago the weekday is enough. At seven it would be the name of today's own
  // weekday, so from there on, and for dates to come, the full date is given.
  return sentenceCase(formatDate(date, daysAgo > 1 && daysAgo < 7 ? 'dddd, HH:mm' : 'L'));
}

/**
 * The colour is picked by the meeting's id, so it does not depend on the row's position in the
 * list.
 */
const meeting = ({ idReunion }: RowItem): ActionRowContent => ({
  iconName: 'handshake',
  iconColor: strToColorTable(String(idReunion), Object.values(luminosos)),
});

const activity: ActionRowContent = { iconName: 'file-lines', solid: true, iconColor: AppColors.activityColor };
const task: ActionRowContent = { iconName: 'check', solid: true, iconColor: AppColors.taskColor };

/**
 * The satisfies clause makes the compiler demand a text for every kind, so a new kind cannot be
 * forgotten here. The Partial type keeps a lookup by an arbitrary number possibly undefined, which
 * linkText relies on.
 */
const LINK_TARGETS: Partial<Record<number, TextKey>> = {
  [kinds.red]: 'MSG_red',
  [kinds.persona]: 'MVL_persona',
  [kinds.actividad]: 'MSG_actividad',
  [kinds.comentario]: 'MSG_comentario',
  [kinds.fichero]: 'MSG_fichero',
  [kinds.formulario]: 'MSG_formulario',
  [kinds.mensaje]: 'MSG_mensaje',
  [kinds.metaformulario]: 'MSG_meta_formulario',
  [kinds.calendario]: 'MSG_calendario',
  [kinds.tarea]: 'MSG_tarea',
  [kinds.entorno]: 'MSG_tipored_entorno',
  [kinds.conversacion]: 'MSG_chat',
  [kinds.busqueda]: 'MVL_busqueda',
  [kinds.carpeta]: 'MVL_carpeta',
  [kinds.libreta]: 'MVL_libreta',
  [kinds.pagina]: 'MSG_pagina',
  [kinds.areaTrabajo]: 'MSG_area_de_trabajo',
  [kinds.almacen]: 'MVL_almacen',
  [kinds.evento]: 'MSG_evento',
  [kinds.proveedor]: 'MVL_proveedor',
  [kinds.recursoAlmacen]: 'MVL_recurso',
  [kinds.url]: 'MVL_direccion_web',
  [kinds.llamadaTelefono]: 'MVL_llamada',
  [kinds.temporizador]: 'MSG_temporizador',
  [kinds.chatSoporte]: 'MVL_chat_de_soporte',
  [kinds.audioRoom]: 'MVL_sala_de_voz',
  [kinds.reunion]: 'MSG_reunion',
  [kinds.brimelLink]: 'MSG_enlace',
  [kinds.reciente]: 'MSG_actividad_reciente__INCIDENCIAS',
  [kinds.ambitoIncidencia]: 'MSG_ambito',
  [kinds.seccionIncidencia]: 'MVL_seccion',
  [kinds.ticketIncidencia]: 'MSG_ticket__INCIDENCIAS',
  [kinds.bovedaAlmacenClaves]: 'MVL_boveda',
  [kinds.secretoAlmacenClaves]: 'MVL_secreto',
  [kinds.reservaRecurso]: 'MVL_reserva',
  [kinds.solicitudBajaPersona]: 'MSG_tipo_notificacion_44',
  [kinds.queryAreaTrabajo]: 'MSG_area_de_trabajo',
  [kinds.contactoTelefono]: 'MVL_contacto',
} satisfies Record<(typeof kinds)[keyof typeof kinds], TextKey>;

/**
 * A link to a task becomes the link type's name joined with the lowercase word for a task. With a
 * missing or unknown target kind, the type's name stands alone.
 */
function linkText({ idTipoEnlace, idEntidadEnlace = 0 }: RowItem) {
  const enlace = getTextEntityLinkType(idTipoEnlace);
  const target = LINK_TARGETS[idEntidadEnlace];
  return target ? t('MVL_enlace_a', { enlace, destino: t(target).toLowerCase() }) : enlace;
}

/**
 * The results are spread over the common fields, so a title or date returned here would replace
 * the item's own. The fallback for an event's colour uses ||, which also covers an empty string.
 */
const BY_KIND: Partial<Record<number, (item: RowItem) => ActionRowContent>> = {
  [kinds.actividad]: () => activity,
  [kinds.comentario]: () => ({ ...activity, isComment: true }),
  [kinds.evento]: ({ colorCalendario }) => ({
    iconName: 'calendar',
    iconColor: colorCalendario || AppColors.eventColor,
  }),
  [kinds.tarea]: () => task,
  [kinds.pagina]: () => ({ iconName: 'note', solid: true, iconColor: AppColors.noteColor }),
  [kinds.fichero]: () => ({ iconName: 'paperclip', iconColor: AppColors.documentColor }),
  [kinds.reunion]: meeting,
  [kinds.mensaje]: () => ({ iconName: 'envelope', solid: true, iconColor: AppColors.messageColor }),
  [kinds.brimelLink]: (item) => ({ iconName: 'link', iconColor: AppColors.linkColor, infoText: linkText(item) }),
  [kinds.llamadaTelefono]: () => ({ iconName: 'phone', iconColor: PLAIN }),
};

/**
 * The ids are tried in the order event, meeting, task, and the first one present decides. With
 * none of them the result is empty and the common fields stay as they were.
 */
function byIds(item: RowItem): ActionRowContent {
  const { fechaInicio, fechaFin, titulo } = item;
  const day = isToday(fechaInicio) ? `${t('MSG_hoy')},` : formatDate(fechaInicio, 'DD/MM/YYYY');
  // These replace the common fields. The title falls back to nombre when there is no titulo, and
  // the empty text removes whatever the item had.
  const named = {
    title: decodeEntities(titulo ?? item.nombre),
    text: '',
    dateText: `${day} ${time(fechaInicio)} - ${time(fechaFin)}`,
  };
  if (item.idEvento) {
    const iconColor = item.colorCalendario || AppColors.gray;
    return { ...named, iconName: 'calendar', iconColor, dateDay: formatDate(fechaInicio, 'D') };
  }
  if (item.idReunion) return { ...named, ...meeting(item) };
  if (!item.idTarea) return {};
  // A task without a priority shows 0 in its text, but its patch takes the colour of priority 3,
  // because the || below replaces the zero.
  const priority = item.prioridad?.idPrioridad ?? 0;
  // Built as an element because a plain string cannot hold several colours. The patch is a
  // background behind four no-break spaces. Only the day is given here, without the start and end
  // times.
  const dateText = (
    <Text>
      {day} <Text style={{ color: AppColors.secondary }}>{` [${t('MSG_prioridad')} ${priority}] `}</Text>
      <Text style={{ backgroundColor: priorityColor(priority || USUAL_PRIORITY) }}>{'\u00a0'.repeat(4)}</Text>
    </Text>
  );
  // dateText has to come last, since named already holds the plain version with the times.
  return { ...named, ...task, dateText };
}

export const getDataElements = (item: RowItem): ActionRowContent => ({
  title: decodeEntities(item.titulo),
  text: item.texto,
  dateText: calendarText(item.fechaModificacion),
  ...(BY_KIND[item.idEntidad ?? 0] ?? byIds)(item),
});
