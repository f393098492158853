/*
 * Carries out the longer actions behind the conversation's menus: sharing a file, refreshing a
 * message's file, turning a note into a notebook page or a desktop shortcut, and entering the
 * audio room. Those that talk to the server are thunks that go one step at a time and stop at the
 * first failure that matters, handing its outcome back to the caller. Both note actions begin by
 * creating a page in the default notebook.
 */
import { idAccion, linksTypes, typeEntities } from '@/components/ui/EntitiesUtils';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { replace } from '@/core/navigation/navigation';
import type { Thunk } from '@/core/store/store';
import { getURLFile } from '@/features/files/FilesUtils';
import { getFilesById } from '@/features/files/getFilesById';
import { createLink } from '@/features/links/actions';
import { createAudioRoom, getAudioRoom } from '@/features/meetings/actions';
import { goToQuelvaAudioRooms } from '@/features/meetings/companionApps';
import { addNotebookPageInDefaultNotebook, getNotebookPagesByIds } from '@/features/notebooks/actions';
import { getColorName, getNotebookPageFormChatMessage } from '@/features/notebooks/NotebookUtils';
import type { NotebookPageRecord } from '@/features/notebooks/records';
import { t } from '@/i18n';
import { type ServerAction, toldIfFails } from '@/service/callServer';
import { updateFileMessage } from '../actions/messages';
import { chatsSlice } from '../chatsSlice';
import type { ChatFile, ChatMessageRecord, ChatRecord } from '../records';

/**
 * The device's own `localUri` is left out of what is shared; the file travels by its id and server
 * URL. Without an id nothing happens.
 */
export function goToShare({ localUri: _, ...file }: ChatFile) {
  const { idFichero } = file;
  if (idFichero)
    replace('shareWith', {
      shareWith: true,
      shareQuelvaFile: { ...file, idFichero, fileUrlSever: getURLFile({ file }) },
    });
}

export const refreshMessageFile =
  (idChat: string, { idMensajeChat, fichero }: ChatMessageRecord): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (!fichero?.idFichero) return;
    const outcome = await dispatch(getFilesById({ idFichero: fichero.idFichero }));
    // A failed or empty answer leaves the message with the file it has.
    if (outcome.ok && outcome.data) dispatch(updateFileMessage({ idChat, idMensajeChat, fichero: outcome.data }));
  };

function addPageOf({ texto }: ChatMessageRecord) {
  const { title, text, color } = getNotebookPageFormChatMessage(texto);
  return addNotebookPageInDefaultNotebook({ titulo: title, texto: text, color: getColorName(color) });
}

export const pageFromNote =
  (message: ChatMessageRecord): ServerAction<NotebookPageRecord> =>
  async (dispatch) => {
    const added = await dispatch(addPageOf(message));
    if (!added.ok) return added;
    const read = await dispatch(getNotebookPagesByIds(added.data));
    // The page exists by now, so a failed second read is no failure of the action: the record from
    // the creation serves instead.
    return { ok: true, data: (read.ok && read.data) || added.data };
  };

export const shortcutToNote =
  (message: ChatMessageRecord): ServerAction =>
  async (dispatch) => {
    // The shortcut needs the id of a page, so the page comes first. If the link then fails, the
    // page stays in the notebook.
    const added = await dispatch(addPageOf(message));
    if (!added.ok) return added;
    const { idPagina, titulo, texto } = added.data;
    const params = JSON.stringify({ idPagina });
    return dispatch(
      createLink({
        idTipoEnlace: linksTypes.desktopIcon,
        idEntidad: typeEntities.pagina,
        idAccion: idAccion.abrir,
        params,
        nombre: titulo || texto,
      }),
    );
  };

/** A chat gets its room at the first use. */
export const goToAudioRoom =
  ({ idChat, audioRooms }: ChatRecord): ServerAction =>
  async (dispatch) => {
    const idRoom = audioRooms?.walkietalkie;
    // A chat with a known room asks for that one; only a chat without one creates it.
    const outcome = await dispatch(idRoom ? toldIfFails(getAudioRoom({ idRoom })) : createAudioRoom({ idChat }));
    if (!outcome.ok) return outcome;
    const audioRoom = outcome.data;
    // Kept in the store so that the next use finds the id and does not create a second room.
    if (audioRoom) dispatch(chatsSlice.actions.CHATS_SET_WALKIE_TALKIE({ idChat, idRoom: String(audioRoom.idRoom) }));
    // An answer without a room ends in the same alert as a room the person may not join. The
    // outcome is still returned as a success.
    if (audioRoom?.permisos?.puedeUnirse) void dispatch(goToQuelvaAudioRooms({ audioRoom }));
    else void showAlert(t('MSG_atencion'), t('MSG_no_puede_acceder_a_la_sala_de_audio'));
    return outcome;
  };
