import type { PersonRecord } from '@/core/records';
import { getUserFromStore } from '@/core/store/selectors';
import type { AttachedFile } from '../records';

/** What the server is told about an uploaded file, to bind it to what is being written. */
export interface AttachedFileRecord {
  nombreFichero?: string;
  extensionFichero?: string;
  nombreFicheroServer?: string;
  preview?: string;
  size?: number;
  encrypt?: unknown;
  idEntorno?: number;
  esPDFDeFormulario?: boolean | null;
  idCarpeta?: number;
  personasPuedenVer?: number[];
  pathEnGrupo?: string;
}

type Field = keyof AttachedFileRecord;

const STORED: Field[] = ['nombreFichero', 'extensionFichero', 'nombreFicheroServer', 'preview'];
const POSTED: Field[] = [...STORED, 'size', 'encrypt', 'idEntorno'];
const FOLLOW_UP: Field[] = [
  'encrypt',
  'extensionFichero',
  'nombreFichero',
  'nombreFicheroServer',
  'pathEnGrupo',
  'preview',
  'size',
];

const VARIANTS = {
  /** A new or edited activity or comment. */
  activity: { completesName: true, fields: [...POSTED, 'esPDFDeFormulario', 'idCarpeta', 'personasPuedenVer'] },
  /** Added to an activity or comment from its list of files. */
  addedToActivity: { completesName: true, fields: [...POSTED, 'idCarpeta'] },
  message: { completesName: true, fields: POSTED },
  ticket: { completesName: true, fields: POSTED },
  ticketComment: { completesName: false, fields: FOLLOW_UP },
  task: { completesName: false, fields: FOLLOW_UP },
  form: {
    completesName: false,
    fields: ['extensionFichero', 'nombreFichero', 'nombreFicheroServer', 'preview', 'size'],
  },
  chat: { completesName: false, fields: [...STORED, 'idEntorno', 'size', 'encrypt'] },
} satisfies Record<string, { completesName: boolean; fields: Field[] }>;

type FileVariant = keyof typeof VARIANTS;

type Audience = readonly Pick<PersonRecord, 'idPersona'>[] | null | undefined;

type Context = {
  /** A chat's environment, in place of the person's. */
  idEntorno?: number;
  /** Who can see what is being written. */
  users?: Audience;
};

/** While it is not known who else could see the file, a choice of readers counts as a restriction. */
export const isRestricted = ({ personasPuedenVer: readers }: AttachedFile, users: Audience) =>
  !!readers && (!users?.length || users.some(({ idPersona }) => !readers.includes(Number(idPersona))));

export function describeFile(
  file: AttachedFile,
  variant: FileVariant,
  { idEntorno, users }: Context = {},
): AttachedFileRecord {
  const { completesName, fields } = VARIANTS[variant];
  const { originalFileName: name, extension } = file;
  const lacksExtension = completesName && extension && !name?.toLowerCase().includes(`.${extension.toLowerCase()}`);
  const whole: AttachedFileRecord = {
    nombreFichero: lacksExtension ? `${name}.${extension}` : name,
    extensionFichero: extension,
    nombreFicheroServer: file.serverFileName,
    preview: file.preview,
    size: file.size,
    encrypt: file.encrypt,
    idEntorno: idEntorno ?? getUserFromStore()?.entorno?.idEntorno,
    esPDFDeFormulario: file.esPDFDeFormulario || null,
    idCarpeta: file.folder?.idCarpeta || undefined,
    personasPuedenVer: isRestricted(file, users) ? file.personasPuedenVer : undefined,
    pathEnGrupo: file.pathEnGrupo,
  };
  return Object.fromEntries(fields.flatMap((field) => (whole[field] === undefined ? [] : [[field, whole[field]]])));
}

/** The stored files of what is being edited are attached already. */
const newFilesOf = (files: readonly AttachedFile[]) => files.filter((file) => !file.idFichero);

/** The parameter `ficheros`: the new files of a list as JSON text, "[]" for none. */
export const describeFiles = (files: readonly AttachedFile[], variant: FileVariant, context?: Context) =>
  JSON.stringify(newFilesOf(files).map((file) => describeFile(file, variant, context)));
