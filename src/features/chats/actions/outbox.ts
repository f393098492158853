import dayjs from 'dayjs';
import { getUserCredentialsToRequest, getUserData, getUserLogged } from '@/core/LocalStore';
import type { PersonRecord } from '@/core/records';
import { onSessionEnd, sessionTimeout, watchSession } from '@/core/sessionScope';
import type { RootState, Thunk } from '@/core/store/store';
import { whenState } from '@/core/store/whenState';
import { escapeHtml } from '@/core/utils/escapeHtml';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { sameId } from '@/core/utils/sameId';
import { sleep } from '@/core/utils/sleep';
import { transformLinks } from '@/core/utils/textToHtml';
import { uniqueID } from '@/core/utils/uniqueID';
import { CANCELLED, callServer, DONE, type Outcome, type ServerAction } from '@/service/callServer';
import { generateTransactionID } from '@/service/pendingRequests';
import { type Failure, NETWORK_ERROR } from '@/service/ServiceFailure';
import { serverNow } from '@/service/serverClock';
import { getEntornoChat } from '../ChatUtils';
import { chatType, messageType } from '../codes';
import type { ChatMessageRecord, NewMessage, OutboxEntry, QuotedMessage } from '../records';
import { type ChatAddress, deleteChatMessage, getMessagesConversation } from './messages';
import {
  changeEntry,
  confirmEntry,
  entriesOf,
  findEntry,
  forgetEntry,
  localIdOf,
  newestKnown,
  putEntry,
  restoreEntries,
} from './outboxEntries';

// Every chat message goes through here. It is kept on the device until the server has it, and those of one chat
// leave one after another. The server takes a repeated send for a new message, so none is repeated unseen.

export const SEND_DELAY_MS = 500;
/** A bad network gets several quick tries; a server in trouble is soon left alone. */
const RETRY_DELAYS_MS = [250, 250, 500, 1000, 2000, 5000, 10_000, 30_000];
const LOOK_AGAIN_MS = 2000;
/** How long the server may be at work on a message after the connection has ended. */
const LONGEST_WORK_MS = 10_000;

type Line = { running?: Promise<void>; failures: number; cancelRetry?: () => void };

const lines = new Map<string, Line>();
let lastOrder = 0;

onSessionEnd(() => lines.clear());

/** A reply typed into a notice comes while nobody has been put into the store. */
function sender({ user }: RootState): PersonRecord {
  const { idPersona, nombreCompleto, nombre, apellido1, apellido2, alias, email } = user.user ?? getUserData() ?? {};
  return {
    idPersona: idPersona ?? getUserLogged().idPersona,
    nombreCompleto,
    nombre,
    apellido1,
    apellido2,
    alias,
    email,
  };
}

/** A dead session says nothing about the message: it waits for the next one. */
const isFinal = (failure: Failure) => failure.kind === 'refused' && !isInvalidTokenError(failure);
const isSilence = ({ kind }: Failure) => kind === 'noAnswer';

/**
 * A gateway that gives up, or a connection that breaks, doesn't stop the server's work. One that breaks at once has
 * hardly reached it; the longer the call had been out, the likelier that the server is at work, and slow.
 */
function workAfter({ status, brokeAfter = LONGEST_WORK_MS }: Failure) {
  if (status !== undefined) return status === 504 ? LONGEST_WORK_MS : 0;
  return Math.min(LONGEST_WORK_MS, 30 * brokeAfter);
}

/** For how long the copy of an earlier try may still turn up. Somebody may have set the clock back meanwhile. */
function awaitedFor({ awaitedUntil = 0 }: OutboxEntry) {
  const left = awaitedUntil - serverNow();
  return left <= LONGEST_WORK_MS ? Math.max(0, left) : 0;
}

const UNSURE: Outcome<never> = { ok: false, failure: { kind: 'noAnswer', text: NETWORK_ERROR } };

