/*
 * Moves an upload through its stages as the socket reports them: a message is first matched with
 * the call in the slice, and then its stage picks the action.
 */
import { type Id, sameId } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { filesSlice } from './filesSlice';

const { actions } = filesSlice;

/**
 * The handlers ignore the message and the state; the stage alone decides.
 */
const manageStage = defineHandler('Upload File', {
  virusscan: (_, __, dispatch) => dispatch(actions.FILES_UPLOAD_VIRUS_SCAN_SUCCESS()),
  uploadOneFile: (_, __, dispatch) => dispatch(actions.FILES_UPLOAD_FILE_UPLOADED_SUCCESS()),
  preview: (_, __, dispatch) => dispatch(actions.FILES_UPLOAD_PREVIEW_SUCCESS()),
  encrypt: (_, __, dispatch) => dispatch(actions.FILES_UPLOAD_ENCRYPT_SUCCESS()),
});

export const manageUploadFileMessages: SocketHandler = (message, state, dispatch) => {
  // A message without data yields an undefined id instead of throwing.
  const { idLlamada } = (message.data ?? {}) as { idLlamada?: Id };
  // Messages of another call must not advance this upload.
  if (sameId(idLlamada, state.files.callId)) manageStage(message, state, dispatch);
};
