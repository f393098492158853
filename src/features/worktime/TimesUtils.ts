/*
 * Answers questions about chronometers without touching the store: what their permissions allow,
 * under which key a view's list is held, and what a new one is called. A missing record,
 * permission set or flag counts as not permitted.
 */
import { type Id, sameId } from '@/core/utils/sameId';
import { cropText } from '@/core/utils/TextUtils';
import { t } from '@/i18n';
import type { ChronometerNoteRecord, ChronometerRecord, TimesView } from './records';

const permitted = (flag: keyof NonNullable<ChronometerRecord['permisos']>) => (time?: ChronometerRecord) =>
  !!time?.permisos?.[flag];

export const canUse = permitted('puedeUsar');
export const canDelete = permitted('puedeEliminar');
export const canAddIntervals = permitted('puedeAnadirIntervals');
export const canEditIntervals = permitted('puedeModificarIntervals');
export const canAddNote = permitted('puedeAnotar');
export const canEditNote = (note?: ChronometerNoteRecord) => !!note?.permisos?.puedeEditar;

/** The name of a list in the slice; empty for the person's own. */
export function viewKey({ idActividad, idComentario, noComentario, idTareaOrSubtarea, allUsers }: TimesView): string {
  const whose = allUsers ? '_allUsers' : '';
  // The order of these checks matters, since a comment also has its activity. Activity 7 with
  // comment 2 gives "activity-7-2"; with `noComentario` it gives "activity-7", and otherwise
  // "thread-7", or "thread_allUsers-7" for all users.
  if (idActividad && idComentario) return `activity-${idActividad}-${idComentario}`;
  if (idActividad) return noComentario ? `activity-${idActividad}` : `thread${whose}-${idActividad}`;
  return idTareaOrSubtarea ? `task${whose}-${idTareaOrSubtarea}` : '';
}

type Named = { nombre?: string };
type Comment = { idComentario?: Id };

export type TimedPost = {
  activity: {
    idActividad: Id;
    titulo?: string;
    fecha_str?: string;
    red?: Named;
    grupo?: Named;
    comentarios?: Comment[];
  };
  comment?: Comment;
};

export function generateTimeName({ activity, comment }: TimedPost): string {
  const { titulo, fecha_str = '', red, grupo, comentarios = [] } = activity;
  const place = red ? [red, grupo].map((named) => cropText(named?.nombre ?? '', 50)).join(' › ') : '';
  const which = titulo ? `"${cropText(titulo, 100)}"` : t('MVL_con_fecha', { fecha: fecha_str });
  // A comment that is not found gives -1 + 1 = 0, and the name then leaves out the number.
  const position = comentarios.findIndex(({ idComentario }) => sameId(idComentario, comment?.idComentario)) + 1;
  const what = comment
    ? t('MVL_comentario_en_la_actividad', { posicion: position ? ` #${position}` : '' })
    : t('MSG_actividad');
  // Runs of spaces shrink to one, including those inside a title.
  return `${what} ${which}, ${t('MSG_red').toLowerCase()} ${place}`.replace(/\s{2,}/g, ' ');
}
