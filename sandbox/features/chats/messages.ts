/*
 * Sends, reads, deletes and reacts to messages, and spreads each change to the members. A new
 * message goes through `postMessage`, which stores it, pushes it to every active member as that
 * member would read it, and then notifies the phones of those who haven't muted the chat. Smaller
 * events use `tellChat`, which sends the same data to everybody addressed. Handlers get the chat
 * from `myChat`, so a person who isn't in it is refused before anything else happens.
 */
import { type Call, type Feature, method, type OpenCall } from '../../core/feature';
import { fixed, int, optional, record, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { listedPerson, namesOf } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { fileByServerName } from '../files/storedFiles';
import { sendPush } from '../notifications/pushService';
import { activeIds, type Chat, chatCircle, type Message, MessageType, myChat, rightsIn } from './model';
import { fileOf, messageRecord, plainText, reactionCounts, unreadOf } from './records';

/**
 * Has no `me`: whoever posts or reacts is passed separately, so these helpers don't depend on a
 * signed-in caller.
 */
type Telling = Pick<OpenCall, 'world' | 'origin' | 'push'>;

/**
 * `ninguna` is accepted and stored like the others, but sends no notification to phones.
 */
const REACTIONS = ['me-gusta', 'hecho', 'voto-positivo', 'voto-negativo', 'risa', 'sorpresa', 'caca', 'ninguna'];
/**
 * For these types the incoming `texto` describes an uploaded file instead of holding the words of
 * the message.
 */
const FILE_TYPES = [MessageType.file, MessageType.audio, MessageType.video];
const PushCategory = { message: 14, reaction: 43 };

/**
 * The default recipients are worked out at the moment of the call, so callers that also change the
 * members must choose their order with care. Extra `data` is spread after `idChat`.
 */
export const tellChat = ({ push }: Telling, chat: Chat, subtipo: string, data: object = {}, to = activeIds(chat)) =>
  push.toPersons(to, { tipo: 'chat', subtipo, data: { idChat: String(chat.id), ...data } });

/** Each member gets the message as they would read it. */
function tellMessage(call: Telling, chat: Chat, message: Message, subtipo: 'mensaje' | 'mensajeEditado') {
  // Searches from the end because a new message is the last one; a deleted one may lie anywhere.
  // The message must already be in the list, or the index would be -1.
  const index = chat.messages.lastIndexOf(message);
  for (const id of activeIds(chat)) {
    const mensajeChat = messageRecord(call, chat, message, index, personById(call.world, id));
    call.push.toPerson(id, { tipo: 'chat', subtipo, mensajeChat, textoPlano: mensajeChat.textoPlano, data: {} });
  }
}

const briefOf = ({ id, idTipoChat, nombre }: Chat) => ({ idChat: String(id), idTipoChat, nombre });

function pushToPhones(
  call: Telling,
  chat: Chat,
  from: number,
  to: number[],
  content: { category: number; body: string; fichero?: object },
) {
  const sender = personById(call.world, from);
  // Neither the sender nor anybody who muted the chat is notified. For a reaction `to` holds just
  // the author, so reacting to one's own message notifies nobody.
  for (const id of to.filter((other) => other !== from && !chat.members.get(other)?.muted)) {
    // Only messages depend on the right to write. In a broadcast chat an ordinary member gets the
    // category `14_no_reply`, while its creator or a supervisor gets 14; reactions keep 43 for
    // everybody.
    const mayReply =
      content.category !== PushCategory.message || rightsIn(chat, personById(call.world, id)).puedeEscribir;
    sendPush(call.world, [id], {
      ...content,
      category: mayReply ? content.category : `${content.category}_no_reply`,
      title: namesOf(sender).nombreCompleto,
      chat: briefOf(chat),
      persona: listedPerson(call, sender),
      data: { idPersona: from },
    });
  }
}

/** Adds a message and tells the members. */
export function postMessage(call: Telling, chat: Chat, fields: Pick<Message, 'idPersona'> & Partial<Message>): Message {
  // The type follows from `control` unless the fields bring their own, as they do for files; they
  // are spread last and win.
  const tipo = fields.control ? MessageType.control : MessageType.text;
  const message: Message = { id: call.world.newId(), at: call.world.clock.now(), tipo, texto: '', ...fields };
  // Must come before `tellMessage`, which looks up the message's position in this list.
  chat.messages.push(message);
  tellMessage(call, chat, message, 'mensaje');
  // Control messages, such as somebody joining or leaving, show up in open clients but never on
  // phones.
  if (!message.control) {
    const content = { category: PushCategory.message, body: plainText(message), fichero: fileOf(call, chat, message) };
    pushToPhones(call, chat, message.idPersona, activeIds(chat), content);
  }
  return message;
}

/**
 * Looks only in the given chat, so the id of a message from another chat ends in a 404 as well.
 */
const messageById = ({ messages }: Chat, id: number) =>
  messages.findLast((message) => message.id === id) ?? refuse('No existe el mensaje', { http: 404 });

/**
 * Turns a description of an upload into the fields of a message. Only the file's owner may attach
 * it. Its audience becomes the chat's circle, which lets the members in, and the message's `texto`
 * becomes the file's name.
 */
function attach({ world, me }: Call, chat: Chat, description: string) {
  const file = fileByServerName(world, text(record(description, 'texto').nombreFicheroServer, 'nombreFicheroServer'));
  demand(file.idPersona === me.idPersona);
  file.audience = chatCircle(chat.id);
  file.place = { idChat: Number(chat.id) };
  return { idFichero: file.idFichero, texto: file.name };
}

/**
 * Nothing is stored: the state is just passed on to the active members, the caller included.
 */
const writing = (estado: string) =>
  method({ idChat: int }, (call, { idChat }) =>
    tellChat(call, myChat(call, idChat), 'cambioEstado', { idPersona: call.me.idPersona, estado }),
  );

export const chatMessages: Feature = {
  methods: {
    chats_getMensajesDeConversacion: method({ idChat: int, version: fixed(2) }, (call, { idChat }) => {
      const chat = myChat(call, idChat);
      return chat.messages.map((message, index) => messageRecord(call, chat, message, index, call.me));
    }),

    // A repeated send is a new message: nothing says that the platform knows better.
    chats_nuevoMensajeDeConversacion: method(
      { idChat: int, texto: text, tipo: optional(int), idMensajeCitado: optional(int) },
      (call, { idChat, texto, tipo = MessageType.text, idMensajeCitado }) => {
        const chat = myChat(call, idChat);
        demand(rightsIn(chat, call.me).puedeEscribir);
        if (!texto.trim()) refuse('El mensaje está vacío');
        // A quote must come from the same chat. The message object itself is kept, not its id, so
        // a later deletion also shows in the quoted one.
        const quoted = idMensajeCitado ? messageById(chat, idMensajeCitado) : undefined;
        const content = FILE_TYPES.includes(tipo) ? attach(call, chat, texto) : { texto };
        return String(postMessage(call, chat, { idPersona: call.me.idPersona, tipo, quoted, ...content }).id);
      },
    ),

    chats_setMensajesDeConversacionLeidos: method({ idChat: int, idEntornoChat: int }, (call, { idChat }) => {
      const chat = myChat(call, idChat);
      const { idPersona } = call.me;
      // Gathered before `read` moves: after the next line the caller has read everything and no
      // unread ids would be left to report.
      const idsMensajesChat = unreadOf(chat, idPersona).map(({ id }) => String(id));
      Object.assign(chat.members.get(idPersona) ?? {}, { read: chat.messages.length });
      tellChat(call, chat, 'mensajesLeidos', { idPersona, idsMensajesChat });
    }),

    chats_deleteMensajeDeConversacion: method(
      { idChat: int, idMensajeChat: int },
      (call, { idChat, idMensajeChat }) => {
        const chat = myChat(call, idChat);
        const message = messageById(chat, idMensajeChat);
        // Only the author may delete a message, and control messages can't be deleted at all.
        demand(message.idPersona === call.me.idPersona && !message.control);
        // The message stays in the list and is only marked. `read` is a count of messages, so
        // removing one would shift what each member has read.
        message.deletedAt = call.world.clock.now();
        message.reactions = undefined;
        tellMessage(call, chat, message, 'mensajeEditado');
      },
    ),

    chats_reaccionar_a_mensaje: method({ idChat: int, idMensajeChat: int, reaccion: text }, (call, params) => {
      const { me } = call;
      const { reaccion } = params;
      const chat = myChat(call, params.idChat);
      const message = messageById(chat, params.idMensajeChat);
      demand(!me.soloLectura && !message.deletedAt);
      if (!REACTIONS.includes(reaccion)) refuse('No existe la reacción');
      // A person has one reaction per message: `set` replaces an earlier one. Without earlier
      // reactions the new map starts out empty.
      message.reactions = new Map(message.reactions).set(me.idPersona, reaccion);
      const textoMensaje = plainText(message);
      tellChat(call, chat, 'reaccion_a_mensaje', {
        idMensajeChat: String(message.id),
        idPersona: me.idPersona,
        persona: listedPerson(call, me),
        reaccion,
        recuentoReacciones: reactionCounts(message),
        idPersonaMensajeChat: message.idPersona,
        textoMensaje,
        chat: briefOf(chat),
      });
      const content = { category: PushCategory.reaction, body: `Ha reaccionado a "${textoMensaje}"` };
      if (reaccion !== 'ninguna') pushToPhones(call, chat, me.idPersona, [message.idPersona], content);
    }),

    chats_cambiarEstadoConversacion_Escribiendo: writing('Escribiendo'),
    chats_cambiarEstadoConversacion_NoEscribiendo: writing('NoEscribiendo'),

    chats_getMensajesPredefinidos: method({ idChat: int }, (call, { idChat }) => {
      const { headerText } = myChat(call, idChat);
      return headerText ? { respuestasPreparadas: { texto: headerText } } : {};
    }),
  },
};
