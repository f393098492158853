/*
 * Reads mailboxes, sends messages and marks them as read, keeping the records in `messagesSlice`.
 * The message reads share `readMessages`, which both stores the list and returns it, so a mailbox
 * page hands the pager nothing but ids. A sent message enters the store from the server's answer,
 * or through a further read when only its id is known. A read mark changes the store and the
 * unread counter before the server answers, and a refusal takes both back.
 */
import type { PersonRecord } from '@/core/records';
import type { Thunk } from '@/core/store/store';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { type Id, sameId } from '@/core/utils/sameId';
import { updateNumNotifications } from '@/features/notifications/actions';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { found, holds, newSince } from '@/service/found';
import { optimistically } from '@/service/optimistically';
import type { Page, PageRequest } from '@/service/paging';
import type { Params } from '@/service/records';
import { messagesSlice, type ReadMark, THREAD_CHANGES } from './messagesSlice';
import type { InternalMessageRecord } from './records';

const { actions } = messagesSlice;

const PAGE_SIZE = 20;

const readMessages = (method: string, params: Params, stillWanted?: () => boolean) =>
  callServer(method, params, {
    pick: listOrEmpty<InternalMessageRecord>,
    store: (messages) => actions.MESSAGES_GET_SUCCESS({ messages }),
    keepPushed: THREAD_CHANGES,
    stillWanted,
  });

/** Without a `filtroTipo` it holds all messages. */
export type Mailbox = { filtroTipo?: 'nuevos' | 'recibidos' | 'enviados'; tag?: string };

/** Only an empty page ends a mailbox: the server may fill one in part. */
export const getMailbox =
  ({ mark, stillWanted }: PageRequest<Id>, { filtroTipo, tag }: Mailbox): ServerAction<Page<Id, Id>> =>
  async (dispatch, getState) => {
    const { idPersona, idsEntornosPersona, entorno } = getState().user.user ?? {};
    const page = { idsEntornosPersona, numMensajes: PAGE_SIZE, tags: tag ?? null };
    // The offset is not part of `page` because the first page is asked for differently: the
    // unfiltered method gets 0, the filtered ones get `mark` as it is.
    const read = await dispatch(
      filtroTipo
        ? readMessages(
            filtroTipo === 'nuevos'
              ? 'mensajes_getMensajesNuevosPersonaConPersona'
              : 'mensajes_getMensajesPersonaConPersona',
            {
              ...page,
              idMensajeOffset: mark,
              filtroTipo,
              idPersonaMensaje: idPersona,
              idsEntornosPersonaMensaje: entorno?.idEntorno,
            },
            stillWanted,
          )
        : readMessages('mensajes_getMensajesDePersona', { ...page, idMensajeOffset: mark ?? 0 }, stillWanted),
    );
    if (!read.ok) return read;
    const ids = read.data.map(({ idMensaje }) => idMensaje);
    // The last id marks where the next page begins: ids 90, 85 and 71 give `next` 71. An empty
    // page gives undefined.
    return { ok: true, data: { ids, next: ids.at(-1) } };
  };

export const getMessagesByIds = ({ idsMensajes }: { idsMensajes: readonly Id[] }) =>
  readMessages('mensajes_getMensajesDeIdsMensajes', { idsMensajes: idsMensajes.join(',') });

export const getUsersWithMessagesWithUser = () =>
  callServer(
    'mensajes_getPersonasConMensajesConUsuario',
    {},
    { pick: listOrEmpty<PersonRecord>, store: (users) => actions.MESSAGES_GET_USERS_SUCCESS({ users }) },
  );

export type NewMessage = {
  asunto: string;
  texto: string;
  /**
   * Pairs joined by commas, the person's id first in each, as in `2:1,3:1`.
   */
  idsPersonasEntornosPara: string;
  ficheros: string;
  /**
   * Set when the message is an answer; it is then found among the `respuestas` of that message.
   */
  idMensajeDelQueEsRespuesta?: Id;
};

/** A push tells only the id. */
const showSent =
  (idMensaje: Id): Thunk<Promise<void>> =>
  async (dispatch) => {
    const read = await dispatch(getMessagesByIds({ idsMensajes: [idMensaje] }));
    // A failed or empty read adds nothing, and the caller isn't told.
    if (read.ok && read.data[0]) dispatch(actions.ADD_MESSAGES_SUCCESS({ message: read.data[0] }));
  };

/**
 * The first page of the unfiltered mailbox, so a lost message is looked for among 20 threads at
 * most.
 */
