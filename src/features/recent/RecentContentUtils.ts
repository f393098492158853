import { typeEntities } from '@/components/ui/EntitiesUtils';
import { t } from '@/i18n';
import type { Pinnable, RecentItemRecord } from './records';

const { actividad, comentario, mensaje, fichero, tarea, pagina } = typeEntities;

const ORDER_STEP = 65536;

/** The entry of an option list that leads to `pinToFastList`. */
export const fastListOption = () =>
  ({
    id: 'addFastList',
    name: t('MSG_anclar_a_lista_rapida'),
    icon: { type: 'FontAwesome6Pro', name: 'star' },
  }) as const;

/** The parameters that pin a record. The first id that it carries tells its kind: a file also names its task. */
export function prepareDataToFastList(record: Pinnable) {
  const { idActividad, idComentario, idTarea, idFichero, idPagina, idMensaje, titulo, texto } = record;
  const place = { idRed: record.red?.idRed, idGrupo: record.grupo?.idGrupo };
  if (idFichero) return { idEntidad: fichero, idFichero, nombre: record.nombre, ...place };
  if (idTarea) return { idEntidad: tarea, idTarea, idActividad, idComentario, titulo, texto, ...place };
  if (idPagina) {
    const where = { idLibreta: record.libreta?.idLibreta, idMarcador: record.marcador?.idMarcador };
    return { idEntidad: pagina, idPagina, titulo, texto, colorPagina: record.color, ...where };
  }
  if (idMensaje) return { idEntidad: mensaje, idMensaje, titulo: record.asunto, texto };
  if (idComentario) return { idEntidad: comentario, idActividad, idComentario, titulo, texto, ...place };
  return idActividad ? { idEntidad: actividad, idActividad, titulo, texto, ...place } : {};
}

/** The order value of an item that is put between these two. */
export function orderBetween(before?: RecentItemRecord, after?: RecentItemRecord): number | undefined {
  if (after) return ((before?.orden ?? 0) + (after.orden ?? 0)) / 2;
  return before && (before.orden ?? 0) + ORDER_STEP;
}
