/*
 * Lists files page by page and changes them on the server, keeping the store in step. The listings
 * share `getPage`, which stores each page under a key made from the query. The changes go through
 * `saveOnServer`, whose `store` step updates the files and the activities slices and, for a
 * renamed file of a task, reads the task again. Creating an office file also relies on a listing,
 * to find the new file there.
 */
import type { Thunk } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { activitiesSlice } from '@/features/activities/activitiesSlice';
import { forgetIfGone } from '@/features/files/actions/files';
import { FILE_CHANGES, filesSlice } from '@/features/files/filesSlice';
import { getFilesById } from '@/features/files/getFilesById';
import type { FileRecord } from '@/features/files/records';
import type { ObjectTag } from '@/features/tags/records';
import { getTaskById } from '@/features/tasks/actions/tasks';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found, newSince } from '@/service/found';
import type { PageRequest } from '@/service/paging';
import { afterReading } from '@/service/soon';

const { actions } = filesSlice;

export type FilesTo = 'activities' | 'chats' | 'messages' | 'users';
type UserFilesQuery = { filesTo: FilesTo; idChat?: Id; idPersonaFiltro?: Id };
export type GroupFilesQuery = { idRed: number; idsGrupos: number; idCarpeta?: number; soloFormularios?: boolean };

/**
 * Each list needs a key of its own, or its pages would mix with another's. Messages filtered by
 * person 7 give "messages-user-7", without a person plain "messages"; for activities the person
 * plays no part in the key.
 */
export function userFilesKey({ filesTo, idChat, idPersonaFiltro }: UserFilesQuery) {
  if (filesTo === 'chats') return `chats-${idChat}`;
  if (filesTo === 'users') return `users-${idPersonaFiltro}`;
  return filesTo === 'messages' && idPersonaFiltro ? `messages-user-${idPersonaFiltro}` : filesTo;
}

/**
 * Falsy parts drop out: net 4 and group 1 give "net-group-4-1"; with folder 9 and forms only,
 * "net-group-4-1-9-forms". A folder of 0 has the same key as no folder.
 */
export const groupFilesKey = ({ idRed, idsGrupos, idCarpeta, soloFormularios }: GroupFilesQuery) =>
  ['net-group', idRed, idsGrupos, idCarpeta, soloFormularios && 'forms'].filter(Boolean).join('-');

/** The server filters after it pages, so only an empty page tells that a list has ended. */
const getPage = (
  method: string,
  params: Record<string, unknown>,
  key: string,
  { mark, stillWanted }: PageRequest<Id>,
) =>
  callServer(
    method,
    { ...params, orden: '-fecha' },
    {
      stillWanted,
      keepPushed: FILE_CHANGES,
      // The last file's id is the mark for the next page. An empty or absent answer has no last
      // file, so `next` is undefined and the list ends.
      pick(files: FileRecord[] = []) {
        return { files, ids: files.map((file) => file.idFichero), next: files.at(-1)?.idFichero };
      },
      // A page without a mark is the first one of its list.
      store: ({ files }) => actions.GET_FILES_SUCCESS({ key, files, isFirst: !mark }),
    },
  );

export function getUserFiles(page: PageRequest<Id>, query: UserFilesQuery) {
  const { filesTo, idChat, idPersonaFiltro } = query;
  // A chat takes precedence over a person, and then the person isn't sent. An empty person id
  // becomes undefined rather than going out as a filter.
  const filter = idChat ? { idChat } : { idPersonaFiltro: idPersonaFiltro || undefined };
  const params = { idFicheroOffset: page.mark ?? 0, numFicheros: 10, soloMensajes: filesTo === 'messages', ...filter };
  return getPage('ficheros_getFicherosDePersona', params, userFilesKey(query), page);
}

export function getUserFilesNetGroup(page: PageRequest<Id>, query: GroupFilesQuery) {
  // False and absent `soloFormularios` both go out as undefined, just as both give the same key.
  const params = {
    ...query,
    soloFormularios: query.soloFormularios || undefined,
    numFicheros: 30,
    idFicheroOffset: page.mark,
  };
  return getPage('ficheros_getFicherosDePersonaRedGrupo', params, groupFilesKey(query), page);
}

/** For an office file, which may have been edited online. */
export const rereadSize =
  ({ idFichero }: Pick<FileRecord, 'idFichero'>): ServerAction =>
  async (dispatch) => {
    const outcome = await dispatch(getFilesById({ idFichero }));
    // After a failure or without a file in the answer, the stored size stays as it was. The caller
    // gets the outcome either way.
    if (outcome.ok && outcome.data) dispatch(actions.FILES_RESIZED({ idFichero, size: outcome.data.size }));
    return outcome;
  };

