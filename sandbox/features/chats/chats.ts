/*
 * Opens, validates, changes and closes chats for the calling person. Handlers that change a chat
 * check the caller before they touch its members or the chat list, and tell the clients through
 * `tellChat` or `postMessage`. Both address whoever is active at that moment, so calling them
 * before or after `enter` and `exit` decides who hears of the change. A chat that needs validation
 * stays hidden until `decide` settles the request that its managers were sent.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { fixed, flag, int, ints, optional, text } from '../../core/params';
import { pusher } from '../../core/push';
import { demand, refuse } from '../../core/refusal';
import { acquaintancesOf, membersOf, organisationCircle } from '../../directory/memberships';
import { permissionsOf } from '../../directory/permissions';
import { personById } from '../../directory/persons';
import { markRead, notify } from '../notifications/ledger';
import { seedChats } from './demoChats';
import { postMessage, tellChat } from './messages';
import {
  activeIds,
  allChats,
  type Chat,
  ChatType,
  chatById,
  chatsOf,
  createChat,
  enter,
  environmentOf,
  exit,
  isIn,
  myChat,
  privateChatOf,
  rightsIn,
} from './model';
import { chatRecord } from './records';

const CHAT_REQUEST = 51;

const managersOf = ({ world }: Call, idEntorno: number) =>
  membersOf(world, organisationCircle(idEntorno)).filter((id) => personById(world, id).gestor);

/**
 * Gives the chat only to a caller who is in it and may change its members; `myChat` refuses an
 * unknown chat or an outsider before the rights are looked at.
 */
function editable(call: Call, idChat: number) {
  const chat = myChat(call, idChat);
  demand(rightsIn(chat, call.me).puedeEditarIntegrantes);
  return chat;
}

/**
 * The order matters: the person leaving is still active for the first push and so hears of it,
 * while the control message, posted after `exit`, reaches only those who remain.
 */
function depart(call: Call, chat: Chat, idPersona: number, control: 'abandono' | 'expulsion') {
  tellChat(call, chat, 'personaAbandonaConversacion', { idPersona });
  exit(call.world, chat, idPersona);
  postMessage(call, chat, { idPersona: call.me.idPersona, control, controlData: { idPersona } });
}

/**
 * Muting belongs to the caller's own member record, so only the caller is told, not the other
 * members.
 */
const mute = (silenciar: boolean) =>
  method({ idChat: int }, (call, { idChat }) => {
    const { idPersona } = call.me;
    Object.assign(myChat(call, idChat).members.get(idPersona) ?? {}, { muted: silenciar });
    const chat = { idChat: String(idChat), idPersona, silenciar };
    call.push.toPerson(idPersona, { tipo: 'chat', subtipo: 'silenciar', chat });
  });

const decide = (accepted: boolean) =>
  method({ idChat: int }, (call, { idChat }) => {
    const { world, me } = call;
    // `myChat` can't be used here: while a chat awaits validation `isIn` is false for everybody,
    // its creator included.
    const chat = chatById(world, idChat);
    demand(me.gestor && me.idEntorno === environmentOf(world, chat));
    // A second answer to an accepted request ends here; after a rejection the chat is gone and
    // `chatById` has already refused with 404.
    if (!chat.awaitsValidation) refuse('La solicitud ya ha sido atendida');
    // One manager's answer settles the request for all of them, so the entry is marked as read in
    // every manager's ledger.
    for (const id of managersOf(call, me.idEntorno)) {
      markRead(
        world,
        id,
        (entry) => entry.idTipoNotificaciones === CHAT_REQUEST && entry.id === String(idChat),
        accepted ? 'ACEPTADA' : 'RECHAZADA',
      );
    }
    if (!accepted) return void allChats(world).delete(idChat);
    // The flag must fall before the loop, because `enter` joins a person to the chat's circle only
    // when the chat no longer waits. The members were already active, but without the circle.
    chat.awaitsValidation = false;
    for (const id of activeIds(chat)) enter(world, chat, id);
    tellChat(call, chat, 'getConversacionesChat');
  });