const attempt =
  (entry: OutboxEntry): ServerAction =>
  async (dispatch, getState) => {
    const { params, transactionID, attempted } = entry;
    const localId = localIdOf(entry);
    const isSettled = (state: RootState) => !findEntry(state, localId);
    // A repetition looks for the earlier try. A first try must know where the chat ends, or an earlier message
    // with the same words could later pass for its copy.
    if (attempted || !getState().chats.messages[params.idChat]) {
      const loaded = await dispatch(getMessagesConversation(params, { quiet: true }));
      // Where the chat is refused, a first try still leaves: its own refusal tells the person why.
      const mayLeave = loaded.ok || (!attempted && isFinal(loaded.failure));
      if (!mayLeave || isSettled(getState())) return loaded;
    }
    if (awaitedFor(entry)) return UNSURE;
    const after = attempted ? entry.after : (newestKnown(getState(), params.idChat) ?? entry.after);
    const triedAt = (attempted && entry.triedAt) || serverNow();
    dispatch(changeEntry(localId, { attempted: true, after, triedAt, awaitedUntil: serverNow() + LONGEST_WORK_MS }));
    const sent = dispatch(
      callServer(
        'chats_nuevoMensajeDeConversacion',
        { ...params, transactionID },
        {
          store: (id) => (id == null ? undefined : confirmEntry(localId, String(id))),
          analytics: { tipo: params.tipo ?? messageType.text },
          quiet: isSilence,
        },
      ),
    );
    // An echo is as good as the answer, which may take a minute to get lost.
    const outcome = await Promise.race([sent, whenState(isSettled).then(() => DONE)]);
    if (!outcome.ok && outcome.failure.kind !== 'cancelled') {
      const { failure } = outcome;
      const isUnsure = isSilence(failure) && !failure.neverLeft;
      dispatch(changeEntry(localId, { attempted: isUnsure, awaitedUntil: serverNow() + workAfter(failure) }));
    }
    return outcome;
  };

/** Deletes the copy of a discarded message, or waits until none can turn up any more. */
const withdraw =
  (entry: OutboxEntry): ServerAction =>
  async (dispatch, getState) => {
    const { idChat } = entry.params;
    const localId = localIdOf(entry);
    const looked = entry.arrivedAs ? DONE : await dispatch(getMessagesConversation(entry.params, { quiet: true }));
    const idMensajeChat = findEntry(getState(), localId)?.arrivedAs;
    if (looked.ok && !idMensajeChat && awaitedFor(entry)) return UNSURE;
    const outcome = idMensajeChat
      ? await dispatch(deleteChatMessage({ idChat, idMensajeChat }, { quiet: isSilence }))
      : looked;
    if (outcome.ok || isFinal(outcome.failure)) dispatch(forgetEntry(localId));
    return outcome;
  };

const drain =
  (idChat: string, line: Line): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const sameSession = watchSession();
    const next = () => {
      const entries = sameSession() ? entriesOf(getState(), idChat).filter(({ failure }) => failure !== 'refused') : [];
      return entries.find(({ discarded }) => !discarded) ?? entries[0];
    };
    for (let entry = next(); entry; entry = next()) {
      const outcome = await dispatch(entry.discarded ? withdraw(entry) : attempt(entry));
      if (!sameSession()) return;
      const left = findEntry(getState(), localIdOf(entry));
      if (!left) line.failures = 0;
      else if (left.discarded && !entry.discarded) continue;
      else if (!outcome.ok && isFinal(outcome.failure)) dispatch(changeEntry(localIdOf(left), { failure: 'refused' }));
      else {
        const delay =
          outcome === UNSURE
            ? Math.min(LOOK_AGAIN_MS, awaitedFor(left))
            : (RETRY_DELAYS_MS[Math.min(line.failures++, RETRY_DELAYS_MS.length - 1)] ?? 0);
        // One call that got lost is made good before anybody could have read of it.
        if (line.failures > 1) dispatch(changeEntry(localIdOf(left), { failure: 'unanswered' }));
        line.cancelRetry = sessionTimeout(() => void dispatch(flush(idChat)), delay);
        break;
      }
    }
  };

/** Settles when the chat has nothing left to send, or the server does not answer. */
const flush =
  (idChat: string): Thunk<Promise<void>> =>
  (dispatch) => {
    const line = lines.get(idChat) ?? { failures: 0 };
    lines.set(idChat, line);
    line.cancelRetry?.();
    line.running ??= dispatch(drain(idChat, line)).finally(() => {
      line.running = undefined;
    });
    return line.running;
  };

/** For the start of a session and the return of the connection. A refused message waits for a press. */
export const resumeOutbox = (): Thunk<Promise<unknown>> => async (dispatch, getState) => {
  const { idPersona = 0 } = sender(getState());
  // During an account switch the credentials are already the other person's.
  if (!sameId(idPersona, (await getUserCredentialsToRequest())?.idPersona)) return;
  dispatch(restoreEntries(idPersona));
  const chats = new Set(getState().chats.outbox.map(({ params }) => params.idChat));
  return Promise.all([...chats].map((idChat) => dispatch(flush(idChat))));
};

