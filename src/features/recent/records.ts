import type { Flag } from '@/core/records';
import type { Id } from '@/core/utils/sameId';

export type EntityIds = Partial<
  Record<'idActividad' | 'idComentario' | 'idMensaje' | 'idFichero' | 'idTarea' | 'idPagina', Id>
>;

/** Something that the person worked on lately or, with `wip`, pinned to the fast list. */
export type RecentItemRecord = EntityIds & {
  idReciente: Id;
  wip?: Flag;
  idEntidad?: number;
  idEvento?: Id;
  idReunion?: Id;
  titulo?: string;
  /** May hold HTML. */
  texto?: string;
  fechaModificacion?: string;
  color?: string;
  /** Grows along the fast list; fractions occur. */
  orden?: number;
  colorCalendario?: string;
  /** Of a link: its kind, its target's kind and its address. */
  idTipoEnlace?: number;
  idEntidadEnlace?: number;
  urlShort?: string;
  permisos?: { puedeOlvidar?: Flag };
};

/** What is read of an activity, a comment, a file, a message, a task or a page to pin it. */
export type Pinnable = EntityIds & {
  titulo?: string;
  texto?: string;
  asunto?: string;
  nombre?: string;
  color?: string;
  red?: { idRed?: Id };
  grupo?: { idGrupo?: Id };
  libreta?: { idLibreta?: Id };
  marcador?: { idMarcador?: Id };
};
