import { onSessionEnd } from '@/core/sessionScope';
import { unsentStore } from '@/core/storage/unsent';
import type { RootState, Thunk } from '@/core/store/store';
import { sameId } from '@/core/utils/sameId';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { isOwnUser } from '../ChatUtils';
import { chatsSlice } from '../chatsSlice';
import { findMessage } from '../messageCases';
import type { ChatMessageRecord, OutboxEntry } from '../records';

const { actions } = chatsSlice;

/** The server tells its clock to the second, and that takes its time too. */
const CLOCK_SLACK_MS = 2000;

/** The person's own messages of which a push has told that another device sent them. */
const fromElsewhere = new Set<string>();

onSessionEnd(() => fromElsewhere.clear());

const stored = unsentStore<OutboxEntry>('chat');

export const localIdOf = ({ message }: OutboxEntry) => message.idMensajeChat;
const authorOf = ({ message }: OutboxEntry) => message.persona?.idPersona ?? 0;

export const entriesOf = ({ chats }: RootState, idChat: string) =>
  chats.outbox.filter(({ params }) => sameId(params.idChat, idChat));

export const findEntry = ({ chats }: RootState, localId: string) =>
  chats.outbox.find((entry) => localIdOf(entry) === localId);

export const newestKnown = ({ chats }: RootState, idChat: string) => chats.messages[idChat]?.[0]?.idMensajeChat;

export const putEntry =
  (entry: OutboxEntry): Thunk =>
  (dispatch) => {
    stored.set(authorOf(entry), localIdOf(entry), entry);
    dispatch(actions.CHATS_SENDING_MESSAGE(entry));
  };

/** Does nothing to an entry that has been confirmed or discarded meanwhile. */
export const changeEntry =
  (localId: string, change: Partial<OutboxEntry>): Thunk =>
  (dispatch, getState) => {
    const entry = findEntry(getState(), localId);
    if (entry) dispatch(putEntry({ ...entry, ...change }));
  };

/** Takes up what an earlier run or session of the person left unsent. */
export const restoreEntries =
  (idPersona: number): Thunk =>
  (dispatch, getState) => {
    for (const entry of stored.all(idPersona)) {
      if (!findEntry(getState(), localIdOf(entry))) dispatch(actions.CHATS_SENDING_MESSAGE(entry));
    }
  };

export const forgetEntry =
  (localId: string): Thunk =>
  (dispatch, getState) => {
    const entry = findEntry(getState(), localId);
    if (entry) stored.remove(authorOf(entry), localId);
    dispatch(actions.CHATS_DISCARD_MESSAGE(localId));
  };

/** The answer and the echo both end here, in either order: the second finds nothing left to do. */
export const confirmEntry =
  (localId: string, idMessageChat: string): Thunk =>
  (dispatch, getState) => {
    const entry = findEntry(getState(), localId);
    if (!entry) return;
    if (entry.discarded) return dispatch(changeEntry(localId, { arrivedAs: idMessageChat }));
    const { idChat } = entry.params;
    stored.remove(authorOf(entry), localId);
    dispatch(actions.CHATS_NEW_MESSAGE_CHAT_SUCCESS({ entry, idMessageChat }));
    // People do write "ok" twice: no other entry may take this message for its own copy. The copy of a discarded one
    // may stand before it, though, and is still to be found.
    for (const other of entriesOf(getState(), idChat)) {
      const mayMistake = !other.discarded || isCopyOf(other, entry.message);
      if (other.failure !== 'refused' && mayMistake) dispatch(changeEntry(localIdOf(other), { after: idMessageChat }));
    }
  };

/** The server may rewrite a text's markup, but not its words. */
function isCopyOf({ message: local, params }: OutboxEntry, message: ChatMessageRecord) {
  if (!isOwnUser(message, local.persona) || message.control) return false;
  if (local.fichero) return message.fichero?.nombreServer === local.fichero.nombreServer;
  return getTextWithoutHTML(message.texto) === getTextWithoutHTML(params.texto);
}

/** What is older was sent before. The server may tell whole seconds, and its clocks may differ a little. */
const earliestCopy = ({ message, triedAt = message.fechaHoraMS ?? 0 }: OutboxEntry) => triedAt - CLOCK_SLACK_MS;

/** Confirms the entry that a pushed message is the echo of, if there is one. */
export const claimEcho =
  (idChat: string, message: ChatMessageRecord, transactionID?: string): Thunk =>
  (dispatch, getState) => {
    const isNews = !findMessage(getState().chats.messages[idChat], message.idMensajeChat);
    const isEcho = (held: OutboxEntry) =>
      held.attempted && isNews && isCopyOf(held, message) && !(Number(message.fechaHoraMS) < earliestCopy(held));
    const entry = entriesOf(getState(), idChat).find((held) =>
      transactionID ? held.transactionID === transactionID : isEcho(held),
    );
    if (entry) dispatch(confirmEntry(localIdOf(entry), message.idMensajeChat));
    else if (transactionID) fromElsewhere.add(String(message.idMensajeChat));
  };

/** The same words may have been sent before, later, or from another device: those are none of the entry's. */
function candidatesFor(entry: OutboxEntry, messages: ChatMessageRecord[]) {
  const { after, discarded, awaitedUntil = 0 } = entry;
  const earliest = earliestCopy(entry);
  const latest = discarded ? awaitedUntil + CLOCK_SLACK_MS : Number.POSITIVE_INFINITY;
  const place = messages.findIndex(({ idMensajeChat }) => sameId(idMensajeChat, after));
  return messages
    .slice(place + 1)
    .filter(({ fechaHoraMS = place < 0 ? 0 : earliest }) => fechaHoraMS >= earliest && fechaHoraMS <= latest)
    .filter(({ idMensajeChat }) => !fromElsewhere.has(String(idMensajeChat)));
}

/** Confirms the entries that did arrive although no answer said so. `messages` are all of the chat, oldest first. */
export const claimArrived =
  (idChat: string, messages: ChatMessageRecord[]): Thunk =>
  (dispatch, getState) => {
    const claimed = new Set(
      getState().chats.messages[idChat]?.flatMap((held) => (held.localId ? held.idMensajeChat : [])),
    );
    const attempted = entriesOf(getState(), idChat).filter((entry) => entry.attempted);
    // A message that is still wanted comes first: what a discarded one takes is deleted.
    for (const entry of [...attempted.filter((one) => !one.discarded), ...attempted.filter((one) => one.discarded)]) {
      const copy = candidatesFor(entry, messages).find(
        (message) => !claimed.has(message.idMensajeChat) && isCopyOf(entry, message),
      );
      if (!copy) continue;
      claimed.add(copy.idMensajeChat);
      dispatch(confirmEntry(localIdOf(entry), copy.idMensajeChat));
    }
  };
