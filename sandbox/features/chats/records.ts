import { formatTime } from '../../core/clock';
import type { OpenCall } from '../../core/feature';
import type { Person } from '../../directory/person';
import { listedPerson, personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { shortFileRecord } from '../files/fileRecords';
import { fileById } from '../files/storedFiles';
import { walkieTalkies } from '../meetings';
import { presenceOf } from '../presence';
import { type Chat, ChatType, environmentOf, type Message, MessageType, rightsIn } from './model';

type Asking = Pick<OpenCall, 'world' | 'origin'>;

const DELETED = 'Este mensaje ha sido eliminado';

export const unreadOf = ({ members, messages }: Chat, idPersona: number) =>
  messages.slice(members.get(idPersona)?.read).filter((message) => message.idPersona !== idPersona);

export function chatRecord(call: Asking, chat: Chat, reader: Person) {
  const { world } = call;
  const mine = chat.members.get(reader.idPersona);
  return {
    idChat: String(chat.id),
    idTipoChat: chat.idTipoChat,
    nombre: chat.nombre,
    integrantes: [...chat.members].map(([id, { activo, supervisor }]) => ({
      ...presenceOf(world, id),
      persona: listedPerson(call, personById(world, id)),
      activo,
      supervisor: !!supervisor,
    })),
    personaCreador: personRecord(call, personById(world, chat.idCreator)),
    entorno: { idEntorno: environmentOf(world, chat) },
    permisos: rightsIn(chat, reader),
    estaSilenciada: !!mine?.muted,
    destacada: !!mine?.highlighted,
    numMensajesNoLeidos: unreadOf(chat, reader.idPersona).length,
    // The saved messages always count as just changed, which puts them at the top of the list.
    ultimaModificacionMS:
      chat.idTipoChat === ChatType.saved ? world.clock.now() : (chat.messages.at(-1)?.at ?? chat.createdAt),
    idReunion: chat.idReunion,
    audioRooms: walkieTalkies(world).has(chat.id) ? { walkietalkie: String(chat.id) } : {},
  };
}

export const plainText = ({ deletedAt, texto }: Message) => (deletedAt ? DELETED : texto.replace(/<\/?a\b[^>]*>/g, ''));

export function reactionCounts({ reactions }: Message) {
  const counts: Record<string, number> = {};
  for (const reaction of reactions?.values() ?? []) counts[reaction] = (counts[reaction] ?? 0) + 1;
  return counts;
}

export function fileOf(call: Asking, chat: Chat, { idFichero, deletedAt, unscanned }: Message) {
  if (!idFichero || deletedAt) return undefined;
  const file = fileById(call.world, idFichero);
  return {
    ...shortFileRecord(file),
    ...(unscanned && { clamav: null }),
    nombreServer: file.serverFileName,
    idChat: String(chat.id),
  };
}

const QUARTER_MS = 900_000;
const wallClocks = new Map<string, string>();

/** Formatting a time is slow, and a chat may have thousands; zones differ by whole quarters of an hour. */
function dayAndHour(at: number, timeZone: string) {
  const rest = at % QUARTER_MS;
  const key = `${at - rest} ${timeZone}`;
  const start = wallClocks.get(key) ?? formatTime(at - rest, timeZone);
  wallClocks.set(key, start);
  const minute = Number(start.slice(14, 16)) + Math.floor(rest / 60_000);
  return { fecha_str: start.slice(0, 10), hora_str: `${start.slice(11, 14)}${String(minute).padStart(2, '0')}` };
}

/** `index` is the message's place in the chat. */
export function messageRecord(call: Asking, chat: Chat, message: Message, index: number, reader: Person) {
  const { id, idPersona, tipo, texto, at, quoted, control, controlData, reactions, deletedAt } = message;
  const readers = [...chat.members].filter(([, { activo }]) => activo);
  const leidoPor = Object.fromEntries(readers.map(([who, { read }]) => [who, who === idPersona || read > index]));
  const others = readers.flatMap(([who]) => (who === idPersona ? [] : [leidoPor[who]]));
  const isContent = !deletedAt && tipo !== MessageType.control;
  const writes = rightsIn(chat, reader).puedeEscribir;
  return {
    idMensajeChat: String(id),
    idChat: String(chat.id),
    idTipoChat: chat.idTipoChat,
    tipo: deletedAt && tipo !== MessageType.timer ? MessageType.text : tipo,
    texto: deletedAt ? DELETED : texto,
    textoPlano: plainText(message),
    persona: listedPerson(call, personById(call.world, idPersona)),
    fechaHoraMS: at,
    fechaHora: new Date(at).toISOString(),
    ...dayAndHour(at, reader.timeZone),
    leido: leidoPor[reader.idPersona] ?? true,
    leidoPor,
    leidoPorAlguien: others.some(Boolean),
    leidoPorTodos: others.every(Boolean),
    reacciones: Object.fromEntries([...(reactions ?? [])].map(([who, reaccion]) => [who, { reaccion }])),
    recuentoReacciones: reactionCounts(message),
    mensajeCitado:
      isContent && quoted
        ? {
            idMensajeChat: String(quoted.id),
            idPersona: quoted.idPersona,
            mensaje: quoted.deletedAt ? DELETED : quoted.texto,
            tipo: quoted.deletedAt ? MessageType.text : quoted.tipo,
            fichero: fileOf(call, chat, quoted),
          }
        : undefined,
    fichero: fileOf(call, chat, message),
    control,
    controlData: control?.startsWith('videoLlamada')
      ? { ...controlData, iniciadoPorMi: idPersona === reader.idPersona }
      : controlData,
    fechaEliminado: deletedAt && new Date(deletedAt).toISOString(),
    permisos: {
      puedeCitarEnRespuesta: isContent && writes,
      puedeReaccionar: isContent && !reader.soloLectura,
      puedeEliminar: isContent && idPersona === reader.idPersona,
    },
    ...message.more?.(call, reader.idPersona),
  };
}