export const chats: Feature = {
  seed: seedChats,
  onAnnounced: (world, { session }) =>
    pusher(world).toSession(session, { tipo: 'chat', subtipo: 'getConversacionesChat' }),
  methods: {
    chats_getConversacionesDePersona: method(
      { contarMensajesSilenciadas: fixed(1), idChat: optional(int) },
      (call, { idChat }) =>
        chatsOf(call.world, call.me.idPersona)
          .filter(({ id }) => id === (idChat ?? id))
          .map((chat) => chatRecord(call, chat, call.me)),
    ),

    chats_addConversacion: method(
      { idsIntegrantes: ints, nombre: text, idTipoChat: int, motivacion: optional(text) },
      (call, { idsIntegrantes, nombre, idTipoChat, motivacion }) => {
        const { world, me } = call;
        const rights = permissionsOf(me);
        const known = acquaintancesOf(world, me.idPersona);
        // The caller may be among the ids or not; either way they are taken out here and put first
        // again below, since the first member becomes the creator.
        const others = idsIntegrantes.filter((id) => id !== me.idPersona);
        demand(idTipoChat === ChatType.broadcast ? rights.puedeCrearChatsDifusion : rights.puedeCrearChats);
        demand(others.every((id) => known.has(id)));
        const [other] = others;
        if (!other) refuse('La conversación necesita algún integrante más');
        // Asking again for a private chat with the same person returns the id of the one they
        // share. A chat that still awaits validation doesn't count, because `privateChatOf` relies
        // on `isIn`.
        const existing = idTipoChat === ChatType.private && privateChatOf(world, me.idPersona, other);
        if (existing) return String(existing.id);

        const awaitsValidation = rights.nuevosChatsNecesitanValidacion;
        if (awaitsValidation && !motivacion) refuse('Debe indicar el motivo');
        const chat = createChat(world, [me.idPersona, ...others], { idTipoChat, nombre, awaitsValidation });
        // The chat's id travels as a string; `decide` compares it with `String(idChat)` to find
        // this request again.
        const request = { idTipoNotificaciones: CHAT_REQUEST, id: String(chat.id), idPersonaEmite: me.idPersona };
        // While validation is pending only the managers hear of the chat; the members are told
        // once it has been accepted.
        if (awaitsValidation) notify(world, managersOf(call, me.idEntorno), { ...request, texto: motivacion });
        else tellChat(call, chat, 'getConversacionesChat');
        return String(chat.id);
      },
    ),
    chats_aceptarNuevoChat: decide(true),
    chats_rechazarNuevoChat: decide(false),

    chats_silenciarConversacion: mute(true),
    chats_escucharConversacion: mute(false),
    chats_destacarConversacion: method({ idChat: int, quitar: flag }, (call, { idChat, quitar }) => {
      const chat = myChat(call, idChat);
      Object.assign(chat.members.get(call.me.idPersona) ?? {}, { highlighted: !quitar });
      // Highlighting is personal, so the push goes to the caller alone instead of the default, all
      // active members.
      tellChat(call, chat, 'destacar', { destacada: !quitar }, [call.me.idPersona]);
    }),

    chats_personaAbandonaConversacion: method({ idChat: int, idEntornoChat: int }, (call, { idChat }) => {
      const chat = myChat(call, idChat);
      demand(rightsIn(chat, call.me).puedeAbandonar);
      depart(call, chat, call.me.idPersona, 'abandono');
    }),
    chats_deleteConversacion: method({ idChat: int }, (call, { idChat }) => {
      const chat = myChat(call, idChat);
      demand(rightsIn(chat, call.me).puedeEliminar);
      // Members are told while they still count as active; after the loop `activeIds` would be
      // empty and nobody would hear of it. The loop takes each of them out of the chat's circle
      // before the chat itself goes.
      tellChat(call, chat, 'eliminarConversacion');
      for (const id of activeIds(chat)) exit(call.world, chat, id);
      allChats(call.world).delete(idChat);
    }),

    chats_personaEntraEnConversacion: method(
      { idChat: int, idEntornoChat: int, idPersonaNueva: int },
      (call, { idChat, idPersonaNueva: idPersona }) => {
        const chat = editable(call, idChat);
        demand(acquaintancesOf(call.world, call.me.idPersona).has(idPersona));
        if (isIn(chat, idPersona)) refuse('La persona ya pertenece a la conversación');
        // Entering comes before both messages so that the newcomer receives them too. Someone who
        // had left gets a new member record, without the old muting or supervisor mark.
        enter(call.world, chat, idPersona);
        tellChat(call, chat, 'personaEntraEnConversacion');
        postMessage(call, chat, { idPersona: call.me.idPersona, control: 'inclusion', controlData: { idPersona } });
      },
    ),
    chats_expulsarPersonaDeConversacion: method({ idChat: int, idPersonaEliminada: int }, (call, params) => {
      const chat = editable(call, params.idChat);
      // The creator can't be expelled, not even by a supervisor, who otherwise has the same right
      // to edit members.
      demand(isIn(chat, params.idPersonaEliminada) && params.idPersonaEliminada !== chat.idCreator);
      depart(call, chat, params.idPersonaEliminada, 'expulsion');
    }),
    chats_setPersonaSupervisorConversacion: method(
      { idChat: int, idPersonaDestino: int, quitar: flag },
      (call, { idChat, idPersonaDestino, quitar }) => {
        const chat = editable(call, idChat);
        demand(isIn(chat, idPersonaDestino));
        Object.assign(chat.members.get(idPersonaDestino) ?? {}, { supervisor: !quitar });
        tellChat(call, chat, 'setPersonaSupervisorConversacion');
      },
    ),
  },
};
