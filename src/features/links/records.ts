import type { Flag } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';

type IdName =
  | 'idPersona'
  | 'idActividad'
  | 'idMensaje'
  | 'idFichero'
  | 'idRed'
  | 'idLibreta'
  | 'idPagina'
  | 'idTarea'
  | 'idEvento'
  | 'idChat'
  | 'idPersonaChat'
  | 'idContacto'
  | 'idRoom'
  | 'idVotacion'
  | 'idAreaTrabajo'
  | 'idMetaformulario'
  | 'idTicket'
  | 'idReunion'
  | 'idReciente';

/** The kind of a link's target, and its ids. With `idReciente`, the link came from a list of recent items. */
export type LinkTarget = Partial<Record<IdName, Id>> & {
  tipo: string;
  /** A pass that goes unread with the requests for the target. */
  kittyPride?: string;
  urlPDFActividad?: string;
  result?: { fichero?: FileRecord };
  seccion?: string;
  texto?: string;
  /** A timer's seconds. */
  tiempo?: number;
};

/** What a link points to: the server's answer for a short address, or a record built on the device. */
export interface DecodedLinkRecord {
  /** The link is only this address, to open outside the app. */
  urlNewTab?: string;
  operacion?: 'abrir' | 'nuevo' | 'imprimir';
  data?: LinkTarget;
  enlace?: { _id?: Id; idTipoEnlace?: number; caducado?: Flag; urlShortData?: { urlShort?: string } };
  /** Runs when a file has been fetched, before it opens. */
  callbackOK?: () => void;
}

/** A link of the server. A creation answers `urlShort`; the list has `URLShort` and `tipoEnlace`. */
export type LinkRecord = {
  idLink: Id;
  /** Added by the app to a link that it has just created. */
  linkType?: number;
  tipoEnlace?: { idTipoEnlace?: number };
  urlShort?: string;
  URLShort?: string;
  password?: string;
  descripcion?: string;
  entidad?: { idEntidad?: number; nombreInterfaz?: string };
  params?: { idRed?: Id; idGrupo?: Id; idCarpeta?: Id };
  /** Its lifetime in hours. */
  caducidad?: number;
  fechaCaducidad?: string;
  /** Expired or closed. */
  caducado?: Flag;
  /** -1 is no limit. */
  numeroDescargas?: number;
  filtrarIP?: Flag;
};

export type ExpirationRecord = { idCaducidad: Id; nombre: string; numHoras: number };

export type LinkTypeRecord = { idTipoEnlace: number; caducidades?: ExpirationRecord[] };
