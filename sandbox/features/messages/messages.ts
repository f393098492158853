/*
 * Serves a person's mailbox: pages of threads, filters, sending, and marking as read or unread.
 * Threads come from the mailboxes module, oldest first, and are reversed for showing. Messages
 * carry no read state: one is unread while a notice with its id is pending in the ledger, so the
 * filter for new ones, the records and both marking methods work through those notices. Access to
 * a thread depends on being one of its partners.
 */
import { ageOf, formatTime } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { fixed, int, ints, json, optional, type ParamsOf, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { escapeHtml } from '../../core/reply';
import { permissionsOf } from '../../directory/permissions';
import { listedPerson, personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { tagsOn } from '../activities/tags';
import { fileRecord } from '../files/fileRecords';
import { takeUpload } from '../files/storedFiles';
import { markRecent } from '../home/recents';
import { markRead, pendingOf } from '../notifications/ledger';
import {
  addMessage,
  allThreads,
  MESSAGE_TAGS,
  type Message,
  markUnread,
  NEW_MESSAGE,
  partnersOf,
  partsOf,
  seedMailboxes,
  type Thread,
  threadById,
} from './mailboxes';

const MESSAGE = 8;

/**
 * The filter gives a new array, so callers may reverse it without disturbing the world's list.
 */
const myThreads = ({ world, me }: Call) => allThreads(world).filter((thread) => partnersOf(thread).has(me.idPersona));

/**
 * Notices hold the message's id as a string. Each answer has its own, so one part of a thread can
 * be unread while the rest is read.
 */
const noticeOf = ({ world, me }: Call, { id }: Message) =>
  pendingOf(world, me.idPersona).find((entry) => entry.idTipoNotificaciones === NEW_MESSAGE && entry.id === String(id));

/**
 * Takes the id of an answer as well and gives the whole thread, provided the caller is one of its
 * partners.
 */
function myThread(call: Call, id: number) {
  const thread = threadById(call.world, id);
  demand(partnersOf(thread).has(call.me.idPersona));
  return thread;
}

function messageRecord(call: Call, message: Message) {
  const { world, me } = call;
  const { id, from, to, asunto, texto, fecha, files, edited } = message;
  const notice = noticeOf(call, message);
  const person = (idPersona: number) => personRecord(call, personById(world, idPersona));
  // An unread message carries its notice's id, with a suffix if it was edited: notice 12 becomes
  // "12_editado". A read one gets ''. Deleted files are left out of the record.
  return {
    idMensaje: id,
    asunto: escapeHtml(asunto),
    texto,
    textoApps: texto,
    personaDe: person(from),
    personasPara: to.map(person),
    fecha_str: formatTime(fecha, me.timeZone).slice(0, -3),
    antiguedad: ageOf(call, fecha),
    ficheros: files.filter((file) => !file.deleted).map((file) => fileRecord(call, file)),
    idNotificacion: notice ? `${notice.idNotificacion}${edited ? '_editado' : ''}` : '',
  };
}

const threadRecord = (call: Call, thread: Thread) => ({
  ...messageRecord(call, thread),
  respuestas: thread.answers.map((answer) => messageRecord(call, answer)),
  tagsObj: tagsOn(call.world, call.me, MESSAGE_TAGS, thread.id),
});

const paging = { idsEntornosPersona: ints, numMensajes: int, idMensajeOffset: optional(int), tags: optional(text) };

/** The last message of the page before may have left the mailbox meanwhile, by being read. */
function page(
  call: Call,
  { numMensajes, idMensajeOffset, tags }: ParamsOf<typeof paging>,
  holds = (_: Thread) => true,
) {
  const newestFirst = myThreads(call).reverse();
  // Looked up in the unfiltered mailbox, so a message that has just been read still marks its
  // place when only new ones are asked for. Found at index 4, the page starts at 5; with no
  // offset, or an unknown one, findIndex gives -1 and the page starts at 0.
  const from = newestFirst.findIndex(({ id }) => id === idMensajeOffset) + 1;
  // One of the tags asked for is enough, and without tags every thread passes.
  const isTagged = ({ id }: Thread) =>
    !tags || tagsOn(call.world, call.me, MESSAGE_TAGS, id).some(({ tag }) => tags.split(',').includes(tag));
  // The limit comes after the filters, so a page is filled up with matching threads as far as
  // there are any, and records are built for those alone.
  return newestFirst
    .slice(from)
    .filter(holds)
    .filter(isTagged)
    .slice(0, numMensajes)
    .map((thread) => threadRecord(call, thread));
}

const filtered = method(
  { ...paging, filtroTipo: text, idPersonaMensaje: int, idsEntornosPersonaMensaje: int },
  (call, asked) => {
    const { idPersona } = call.me;
    // Each filter judges one message, and anything truthy will do, such as the notice found for a
    // new one.
    const filters: Record<string, (message: Message) => unknown> = {
      nuevos: (message) => noticeOf(call, message),
      recibidos: ({ to }) => to.includes(idPersona),
      enviados: ({ from }) => from === idPersona,
    };
    const holds = filters[asked.filtroTipo] ?? wrongParam('filtroTipo');
    // One fitting part brings in the whole thread: "enviados" also lists a thread the caller
    // merely answered.
    return page(call, asked, (thread) => partsOf(thread).some(holds));
  },
);

/** Of a list such as "7:1,9:1", the numbers before the colons. */
const firsts = (pairs: string) => pairs.split(',').map((pair) => int(pair.split(':')[0], pairs));

export const messages: Feature = {
  seed: seedMailboxes,
  methods: {
    mensajes_getMensajesDePersona: method(paging, (call, asked) => page(call, asked)),
    mensajes_getMensajesPersonaConPersona: filtered,
    mensajes_getMensajesNuevosPersonaConPersona: filtered,

    mensajes_getMensajesDeIdsMensajes: method({ idsMensajes: ints }, (call, { idsMensajes }) => {
      // The ids may be those of answers. A thread comes once however many of its parts are named,
      // and ids outside the caller's mailbox are skipped without a refusal.
      const wanted = new Set(idsMensajes);
      const threads = myThreads(call).filter((thread) => partsOf(thread).some(({ id }) => wanted.has(id)));
      return threads.reverse().map((thread) => threadRecord(call, thread));
    }),

    mensajes_getPersonasConMensajesConUsuario: method({}, (call) =>
      [...new Set(myThreads(call).flatMap((thread) => [...partnersOf(thread)]))]
        .filter((id) => id !== call.me.idPersona)
        .map((id) => listedPerson(call, personById(call.world, id))),
    ),

    mensajes_addMensaje: method(
      {
        asunto: text,
        texto: text,
        idsPersonasEntornosPara: text,
        ficheros: json,
        idMensajeDelQueEsRespuesta: optional(int),
        marcarReciente: fixed(true),
      },
      (call, { asunto, texto, idsPersonasEntornosPara, ficheros, idMensajeDelQueEsRespuesta: answered }) => {
        const { world, me } = call;
        demand(permissionsOf(me).puedeCrearMensajes);
        // The whole list must be pairs, as in "7:1,9:1"; "7" or an empty list is refused, so there
        // is at least one recipient from here on.
        if (!/^\d+:\d+(,\d+:\d+)*$/.test(idsPersonasEntornosPara)) wrongParam('idsPersonasEntornosPara');
        const to = firsts(idsPersonasEntornosPara);
        // Refused only if no recipient is active; a single active one lets the message go to all
        // those named.
        if (!to.some((id) => personById(world, id).activo)) refuse('El destinatario ha sido dado de baja');
        // Uploads are taken after the permission and recipient checks, so a message turned down by
        // those uses none up.
        const files = (Array.isArray(ficheros) ? ficheros : wrongParam('ficheros')).map((sent) =>
          takeUpload(call, sent),
        );
        const fields = { from: me.idPersona, to, asunto, texto, files, fecha: world.clock.now() };
        // Answering an answer adds to the same thread, since myThread resolves either id. It runs
        // before addMessage, so a thread the caller has no part in gets nothing.
        const { message, thread } = addMessage(world, fields, answered ? myThread(call, answered) : undefined);
        // The notice bears the new message's own id, while the recents entry below points to the
        // thread.
        markUnread(world, message, to);
        markRecent(call, { idEntidad: MESSAGE, idMensaje: thread.id, titulo: asunto, texto });
        return { mensaje: threadRecord(call, thread) };
      },
    ),

    mensajes_setMensajesLeidos: method({ idsMensajes: text }, ({ world, me }, { idsMensajes }) => {
      const ids = firsts(idsMensajes);
      // Goes by message, not by thread: answers stay unread unless their own ids are in the list.
      markRead(
        world,
        me.idPersona,
        (entry) => entry.idTipoNotificaciones === NEW_MESSAGE && ids.includes(Number(entry.id)),
      );
      return {};
    }),

    mensajes_setMensajesNoLeidos: method({ idsMensajes: text }, (call, { idsMensajes }) => {
      for (const id of firsts(idsMensajes)) {
        // myThread may return the thread for an answer's id, so the part with that very id is
        // picked out again.
        const message = partsOf(myThread(call, id)).find((one) => one.id === id);
        // A message that is already unread is skipped, or it would get a second notice.
        if (message && !noticeOf(call, message)) markUnread(call.world, message, [call.me.idPersona]);
      }
      return {};
    }),
  },
};
