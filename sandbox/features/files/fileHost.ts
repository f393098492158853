/*
 * Takes in uploads and hands out file contents, previews and portraits. An upload is checked,
 * scanned, stored and answered with the stored name. It has no audience at that point, so it is
 * private to its uploader until another feature publishes it. Reads by ficheros_getFile go through
 * myFile, which checks the reader, while the two open methods at the end work from a name in the
 * address and set conditions of their own.
 */
import path from 'node:path';
import { type Call, type Feature, INVALID_TOKEN, method, openMethod } from '../../core/feature';
import { fixed, flag, int, optional, text, type Upload, upload } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { sessionByToken } from '../../core/sessions';
import { portrait } from '../../drawing/portrait';
import { markRecent } from '../home/recents';
import { pagePicture } from './demoContent';
import { FILE, previewOf } from './fileRecords';
import {
  allFiles,
  fileByServerName,
  fileReply,
  isPicture,
  mayRead,
  myFile,
  type StoredFile,
  storeFile,
} from './storedFiles';

/**
 * Counted in units of 2^20 bytes, so a file of exactly 104,857,600 bytes still passes.
 */
const MAX_MEGABYTES = 100;
/**
 * Looks at the end of the name, in upper or lower case: 'SETUP.EXE' matches, 'exe.pdf' does not.
 */
const FORBIDDEN_EXTENSIONS = /\.(exe|bat|com|msi)$/i;

/** A file that holds this text counts as infected. */
export const VIRUS_MARK = 'SANDBOX-TEST-VIRUS';

/**
 * Runs before anything is stored, for uploads and copies alike. Where several reasons apply, the
 * order of the tests decides which one the caller is told.
 */
function checkUpload({ me }: Call, name: string, size: number) {
  // These refusals carry HTTP status 200, unlike the 404 for a file that does not exist.
  const turnDown = (reason: string) => refuse(reason, { http: 200 });
  if (me.soloLectura) turnDown('No tiene permisos para subir ficheros');
  if (size > MAX_MEGABYTES * 2 ** 20) turnDown(`El fichero supera el tamaño máximo de ${MAX_MEGABYTES} MB`);
  if (FORBIDDEN_EXTENSIONS.test(name)) turnDown('No se permite subir ficheros de este tipo');
}

function uploadAnswer({ origin }: Call, file: StoredFile) {
  // The address made from this leads to ficheros_tmp, which serves the file only as long as it has
  // no audience.
  const uploadFilePath = `${origin}/ficheros_tmp`;
  const record = {
    originalFileName: file.name,
    extension: file.extension,
    serverFileName: file.serverFileName,
    serverFileNameSinExtension: path.parse(file.serverFileName).name,
    preview: previewOf(file),
    size: file.bytes.length,
    encrypt: false,
    pathEnGrupo: '',
    urlFileTMP: `${uploadFilePath}/${file.serverFileName}`,
    esPDFDeFormulario: false,
  };
  return { files: { file: record }, uploadFileData: { uploadFilePath } };
}

/**
 * Returns the file so that calls can be nested. The push has to go out first, because refuse ends
 * the call.
 */
function cleanFile({ push, session }: Call, file: StoredFile) {
  if (!file.infected) return file;
  push.toSession(session, { tipo: 'ficheros_getFile', subtipo: 'antivirus_infected', data: { fileName: file.name } });
  return refuse('El fichero está infectado', { http: 200 });
}

/**
 * Counts page objects in the raw PDF. Reading as latin1 turns each byte into one character, and
 * the \b keeps the '/Type /Pages' tree nodes out, so three pages under one node give 3. A PDF in
 * which no page object can be seen counts as 1, any other type as 0.
 */
const countPages = ({ extension, bytes }: StoredFile) =>
  extension === 'pdf' ? (bytes.toString('latin1').match(/\/Type\s*\/Page\b/g)?.length ?? 1) : 0;

/** The app sends a file's name percent-encoded. */
export function nameOf({ name }: Upload) {
  // A name such as '100%.pdf' is no valid encoding and makes decodeURI throw, so it is kept as
  // sent. decodeURI also leaves reserved characters encoded: 'a%20b%2Fc.pdf' becomes 'a
  // b%2Fc.pdf'.
  try {
    return decodeURI(name);
  } catch {
    return name;
  }
}