/** For a file on show, which others may delete or edit online. */
export const rereadFile =
  (file: FileRecord): ServerAction =>
  async (dispatch) => {
    const gone = await dispatch(forgetIfGone(file));
    // The size is read again only for an office file that is still there. After a failed check,
    // for a file that is gone and for other kinds, the first outcome is the result.
    return gone.ok && !gone.data && file.ofimatica ? dispatch(rereadSize(file)) : gone;
  };

/**
 * Besides the file's own id, these tell which activity, comment or task it hangs from, so that a
 * change can reach its copy there.
 */
type InPost = Pick<FileRecord, 'idFichero' | 'idActividad' | 'idComentario' | 'idTarea'>;

/** Its caller tells the failure, in words about the analysis. */
export const analyzeWithQuirbo = ({ idFichero }: InPost) =>
  callServer('ficheros_quirbear', { idFichero }, { quiet: true });

const COLLABORATION = { on: 2, off: 1 };

/**
 * The server gets a number and the slices get the boolean: true goes out as 2, false as 1. The
 * request names the wanted state instead of toggling it, so a repeated one ends the same.
 */
export function changeOfficePermissions({ idFichero, idActividad, idComentario }: InPost, puedenEditarTodos: boolean) {
  const change = { idFichero, idActividad, idComentario, puedenEditarTodos };
  const permitirEditar = puedenEditarTodos ? COLLABORATION.on : COLLABORATION.off;
  return saveOnServer(
    'ficheros_changePermisosOfimatica',
    { idFichero, permitirEditar },
    {
      repeatable: true,
      // Both slices get the same change, so the explorer and the activities agree.
      store: () => [
        actions.FILES_CHANGE_FILE_OFFICE_PERMISSIONS(change),
        activitiesSlice.actions.ACTIVITIES_FILES_UPDATE_PERMISSIONS(change),
      ],
    },
  );
}

export function updateFileName({ idFichero, idActividad, idComentario, idTarea }: InPost, nombre: string) {
  const change = { idFichero, idActividad, idComentario, nombre };
  return saveOnServer(
    'ficheros_updateNombreFichero',
    { idFichero, nombre },
    {
      repeatable: true,
      // Neither slice action touches the task's own list of files, so a file with an `idTarea` has
      // its task read again; without one, nothing is added.
      store: () => [
        activitiesSlice.actions.ACTIVITIES_FILES_UPDATE_FILE_NAME(change),
        actions.FILES_UPDATE_FILE_NAME(change),
        ...(idTarea ? [getTaskById({ idTarea })] : []),
      ],
    },
  );
}

/** For the tags that their editor has left a file with. */
export const showFileTags =
  ({ idFichero, idActividad, idComentario, idTarea }: InPost, tagsObj: ObjectTag[]): Thunk =>
  (dispatch) => {
    // Only the store changes here; no request saves the tags.
    dispatch(actions.FILES_SET_TAGS({ idFichero, idActividad, idComentario, tagsObj }));
    // The task is read again without waiting for the result.
    if (idTarea) void dispatch(getTaskById({ idTarea }));
  };

export type OfficeKind = 'documento_word' | 'hoja_de_calculo' | 'presentacion';

export function createOfficeFile(params: { idRed: number; idGrupo: number; tipo: OfficeKind }) {
  // The first page of the group's files. It serves twice: `afterReading` gets it along with the
  // write, and the look-up searches it for the created file. No screen has to stay open for it, so
  // it is wanted throughout.
  const newest = getUserFilesNetGroup({ stillWanted: () => true }, { idRed: params.idRed, idsGrupos: params.idGrupo });
  const write = saveOnServer('onlyOffice_crearFichero', params, {
    // Both routes end in the same kind of value, the file's `ofimatica`. The look-up takes the
    // first file that the earlier store did not have, that is an office file and whose author and
    // time pass `isFresh`; a new picture in the group is passed over.
    pick: (data?: Pick<FileRecord, 'ofimatica'>) => data?.ofimatica,
    lookUp: found(
      newest,
      ({ files }, { before, isFresh }) =>
        newSince(Object.values(before.files.byId), files, 'idFichero').find(
          ({ persona, fecha_str, ofimatica }) => ofimatica && isFresh(persona, fecha_str),
        )?.ofimatica,
    ),
  });
  // A list may be old by then, and times are told to the minute.
  return afterReading(() => false, newest, write);
}
