import { filesHost } from '@/core/hosts';
import type { Flag } from '@/core/records';
import { getBasicCredentials } from '@/core/utils/basicCredentials';
import type { Id } from '@/core/utils/sameId';
import type { TextKey } from '@/i18n';
import { isIOS } from '@/platform/os';
import { extensionesImagenes } from './fileKinds';
import type { FilePermissions, FileRecord } from './records';

export { extensionesImagenes, extensionesPrevisualizacion, getTypeFile } from './fileKinds';

/** What a file belongs to: `tipoFichero` of an upload, `tipoArchivo` of a stored file. */
export const typeFiles = {
  activity: 1,
  comment: 2,
  message: 3,
  profile: 4,
  nets: 5,
  forms: 7,
  previewForm: 8,
  task: 9,
  chat: 10,
  fileForm: 11,
  certificate: -1,
} as const;

export type TypeFile = (typeof typeFiles)[keyof typeof typeFiles];

/** What files need to know of the group that holds them. */
export type FilesGroup = { idGrupo: number; permisos?: { puedeCrearCarpetas?: Flag } };

export const canCreateFolder = (group?: FilesGroup | null) => !!group?.permisos?.puedeCrearCarpetas;

/** The values of `errorCodeQel` by which the file service names a failure. */
export const errorCodes = {
  ficheroYaExiste: '827c0e6ce1f18424c7fcccdfb3edba52_001',
  carpetaYaExiste: '827c0e6ce1f18424c7fcccdfb3edba52_custom001',
  carpetaNoVaciaCarpetas: '827c0e6ce1f18424c7fcccdfb3edba52_002',
  carpetaNoVaciaFicheros: '827c0e6ce1f18424c7fcccdfb3edba52_003',
  intentoTransferirFicheroOtraGrupo: '827c0e6ce1f18424c7fcccdfb3edba52_004',
  ficheroSubidoInfectado: 'f47ac119bafcf9b7c85f5359c9a9bce7_001',
} as const;

export const getFilenameExtension = (filename?: string | null) =>
  /\.([^.]*)$/.exec(filename ?? '')?.[1]?.toLowerCase() ?? '';

/** The name of a picked file. iOS hands over its HEIC photos as JPEG, under their old name. */
export function getFilename({ fileName, uri }: { fileName?: string | null; uri: string }): string {
  const name = fileName || uri.slice(uri.lastIndexOf('/') + 1);
  return isIOS && getFilenameExtension(name) === 'heic' ? `${name.split('.')[0]}.jpg` : name;
}

type Named = { nombre?: string; extension?: string };

/** In lower case, from the record or else from its name. */
export const extensionOf = (file: Named) => file.extension?.toLowerCase() || getFilenameExtension(file.nombre);

const isValidFileName = (name: string) =>
  name.replace(/\.[^.]*$/, '') !== '' && ![...name].some((letter) => letter < ' ' || '<>:"/\\|$?*'.includes(letter));

const LONGEST_NAME = 249;

/** Why a file of that extension cannot take the typed name; nothing when it can. */
export function whyNotRename(name: string, extension = ''): TextKey | undefined {
  if (name.length > LONGEST_NAME) return 'MSG_nombre_del_fichero_demasiado_largo';
  if (!isValidFileName(name)) return 'MSG_el_nombre_del_fichero_no_es_valido';
  if (getFilenameExtension(name) !== extension.toLowerCase()) return 'MSG_no_puede_editar_la_extension_del_fichero';
}

type AddressOptions = { download?: unknown; preview?: unknown; token?: string; idPersona?: Id };

const bit = (value: unknown) => (value ? 1 : 0);
const askerOf = ({ token, idPersona }: AddressOptions) => (token ? { token, idPersona } : getBasicCredentials());

function addressWith(query: Record<string, Id | undefined>) {
  const pairs = Object.entries(query).map(([name, value = '']) => [name, String(value)]);
  return `${filesHost()}/ficheros_getFile?${new URLSearchParams(pairs)}`;
}

/** The address of a stored file, already encoded. It carries the session's token, so it must never leave the app. */
export function getURLFile(options: AddressOptions & { file?: { idFichero?: Id } | null; marcarReciente?: unknown }) {
  if (!options.file) return '';
  const { token, idPersona } = askerOf(options);
  return addressWith({
    idFichero: options.file.idFichero,
    idPersona,
    download: bit(options.download),
    getPreview: bit(options.preview),
    TOKEN: token,
    marcarReciente: bit(options.marcarReciente),
  });
}

type StoredName = {
  fileNameServer: string;
  typeFile: TypeFile;
  idEntorno?: Id;
  idRed?: Id;
  idGrupo?: Id;
  fileName?: string;
};

/** The address of a file that is known only by the name under which the server keeps it. */
export function getURLFileFromFileNameServer(options: AddressOptions & StoredName) {
  const { token, idPersona } = askerOf(options);
  return addressWith({
    fileNameServer: options.fileNameServer,
    extension: getFilenameExtension(options.fileNameServer),
    tipoFichero: options.typeFile,
    fileName: options.fileName,
    idPersona,
    download: bit(options.download),
    getPreview: bit(options.preview),
    idEntorno: options.idEntorno,
    idRed: options.idRed || -1,
    idGrupo: options.idGrupo || -1,
    TOKEN: token,
  });
}

const may = (right: keyof FilePermissions) => (file: Pick<FileRecord, 'permisos'>) => !!file.permisos?.[right];

export const canDelete = may('puedeEliminar');
export const canCreateLink = may('puedeCrearEnlaces');
export const canSendToSign = may('puedeEnviarseAFirma');
export const canSign = may('puedeSerFirmado');
export const canAnalyzeQuirbo = may('puedeQuirbearse');
export const canCreateTags = may('puedePonerTags');
export const canEdit = (file: FileRecord) => !!file.permisos?.puedeEditar && !file.idMensaje && !file.idChat;
export const canUseAutofirma = (file: Named) => extensionOf(file) === 'pdf';

const STAND_IN_PREVIEWS = ['__generic.png', '__compress.png', '__compress.jpg'];

export const canShowPreview = (file?: Pick<FileRecord, 'preview' | 'extension'> | null) =>
  !!file &&
  !STAND_IN_PREVIEWS.includes(file.preview ?? '') &&
  extensionesImagenes.includes(file.extension?.toLowerCase() ?? '');

export const isInfected = ({ clamav }: Pick<FileRecord, 'clamav'>) => !!clamav && !!clamav.infected;
