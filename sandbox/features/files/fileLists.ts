/*
 * Lists published files page by page and lets people rename, share, delete, analyse and create
 * them. The listings differ only in the test they pass to pageOf, which sorts, skips to the
 * caller's position and drops what the caller may not read. The changes by id first get the file
 * through fileWith, which demands the matching right, and most then go through change, so that the
 * activity holding the file is announced again.
 */
import { type Call, type Feature, method, openMethod } from '../../core/feature';
import { fixed, flag, int, ints, optional, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { escapeHtml, htmlReply } from '../../core/reply';
import { allActivities } from '../activities/model';
import { announce, publishActivity } from '../activities/publish';
import { myGroup } from '../nets/access';
import { GROUP_TYPES } from '../nets/model';
import { demoContent } from './demoContent';
import { seedFiles } from './demoFiles';
import { fileRecord, fileRights, officeRecord } from './fileRecords';
import { allFiles, fileById, mayRead, myFile, type Place, type StoredFile, storeFile } from './storedFiles';

/**
 * The tipoFichero that soloFormularios keeps. Among the seeded files 'Albarán de áridos.pdf' has
 * it.
 */
const FORM_FILE = 11;
const ANALYSIS_MS = 1500;

/**
 * Keyed by the tipo that the caller sends. The groupType must equal the group's idTipoGrupo, and
 * the extension in the name settles what kind of file is stored.
 */
const OFFICE_KINDS: Record<string, { name: string; groupType: number }> = {
  documento_word: { name: 'Documento sin título.docx', groupType: GROUP_TYPES.documents },
  hoja_de_calculo: { name: 'Hoja sin título.xlsx', groupType: GROUP_TYPES.spreadsheets },
  presentacion: { name: 'Presentación sin título.pptx', groupType: GROUP_TYPES.presentations },
};

const paging = { idFicheroOffset: optional(int), numFicheros: int, orden: fixed('-fecha') };

/** Newest first, from behind the file that the caller has last seen. */
function pageOf(
  call: Call,
  page: { idFicheroOffset?: number; numFicheros: number },
  belongs: (place: Place, file: StoredFile) => unknown,
) {
  const { world, me } = call;
  // Uploads not yet published have no place and drop out here. Filtering also makes a new array,
  // so the sort leaves the store's own order alone. Equal dates fall back to the higher id, which
  // keeps the order the same from one page to the next.
  const all = allFiles(world)
    .filter((file) => file.place && belongs(file.place, file))
    .sort((a, b) => b.fecha - a.fecha || b.idFichero - a.idFichero);
  // With ids 9, 7, 4 and offset 7, the index is 1 and the page starts at 4. No offset, or one not
  // in the list, gives -1 + 1 = 0, the top. The offset is sought before unreadable files are
  // dropped, so a list still continues after its last seen file was deleted. Cutting to size comes
  // last so that hidden files do not shorten a page.
  return all
    .slice(all.findIndex(({ idFichero }) => idFichero === page.idFicheroOffset) + 1)
    .filter((file) => mayRead(world, file, me.idPersona))
    .slice(0, page.numFicheros)
    .map((file) => fileRecord(call, file));
}

/**
 * The right is a key of what fileRights returns, so a misspelt one does not compile. A file that
 * is missing or unreadable is refused by myFile before rights are looked at.
 */
function fileWith(call: Call, idFichero: number, right: keyof ReturnType<typeof fileRights>) {
  const file = myFile(call, idFichero);
  demand(fileRights(call, file)[right]);
  return file;
}

/**
 * Alters the stored object itself, and does so before announcing, so that the announcement finds
 * the new state. A file outside any activity, such as one in a chat, changes silently; the
 * fallback key 0 relies on no activity having that id.
 */
function change(call: Call, file: StoredFile, changes: Partial<StoredFile>) {
  Object.assign(file, changes);
  const activity = allActivities(call.world).get(file.place?.idActividad ?? 0);
  if (activity) announce(call, activity);
  return { idFichero: file.idFichero };
}

export const fileLists: Feature = {
  seed: seedFiles,
  methods: {
    ficheros_getFicherosDeIdsFicheros: method({ idsFicheros: text }, (call, { idsFicheros }) => ({
      ficheros: idsFicheros
        .split(',')
        .map((pair) => int(pair.split(':')[0], 'idsFicheros'))
        .filter((id) => !fileById(call.world, id).deleted)
        .map((id) => fileRecord(call, myFile(call, id))),
    })),

    ficheros_getFicherosDePersona: method(
      { ...paging, soloMensajes: flag, idChat: optional(int), idPersonaFiltro: optional(int) },
      (call, { soloMensajes, idChat, idPersonaFiltro, ...page }) =>
        pageOf(call, page, (place, file) => {
          // A chat overrides the other filters.
          if (idChat) return place.idChat === idChat;
          if (idPersonaFiltro && file.idPersona !== idPersonaFiltro) return false;
          // The ids serve as truth values. With soloMensajes only files in messages stay;
          // otherwise a person filter admits every placed file of that person, and without one
          // only files in activities are listed.
          return soloMensajes ? place.idMensaje : idPersonaFiltro || place.idActividad;
        }),
    ),

    ficheros_getFicherosDePersonaRedGrupo: method(
      { ...paging, idRed: int, idsGrupos: int, idCarpeta: optional(int), soloFormularios: flag },
      (call, { idRed, idsGrupos, idCarpeta, soloFormularios, ...page }) => {
        // Called for its refusal alone; the group it returns is not needed.
        myGroup(call, idRed, idsGrupos);
        return pageOf(call, page, (place, { tipoFichero }) => {
          // Without idCarpeta this matches only files outside any folder. Files in subfolders are
          // never included.
          const isHere = place.idRed === idRed && place.idGrupo === idsGrupos && place.idCarpeta === idCarpeta;
          return isHere && (!soloFormularios || tipoFichero === FORM_FILE);
        });
      },
    ),

    ficheros_updateNombreFichero: method({ idFichero: int, nombre: text }, (call, { idFichero, nombre }) =>
      change(call, fileWith(call, idFichero, 'puedeEditar'), { name: nombre }),
    ),

    ficheros_changePermisosOfimatica: method(
      { idFichero: int, permitirEditar: int },
      (call, { idFichero, permitirEditar }) =>
        change(call, fileWith(call, idFichero, 'puedeEditar'), { collaborative: permitirEditar === 2 }),
    ),

    ficheros_delFicheros: method({ idsFicheros: ints }, (call, { idsFicheros }) =>
      idsFicheros.map((id) => fileWith(call, id, 'puedeEliminar')).map((file) => change(call, file, { deleted: true })),
    ),

    ficheros_quirbear: method({ idFichero: int }, (call, { idFichero }) => {
      const file = fileWith(call, idFichero, 'puedeQuirbearse');
      // The reply goes out at once and the result follows as a push. The mark is set before the
      // push, so a client that reloads on it sees the new state. unref keeps a waiting timer from
      // holding the process open.
      setTimeout(() => {
        file.analysed = true;
        call.push.toPerson(call.me.idPersona, {
          tipo: 'fichero',
          subtipo: 'quirbeado',
          data: { idFichero, nombre: file.name },
        });
      }, ANALYSIS_MS).unref();
      return true;
    }),

    onlyOffice_crearFichero: method({ idRed: int, idGrupo: int, tipo: text }, (call, { idRed, idGrupo, tipo }) => {
      // An unknown tipo ends the call here, before the group is looked up.
      const { name, groupType } = OFFICE_KINDS[tipo] ?? wrongParam('tipo');
      const { group } = myGroup(call, idRed, idGrupo, 'puedePublicar');
      if (group.idTipoGrupo !== groupType) refuse('El grupo no admite documentos de este tipo');
      const { idPersona } = call.me;
      // Stored only after every check above has passed, so a refusal leaves no stray document
      // behind.
      const file = storeFile(call.world, { idPersona, name, bytes: demoContent(name), tipoFichero: 1 });
      publishActivity(call, { idRed, idGrupo, idPersona, texto: '<p>Nuevo documento</p>', files: [file] });
      // The caller has just become the owner, so editing is granted without asking fileRights.
      return { ofimatica: officeRecord(call, file, true) };
    }),

    ofimatica: openMethod({ nombre: text }, (_, { nombre }) =>
      htmlReply(`<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Office editor</title><body style="font:16px sans-serif;margin:24px"><main><h1 style="font-size:20px">${escapeHtml(nombre)}</h1>
<p>The platform's office editor would show the document here.</p></main></html>`),
    ),
  },
};
