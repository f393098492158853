import type { Flag, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { ObjectTag } from '@/features/tags/records';

export interface FilePermissions {
  puedeEliminar?: Flag;
  puedeCrearEnlaces?: Flag;
  puedeEnviarseAFirma?: Flag;
  puedeSerFirmado?: Flag;
  puedeEditar?: Flag;
  puedeQuirbearse?: Flag;
  puedePonerTags?: Flag;
  puedeEliminarFicheroDesdeTarea?: Flag;
}

export type SignatureState = 'FIRMADO' | 'RECHAZADO' | 'ENVIADO' | 'GRAFOMÉTRICA';

/** A folder of a net's group. */
export interface FolderRecord {
  idCarpeta: number;
  /** "folder-" and its id; set by the client. */
  id?: string;
  nombre?: string;
  /** A key of the named palette. */
  color?: string;
  permisos?: { puedeEditar?: Flag; puedeEliminar?: Flag; puedeCrearEnlacesPublicos?: Flag };
}

/** A file as the server describes it. */
export interface FileRecord {
  /** One that begins with "_" is made up on the device, for a picture that is no file of the server. */
  idFichero: number | string;
  /** "file-" and its id; set by the client on listed files. */
  id?: string;
  nombre?: string;
  extension?: string;
  size?: number;
  fecha_str?: string;
  /** The name of its preview picture, or of a generic one: ask `canShowPreview`. */
  preview?: string;
  /** A value of `typeFiles`. */
  tipoArchivo?: number;
  red?: { idRed: number; nombre?: string };
  grupo?: { idGrupo: number; nombre?: string; grupoConIdentidades?: Flag; personaConIdentidadEnGrupo?: Flag };
  persona?: PersonRecord;
  identidad?: { idIdentidad: number; nombre?: string };
  idActividad?: number;
  idComentario?: string;
  idMensaje?: Id;
  idTarea?: Id;
  idChat?: Id;
  idCarpeta?: number;
  /** From the group's root down to its folder. */
  rutaCarpeta?: Pick<FolderRecord, 'nombre'>[];
  tagsObj?: ObjectTag[];
  entorno?: { idEntorno?: number };
  firma?: { estado?: SignatureState };
  encrypt?: Flag;
  /** The assistant has analysed it. */
  estaQuirbeado?: Flag;
  puedenEditarTodos?: Flag;
  ofimatica?: {
    iniciarEnCollabora?: Flag;
    collabora?: { urlCollabora?: string };
    document?: { permissions?: { edit?: Flag } };
  };
  permisos?: FilePermissions;
  /** The virus scan: absent when none applies, empty while it is pending. */
  clamav?: { infected?: boolean } | '' | null;
}

/** A file that the server has taken and that nothing shows yet. */
export interface UploadedFileRecord {
  /** The name by which an action publishes it. */
  serverFileName: string;
  serverFileNameSinExtension?: string;
  originalFileName?: string;
  extension?: string;
  preview?: string;
  size?: number;
  encrypt?: Flag;
  pathEnGrupo?: string;
  /** Where its picture can be seen until it is published. */
  urlFileTMP?: string;
  esPDFDeFormulario?: boolean;
  /** The editor's picture that it belongs to; set by the client. */
  idImage?: string;
  /** Chosen for it by the person; set by the client. */
  folder?: FolderRecord;
  /** Who alone may see it; set by the client. Absent when nobody is excluded. */
  personasPuedenVer?: number[];
  /** The address that, with "/" and `serverFileName`, shows a form's picture. */
  uploadFilePath?: string;
  /** The kind of chat message that carries it, for a voice or video note; set by the client. */
  typeFile?: number;
}

/** An entry of a composer's list: a new upload, or a stored file of what is being edited. */
export type AttachedFile = Partial<UploadedFileRecord> & Partial<FileRecord>;

/** A file on the phone, as a picker or another app hands it over. */
export interface PickedFile {
  uri: string;
  fileName?: string | null;
  fileSize?: number;
  /** The MIME type. */
  type?: string;
  idImage?: string;
  /** Merged into the record of the finished upload. */
  dataToCallback?: Pick<UploadedFileRecord, 'typeFile'>;
}

/** A stored file on its way to a composer, as the route parameter `shareQuelvaFile`. */
export type SharedQuelvaFile = FileRecord & { fileUrlSever: string };

export type SharedFileRecord = {
  fileName: string;
  uri: string;
  mimeType?: string;
  extension?: string;
  fileSize: number;
};

/** What another app has shared. It reaches a writing screen as the parameter `shareDataFromSelector`. */
export type SharedContentRecord =
  | { type: 'url' | 'text'; value: { text: string } }
  | { type: 'file'; value: SharedFileRecord; values: SharedFileRecord[] };
