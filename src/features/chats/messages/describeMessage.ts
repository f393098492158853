/*
 * Works out how a message should look, without rendering anything. `describeMessage` first settles
 * the kind, then compares the message with its neighbours to place day separators, sender names
 * and spacing, and finally switches on the extras for which the host supplies a function.
 * `memberOf` and `deliveryOf` are separate lookups that components call while drawing names,
 * colours and ticks.
 */
import dayjs from 'dayjs';
import { strToColorTable } from '@/components/ui/ColorUtils';
import { sameId } from '@/core/utils/sameId';
import { chatType, messageType } from '../codes';
import type { ChatMember, ChatMessageRecord } from '../records';
import type { MessageHost } from './host';

/**
 * Compared exactly, so `mp3` is audio while `MP3` is drawn as a file.
 */
const AUDIO_EXTENSIONS: unknown[] = ['mp3', 'aac', 'wav'];

export type MessageKind = 'text' | 'file' | 'audio' | 'video' | 'note' | 'timer' | 'quiz' | 'information' | 'hidden';

/**
 * Any one of three signs is enough: a `control` value, the control type, or a text that opens with
 * an HTML comment, such as `<!-- aviso -->`.
 */
const isInformationMessage = ({ control, texto, tipo }: ChatMessageRecord) =>
  !!control || tipo === messageType.control || (!!texto?.startsWith('<!-- ') && texto.includes(' -->'));

/**
 * The order of the tests decides. Events come first, and deletion comes before the type, so a
 * deleted timer is drawn as text and loses its options. A type that nothing matches ends as text.
 */
function getTypeMessage(message: ChatMessageRecord): MessageKind {
  const { tipo, fichero, fechaEliminado } = message;
  if (isInformationMessage(message)) return message.control === '__VIDEOLLAMADA__' ? 'hidden' : 'information';
  if (fechaEliminado) return 'text';
  if (fichero && (tipo === messageType.file || tipo === messageType.audio)) {
    // The extension outranks the type: an `mp3` sent as a plain file is audio, and an audio
    // message with another extension is a file.
    return AUDIO_EXTENSIONS.includes(fichero.extension) ? 'audio' : 'file';
  }
  if (fichero && tipo === messageType.video) return 'video';
  if (tipo === messageType.textNote) return 'note';
  if (tipo === messageType.timer) return 'timer';
  return tipo === messageType.quiz && message.votacion ? 'quiz' : 'text';
}

function isSameDay(message: ChatMessageRecord, other?: ChatMessageRecord) {
  if (!other?.fechaHoraMS) return false;
  // The ready-made date strings win when both messages have them; otherwise the timestamps are
  // compared by calendar day.
  if (message.fecha_str && other.fecha_str) return message.fecha_str === other.fecha_str;
  return dayjs(message.fechaHoraMS).isSame(other.fechaHoraMS, 'day');
}

/** A notice between two messages of one person ends their run. */
const isSameUser = (message: ChatMessageRecord, other?: ChatMessageRecord) =>
  !!other && other.tipo !== messageType.control && sameId(message.persona?.idPersona, other.persona?.idPersona);

/** A member's colour follows their place among the members. */
export function memberOf(members: readonly ChatMember[] | undefined, idPersona: number | undefined) {
  // The place is -1 when the person or the whole list is missing, which yields no person but still
  // a colour. The third member gets the colour of `'2'`, so a change in the list's order changes
  // colours.
  const place = members?.findIndex(({ persona }) => sameId(persona?.idPersona, idPersona)) ?? -1;
  return { person: members?.[place]?.persona, color: strToColorTable(String(place)) };
}

export type Neighbours = { previousMessage?: ChatMessageRecord; nextMessage?: ChatMessageRecord };

/** How a message is drawn among its neighbours. */
export function describeMessage(
  message: ChatMessageRecord,
  { previousMessage, nextMessage }: Neighbours,
  host: MessageHost,
) {
  const kind = getTypeMessage(message);
  const own = sameId(message.persona?.idPersona, host.idPersona);
  // The first message has no predecessor, so it starts a day.
  const startsDay = !isSameDay(message, previousMessage);
  // Support chats name the own messages too, groups name only those of others, and other chats
  // name nobody.
  const namesSenders = host.idTypeChat === chatType.support || (host.idTypeChat === chatType.group && !own);
  return {
    kind,
    own,
    startsDay,
    showUser: namesSenders && (startsDay || !isSameUser(message, previousMessage)),
    spaceBelow: isSameUser(message, nextMessage) ? 1 : 6,
    canShare: kind === 'file' && !message.fakeMessageFile && !!host.goToShare,
    hasOptions: (kind === 'note' || kind === 'timer') && !!host.showOptions,
    canRerun: !!message.enrutador && !!host.onRerun,
  };
}

/** How far an own message has come. */
export function deliveryOf({ leidoPor, persona, leidoPorAlguien, leidoPorTodos }: ChatMessageRecord) {
  // The sender's own flag is tested first: without it the message is pending whatever the other
  // flags say. With it, `leidoPorTodos` counts only once `leidoPorAlguien` is set.
  if (!leidoPor?.[String(persona?.idPersona)]) return 'pending';
  return !leidoPorAlguien ? 'sent' : leidoPorTodos ? 'readByAll' : 'readBySome';
}
