import type { PersonRecord } from '@/core/records';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import { type Id, sameId } from '@/core/utils/sameId';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { updateNumNotifications } from '@/features/notifications/actions';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found, newSince } from '@/service/found';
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
  idsPersonasEntornosPara: string;
  ficheros: string;
  idMensajeDelQueEsRespuesta?: Id;
};

/** Gives the thread: a new one, or the answered one with its new answer. */
const foundSent = ({ asunto, texto, idsPersonasEntornosPara, idMensajeDelQueEsRespuesta: answered }: NewMessage) =>
  found(
    answered
      ? getMessagesByIds({ idsMensajes: [answered] })
      : readMessages('mensajes_getMensajesDePersona', { numMensajes: PAGE_SIZE, idMensajeOffset: 0, tags: null }),
    (threads, { before: { messages }, isMe }) => {
      const isIt = (one: InternalMessageRecord) => isMe(one.personaDe) && one.texto === texto;
      // The phone holds only what has been on show, and people write the same few words to many.
      const isForThem = ({ asunto: subject, personasPara = [] }: InternalMessageRecord) =>
        decodeEntities(subject) === asunto &&
        idsPersonasEntornosPara
          .split(',')
          .every((to) => personasPara.some((one) => sameId(one.idPersona, to.split(':')[0])));
      const mensaje = answered
        ? threads.find((one) =>
            newSince(messages.messages[one.idMensaje]?.respuestas, one.respuestas ?? [], 'idMensaje').some(isIt),
          )
        : newSince(
            Object.keys(messages.messages).map((idMensaje) => ({ idMensaje })),
            threads,
            'idMensaje',
          ).find((one) => isIt(one) && isForThem(one));
      return mensaje && { mensaje };
    },
  );

export const newMessage = (message: NewMessage) =>
  saveOnServer<{ mensaje?: InternalMessageRecord } | undefined>(
    'mensajes_addMensaje',
    { marcarReciente: true, ...message },
    {
      store: (data) => data?.mensaje && actions.ADD_MESSAGES_SUCCESS({ message: data.mensaje }),
      lookUp: foundSent(message),
      analytics: true,
    },
  );

export const setRead =
  (mark: ReadMark): ServerAction =>
  async (dispatch) => {
    const { idMensaje, idNotificacion, markAsReaded } = mark;
    const count = (read: boolean) =>
      dispatch(updateNumNotifications({ type: 'messages', actionType: read ? 'remove' : 'add' }));
    count(markAsReaded);
    const outcome = await dispatch(
      optimistically(
        {
          key: `messageRead:${idMensaje}`,
          show: actions.MESSAGES_SET_READ_SUCCESS(mark),
          undo: actions.MESSAGES_SET_READ_SUCCESS({ ...mark, markAsReaded: !markAsReaded }),
        },
        saveOnServer(markAsReaded ? 'mensajes_setMensajesLeidos' : 'mensajes_setMensajesNoLeidos', {
          idsMensajes: `${idMensaje}:${idNotificacion}`,
        }),
      ),
    );
    if (!outcome.ok && outcome.failure.kind !== 'cancelled') count(!markAsReaded);
    return outcome;
  };