export const fileHost: Feature = {
  methods: {
    ficheros_canUploadFile: method({ nombreFichero: text, fileSize: optional(int) }, (call, params) => {
      // Without a size this tests only the person and the name. The upload itself is measured
      // again by its real length.
      checkUpload(call, params.nombreFichero, params.fileSize ?? 0);
      return true;
    }),

    ficheros_uploadFile: method({ file: upload, tipoFichero: int, idLlamada: optional(text) }, (call, params) => {
      const { world, me, session, push } = call;
      const { bytes } = params.file;
      const name = nameOf(params.file);
      // Sends progress to the uploading session, with the caller's idLlamada so that it can tell
      // which upload is meant.
      const stage = (subtipo: string) =>
        push.toSession(session, { tipo: 'uploadFile', subtipo, data: { idLlamada: params.idLlamada } });

      checkUpload(call, name, bytes.length);
      stage('virusscan');
      // Refused before storeFile, so no record of the upload remains.
      if (bytes.includes(VIRUS_MARK)) {
        refuse('El fichero está infectado', { code: 'f47ac119bafcf9b7c85f5359c9a9bce7_001', http: 200 });
      }
      const file = storeFile(world, { idPersona: me.idPersona, name, bytes, tipoFichero: params.tipoFichero });
      stage('uploadOneFile');
      if (isPicture(file)) stage('preview');
      return uploadAnswer(call, file);
    }),

    ficheros_copiar: method({ idFichero: int, tipoFicheroDestino: int, idEntornoDestino: int }, (call, params) => {
      // The caller must be able to read the source. The copy gets its own id, stored name and
      // owner, shares the source's Buffer, and takes over no marks, audience or place.
      const { name, bytes } = cleanFile(call, myFile(call, params.idFichero));
      checkUpload(call, name, bytes.length);
      const copy = { idPersona: call.me.idPersona, name, bytes, tipoFichero: params.tipoFicheroDestino };
      return uploadAnswer(call, storeFile(call.world, copy));
    }),

    ficheros_existsFile: method(
      { idFichero: int, getPreview: fixed(0), download: fixed(0) },
      ({ world, me }, { idFichero }) => {
        // An absent, a deleted and an unreadable file all get the same answer.
        const exists = allFiles(world).some(
          (file) => file.idFichero === idFichero && mayRead(world, file, me.idPersona),
        );
        return exists || refuse('No existe el fichero', { http: 200 });
      },
    ),

    ficheros_getFile: method(
      {
        idFichero: optional(int),
        fileNameServer: optional(text),
        download: flag,
        getPreview: flag,
        getNumPaginas: flag,
        getPagina: optional(int),
      },
      (call, { idFichero, fileNameServer = '', download, getPreview, getNumPaginas, getPagina }) => {
        // A stored name is only turned into an id here, so both ways of asking pass the reader
        // check in myFile.
        const file = myFile(call, idFichero ?? fileByServerName(call.world, fileNameServer).idFichero);
        if (getNumPaginas) return { numPaginas: countPages(file) };
        // Types other than PDF count 0 pages, so page 1 of a .docx is refused, as is page 4 of a
        // three-page PDF. Pictures skip this for a preview and are sent whole below.
        if (getPagina || (getPreview && !isPicture(file))) {
          const page = getPagina ?? 1;
          if (page > countPages(file)) refuse('El fichero no tiene vista previa', { http: 404 });
          return new Reply('image/png', pagePicture(page));
        }
        if (getPreview) return fileReply(file);
        cleanFile(call, file);
        // Reached only when the file itself is asked for, so page counts and previews do not enter
        // the recent items.
        markRecent(call, { idEntidad: FILE, idFichero: file.idFichero, titulo: file.name });
        return fileReply(file, download);
      },
    ),

    // Only the uploader knows the stored name until the file is published, so until then the name is the key.
    ficheros_tmp: openMethod({}, (call) => {
      const file = fileByServerName(call.world, call.path);
      // Publishing sets the audience and thereby closes this address. From then on readers go
      // through ficheros_getFile.
      demand(!file.audience);
      return fileReply(file);
    }),

    // The address of a person's picture has room for the token alone.
    personas_getImagen: openMethod({ TOKEN: text }, ({ world, path: name }, { TOKEN }) => {
      if (!sessionByToken(world, TOKEN)) refuse(INVALID_TOKEN, { http: 401 });
      // 'retrato_f12.png' gives look 'f' and number '12'. The number is still a string when
      // tested, so '0' counts as present.
      const [, look, number] = name.match(/^retrato_([fm])(\d{1,3})\.png$/) ?? [];
      if (number) {
        return new Reply('image/png', portrait(look === 'f', Number(number)), {
          'cache-control': 'private, max-age=3600',
        });
      }
      // The token proves a session but is not compared with any reader, hence the demand that the
      // file be open to everyone.
      const file = fileByServerName(world, name);
      demand(file.audience === 'everyone');
      return fileReply(file);
    }),
  },
};
