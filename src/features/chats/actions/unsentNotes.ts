import { watchSession } from '@/core/sessionScope';
import { unsentFolder, unsentStore } from '@/core/storage/unsent';
import type { RootState, Thunk } from '@/core/store/store';
import { getFilename } from '@/features/files/FilesUtils';
import { files } from '@/platform/files';
import { chatsSlice } from '../chatsSlice';
import type { RecordedNote, UnsentNote } from '../records';

// A voice or video note cannot enter the outbox before it is uploaded. Until then it is kept here, one for each chat.

const { CHATS_UNSENT_NOTE } = chatsSlice.actions;

const stored = unsentStore<RecordedNote>('chatNote');

const ownId = ({ user }: RootState) => user.user?.idPersona ?? 0;

export const dropRecording = (uri: string) => void files.delete(uri).catch(() => {});

/** Takes a new recording out of the cache, which the system may clean, and puts it up for its preview. */
export const keepNote =
  (idChat: string, { type, uri: recorded }: RecordedNote): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const sameSession = watchSession();
    const safe = `${unsentFolder()}/${getFilename({ uri: recorded })}`;
    const uri = await files.rename(recorded, safe).then(
      () => safe,
      () => recorded,
    );
    if (!sameSession()) return dropRecording(uri);
    stored.set(ownId(getState()), idChat, { type, uri });
    dispatch(CHATS_UNSENT_NOTE({ idChat, note: { type, uri, stage: 'preview' } }));
  };

/** Takes up the note that an earlier run or session of the person left. */
export const restoreNote =
  (idChat: string): Thunk =>
  (dispatch, getState) => {
    const left = !getState().chats.unsentNotes[idChat] && stored.get(ownId(getState()), idChat);
    if (left) dispatch(CHATS_UNSENT_NOTE({ idChat, note: { ...left, stage: 'waiting' } }));
  };

/** After a success the note stays as uploading until `sendFile` has put its message into the outbox. */
export const uploadNote =
  (idChat: string, upload: (note: RecordedNote) => Promise<boolean> | undefined): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const sameSession = watchSession();
    const note = getState().chats.unsentNotes[idChat];
    if (!note || note.stage === 'uploading') return;
    const reach = (stage: UnsentNote['stage']) => dispatch(CHATS_UNSENT_NOTE({ idChat, note: { ...note, stage } }));
    reach('uploading');
    if (!(await upload(note)) && sameSession()) reach('waiting');
  };

export const forgetNote =
  (idChat: string): Thunk =>
  (dispatch, getState) => {
    const note = getState().chats.unsentNotes[idChat];
    if (note) dropRecording(note.uri);
    stored.remove(ownId(getState()), idChat);
    dispatch(CHATS_UNSENT_NOTE({ idChat }));
  };
