/*
 * Holds the message threads of the app in one map by id, with the reducers that change them.
 * Screens keep only lists of ids, so a thread changed here changes wherever it is drawn. Answers
 * live inside their thread and have no entry of their own, which is why the helpers below go
 * through `respuestas` as well. Objects are copied and never mutated, and many reducers return
 * just the fields they change.
 */
import type { PersonRecord } from '@/core/records';
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { InternalMessageRecord } from './records';

export interface MessagesState {
  /** Whole threads by id. Each screen keeps the order of its own list. */
  messages: Partial<Record<Id, InternalMessageRecord>>;
  /** The last new message sent from here, which the mailboxes on show still lack. */
  lastSent: Id | null;
  users: PersonRecord[] | null;
}

const initial: MessagesState = { messages: {}, lastSent: null, users: null };

/**
 * A thread already present is replaced whole, not merged; the others keep their identity. If the
 * list holds an id twice, the later one wins.
 */
const withThreads = (state: MessagesState, threads: InternalMessageRecord[]) => ({
  messages: { ...state.messages, ...Object.fromEntries(threads.map((thread) => [thread.idMensaje, thread])) },
});

/**
 * An unknown id returns the same state, so a change never creates a thread.
 */
function change(state: MessagesState, id: Id, changed: (thread: InternalMessageRecord) => InternalMessageRecord) {
  const thread = state.messages[id];
  return thread ? withThreads(state, [changed(thread)]) : state;
}

/** A file tells neither its thread nor whether it hangs on an answer. */
function changeFiles(state: MessagesState, changed: (file: FileRecord) => FileRecord | FileRecord[]) {
  // `flatMap` lets one callback both edit and delete: a returned file takes the old one's place,
  // and an empty array removes it.
  const inMessage = (one: InternalMessageRecord) => ({ ...one, ficheros: one.ficheros?.flatMap(changed) });
  const threads = Object.values(state.messages).flatMap((thread) => thread ?? []);
  return withThreads(
    state,
    threads.map((thread) => ({ ...inMessage(thread), respuestas: thread.respuestas?.map(inMessage) })),
  );
}

/**
 * `idThread` finds the thread and `idMensaje` the message inside it; for the opening message they
 * are the same.
 */
export type ReadMark = { idThread: Id; idMensaje: Id; idNotificacion: string; markAsReaded: boolean };

const threadChanges = {
  // A message that already has answers leaves `lastSent` alone, because spreading `false` adds
  // nothing. Only a new thread makes the mailboxes reload.
  ADD_MESSAGES_SUCCESS: (state, { message }: { message: InternalMessageRecord }) => ({
    ...withThreads(state, [message]),
    ...(!message.respuestas?.length && { lastSent: message.idMensaje }),
  }),
  MESSAGES_SET_READ_SUCCESS: (state, { idThread, idMensaje, idNotificacion, markAsReaded }: ReadMark) => {
    // Writes `idNotificacion` back as well, since the same mark is needed to make the message
    // unread again.
    const marked = (one: InternalMessageRecord) =>
      sameId(one.idMensaje, idMensaje) ? { ...one, idNotificacion, isReaded: markAsReaded } : one;
    return change(state, idThread, (thread) => ({ ...marked(thread), respuestas: thread.respuestas?.map(marked) }));
  },
  MESSAGES_SET_TAGS: (state, { idMensaje, tagsObj }: Pick<InternalMessageRecord, 'idMensaje' | 'tagsObj'>) =>
    change(state, idMensaje, (thread) => ({ ...thread, tagsObj })),
  FILES_SET_TAGS: (state, { idFichero, tagsObj }: Pick<FileRecord, 'idFichero' | 'tagsObj'>) =>
    changeFiles(state, (file) => (sameId(file.idFichero, idFichero) ? { ...file, tagsObj } : file)),
  FILES_DELETE_FILE: (state, { ids }: { ids: readonly Id[] }) =>
    changeFiles(state, (file) => (ids.some((id) => sameId(id, file.idFichero)) ? [] : file)),
} satisfies Cases<typeof initial>;

export const messagesSlice = defineSlice(initial, 'MESSAGES_RESET', {
  ...threadChanges,
  MESSAGES_GET_SUCCESS: (state, { messages }: { messages: InternalMessageRecord[] }) => withThreads(state, messages),
  MESSAGES_GET_USERS_SUCCESS: (_, { users }: { users: PersonRecord[] }) => ({ users }),
});

/**
 * Covers the changes to threads but not the two reads above, which are kept out of `threadChanges`
 * for that.
 */
export const THREAD_CHANGES = typesOf(threadChanges);