export const retryMessage =
  (localId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const entry = findEntry(getState(), localId);
    dispatch(changeEntry(localId, { failure: undefined }));
    if (entry) await dispatch(flush(entry.params.idChat));
  };

/** For a message that has arrived while the person was asked whether to delete it. */
const deleteArrived =
  (localId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const held = Object.values(getState().chats.messages).flat();
    const { idChat, idMensajeChat } = held.find((message) => message.localId === localId) ?? {};
    if (idChat && idMensajeChat) await dispatch(deleteChatMessage({ idChat, idMensajeChat }));
  };

/** The server may have the message although no answer said so. */
export const discardMessage =
  (localId: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const entry = findEntry(getState(), localId);
    if (!entry) return dispatch(deleteArrived(localId));
    if (!entry.attempted) return dispatch(forgetEntry(localId));
    dispatch(changeEntry(localId, { discarded: true, failure: undefined }));
    await dispatch(flush(entry.params.idChat));
  };

function placeholderOf({ idChat, texto, tipo }: NewMessage, persona: PersonRecord): ChatMessageRecord {
  const now = dayjs();
  return {
    idMensajeChat: uniqueID(),
    idChat,
    persona,
    texto,
    tipo: tipo ?? messageType.text,
    fechaHoraMS: now.valueOf(),
    fecha_str: now.format('DD/MM/YYYY'),
    hora_str: now.format('DD/MM/YYYY HH:mm'),
    leido: true,
    leidoPor: { [String(persona.idPersona)]: false },
    reacciones: {},
    recuentoReacciones: {},
  };
}

type SendOptions = {
  /** What the conversation shows meanwhile, where that is more than the parameters tell. */
  shown?: Partial<ChatMessageRecord>;
  delay?: number;
};

/** The outcome is that of the first try. After a failure the message is still in the outbox. */
export const newChatMessage =
  (given: NewMessage, { shown, delay = 0 }: SendOptions = {}): ServerAction =>
  async (dispatch, getState) => {
    const sameSession = watchSession();
    const params = { ...given, idChat: String(given.idChat) };
    const persona = sender(getState());
    const message = { ...placeholderOf(params, persona), ...shown };
    const localId = message.idMensajeChat;
    dispatch(restoreEntries(persona.idPersona ?? 0));
    lastOrder = Math.max(Date.now(), lastOrder + 1, (getState().chats.outbox.at(-1)?.order ?? 0) + 1);
    dispatch(putEntry({ message, params, transactionID: generateTransactionID(localId), order: lastOrder }));
    if (delay) await sleep(delay);
    if (sameSession()) await dispatch(flush(params.idChat));
    if (!sameSession()) return CANCELLED;
    return outcomeOf(findEntry(getState(), localId));
  };

function outcomeOf(left: OutboxEntry | undefined): Outcome {
  if (!left) return DONE;
  return {
    ok: false,
    failure: left.failure === 'refused' ? { kind: 'refused', text: '' } : { kind: 'noAnswer', text: NETWORK_ERROR },
  };
}

export const quoteOf = ({ idMensajeChat, persona, texto, tipo, fichero }: ChatMessageRecord): QuotedMessage => ({
  idMensajeChat,
  idPersona: persona?.idPersona,
  mensaje: texto,
  tipo,
  fichero,
});

/** Sends what a person typed: it is plain text, whatever it looks like. */
export function sendText(
  { idChat, idEntornoChat, text, messageToReply }: ChatAddress & { text: string; messageToReply?: ChatMessageRecord },
  delay = 0,
) {
  const textoPlano = escapeHtml(text).replace(/\r?\n/g, '<br>');
  const mensajeCitado = messageToReply && quoteOf(messageToReply);
  return newChatMessage(
    { idChat, idEntornoChat, texto: transformLinks(textoPlano), idMensajeCitado: mensajeCitado?.idMensajeChat },
    { shown: { textoPlano, mensajeCitado }, delay },
  );
}

/** Copies a text into the person's saved messages. */
export const saveMessage =
  ({ texto }: { texto: string }): ServerAction =>
  async (dispatch, getState) => {
    const chat = getState().chats.chats?.find(({ idTipoChat }) => idTipoChat === chatType.interchange);
    return chat
      ? dispatch(newChatMessage({ idChat: chat.idChat, idEntornoChat: getEntornoChat(chat), texto }))
      : CANCELLED;
  };