const getLatest = (): ServerAction<InternalMessageRecord[]> => (dispatch, getState) => {
  const { idsEntornosPersona } = getState().user.user ?? {};
  const page = { idsEntornosPersona, numMensajes: PAGE_SIZE, tags: null, idMensajeOffset: 0 };
  return dispatch(readMessages('mensajes_getMensajesDePersona', page));
};

/** The server tells a message's time to the minute, so one that the phone held before doesn't count. */
const foundSent = ({ asunto, texto, idsPersonasEntornosPara, idMensajeDelQueEsRespuesta: answered }: NewMessage) =>
  found(
    answered ? getMessagesByIds({ idsMensajes: [answered] }) : getLatest(),
    (threads, { before, isFresh }): Sent | undefined => {
      // An answer sits inside its thread, so a thread is flattened to itself and its answers. A
      // thread that the phone didn't hold gives an empty list, and all its parts then count as
      // new.
      const partsOf = (thread?: InternalMessageRecord) => (thread ? [thread, ...(thread.respuestas ?? [])] : []);
      // The words alone don't decide: each person asked for must be among the recipients. For
      // `2:1,3:1`, a message with the same text to person 2 only is no match, while additional
      // recipients don't rule one out.
      const isSent = ({ personaDe, fecha_str, personasPara = [], ...message }: InternalMessageRecord) =>
        isFresh(personaDe, fecha_str) &&
        holds(message, { asunto, texto }) &&
        idsPersonasEntornosPara
          .split(',')
          .every((pair) => personasPara.some(({ idPersona }) => sameId(idPersona, pair.split(':')[0])));
      // Only parts whose `idMensaje` was not in the store before are tested. The result is the
      // whole thread even when the match is one of its answers, as the store keeps answers within
      // their thread.
      const mensaje = threads.find((thread) =>
        newSince(partsOf(before.messages.messages[thread.idMensaje]), partsOf(thread), 'idMensaje').some(isSent),
      );
      return mensaje && { mensaje };
    },
  );

type Sent = { mensaje?: InternalMessageRecord; idMensaje?: Id };

/**
 * `lookUp` has two ways to learn that the message arrived: a push that was heard, or `foundSent`.
 * For an answer the pushed id gives way to that of the message answered, so that `showSent` reads
 * the thread that holds it.
 */
export const newMessage = (message: NewMessage) =>
  saveOnServer<Sent | undefined>(
    'mensajes_addMensaje',
    { marcarReciente: true, ...message },
    {
      // The default covers an empty answer, which could not be destructured. A whole message is
      // stored at once, a bare id is read first, and with neither there is nothing to store.
      store({ mensaje, idMensaje } = {}) {
        if (mensaje) return actions.ADD_MESSAGES_SUCCESS({ message: mensaje });
        return idMensaje ? showSent(idMensaje) : undefined;
      },
      lookUp: heard(
        ({ idMensaje }: { idMensaje?: Id }): Sent => ({ idMensaje: message.idMensajeDelQueEsRespuesta ?? idMensaje }),
        foundSent(message),
      ),
      analytics: true,
    },
  );

/**
 * Call it only when the mark really changes: the counter moves by one regardless, and the undo
 * sets the opposite mark, so a refused repeat would leave a read message unread.
 */
export const setRead =
  (mark: ReadMark): ServerAction =>
  async (dispatch) => {
    const { idMensaje, idNotificacion, markAsReaded } = mark;
    const count = (read: boolean) =>
      dispatch(updateNumNotifications({ type: 'messages', actionType: read ? 'remove' : 'add' }));
    // Runs before the first `await`, so the counter changes together with the mark shown early.
    count(markAsReaded);
    const outcome = await dispatch(
      optimistically(
        {
          key: `messageRead:${idMensaje}`,
          show: actions.MESSAGES_SET_READ_SUCCESS(mark),
          undo: actions.MESSAGES_SET_READ_SUCCESS({ ...mark, markAsReaded: !markAsReaded }),
        },
        saveOnServer(
          markAsReaded ? 'mensajes_setMensajesLeidos' : 'mensajes_setMensajesNoLeidos',
          { idsMensajes: `${idMensaje}:${idNotificacion}` },
          { repeatable: true },
        ),
      ),
    );
    // `optimistically` is given an undo for the mark only, so the counter is put back here: 5
    // unread became 4, and a refusal makes it 5 again. A cancelled call leaves the counter as it
    // stands.
    if (!outcome.ok && outcome.failure.kind !== 'cancelled') count(!markAsReaded);
    return outcome;
  };
