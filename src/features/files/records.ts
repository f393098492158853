/** A file as the server describes it. */
export interface FileRecord {
  /** One that begins with "_" is made up on the device, for a picture that is no file of the server. */
  idFichero: number | string;
  nombre?: string;
  extension?: string;
  size?: number;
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
  encrypt?: boolean;
  pathEnGrupo?: string;
  /** Where its picture can be seen until it is published. */
  urlFileTMP?: string;
  esPDFDeFormulario?: boolean;
  /** The editor's picture that it belongs to; set by the client. */
  idImage?: string;
}
