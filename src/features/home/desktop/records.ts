import type { Flag } from '@/core/records';
import type { Id } from '@/core/utils/sameId';

export type DesktopIconRecord = {
  idIcono: Id;
  esCarpeta?: Flag;
  /** The folder that holds it. */
  idCarpeta?: Id;
  nombre?: string;
  idEntidad?: number;
  idAccion?: number;
  /** The suffix and the id of the link behind it. */
  sufijo?: string;
  idEnlace?: Id;
  params?: { URL?: string; idRed?: Id; idGrupo?: Id; idPersona?: Id };
  urlImagen?: string;
  /** A note's title, HTML and key in the palette of pages. */
  titulo?: string;
  texto?: string;
  color?: string;
  bandera?: number;
  cerrada?: Flag;
  /** Added by the app while a shake that the server asked for waits to be played. */
  animate?: boolean;
};
