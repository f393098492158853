import type { Flag, PersonRecord } from '@/core/records';
import type { FileRecord } from '@/features/files/records';
import type { QuizRecord } from '@/features/quizzes/records';

/** Which chat, and which of its messages. */
export type InChat = { idChat: string };
export type OneMessage = InChat & { idMensajeChat: string };

/** A person's presence as the server tells it. */
export interface PresenceRecord {
  /** A value of `userStatus`. */
  estado?: number;
  ultimaConexion?: number;
}

export interface ChatMember extends PresenceRecord {
  persona?: PersonRecord;
  /** False for somebody who left or was expelled. */
  activo?: Flag;
  supervisor?: Flag;
}

/** What the signed-in person may do in a chat. */
export interface ChatPermissions {
  puedeEscribir?: Flag;
  puedeVideoLlamada?: Flag;
  puedeWalkieTalkie?: Flag;
  puedeCrearVotaciones?: Flag;
  puedeVerIntegrantes?: Flag;
  puedeEditarIntegrantes?: Flag;
  puedeVerFicheros?: Flag;
  puedeAbandonar?: Flag;
  puedeEliminar?: Flag;
}

export interface ChatRecord {
  idChat: string;
  /** A value of `chatType`. */
  idTipoChat?: number;
  /** A private chat goes by its other member instead: ask `getChatTitle`. */
  nombre?: string;
  integrantes?: ChatMember[];
  /** The other member of a private chat; set by the client. */
  integranteChatPrivadoMovil?: PersonRecord;
  personaCreador?: PersonRecord;
  entorno?: { idEntorno?: number };
  permisos?: ChatPermissions;
  estaSilenciada?: Flag;
  destacada?: Flag;
  numMensajesNoLeidos?: number;
  ultimaModificacionMS?: number;
  /** The base address of its video calls. */
  urlVC?: string;
  audioRooms?: { walkietalkie?: string };
  idReunion?: string | number;
  servicioSoporte?: { respuestasPreparadas?: { id: string | number; texto: string }[] };
}

/** The file of a message. One that is still being sent has no id. */
export interface ChatFile extends Partial<FileRecord> {
  nombreServer?: string;
  /** Where it lies on the device that sent it. */
  localUri?: string;
}

export interface QuotedMessage {
  idMensajeChat: string;
  idPersona?: number;
  mensaje?: string;
  tipo?: number;
  fichero?: ChatFile;
}

export interface ChatMessageRecord {
  idMensajeChat: string;
  /** The id under which this device showed it before the server numbered it. */
  localId?: string;
  /** The server has numbered it, but its own copy has not come yet. */
  standsIn?: boolean;
  idChat?: string;
  /** A value of `messageType`. */
  tipo?: number;
  /** HTML for a text; JSON for a note or a timer. */
  texto?: string;
  textoPlano?: string;
  persona?: PersonRecord;
  personaNueva?: PersonRecord;
  fechaHoraMS?: number;
  fecha_str?: string;
  hora_str?: string;
  /** The signed-in person has read it. */
  leido?: Flag;
  /** By person id. The sender's own flag is false until the server has the message. */
  leidoPor?: Record<string, Flag>;
  leidoPorAlguien?: Flag;
  leidoPorTodos?: Flag;
  /** By person id. */
  reacciones?: Record<string, { reaccion: string }>;
  /** By reaction. */
  recuentoReacciones?: Record<string, number>;
  mensajeCitado?: QuotedMessage;
  fichero?: ChatFile;
  /** Its file is known only as this device uploaded it. */
  fakeMessageFile?: boolean;
  /** What happened, on a message that tells an event. */
  control?: string;
  controlData?: {
    nombre?: string;
    idPersona?: number;
    atendido?: Flag;
    iniciadoPorMi?: Flag;
    duracion?: number;
    idVotacion?: string | number;
    titular?: string;
  };
  fechaEliminado?: string;
  votacion?: QuizRecord;
  permisos?: { puedeCitarEnRespuesta?: Flag; puedeReaccionar?: Flag; puedeEliminar?: Flag };
  /** In a support chat. */
  soporte?: { invitado?: Flag };
  /** On a reply of the assistant: what it did, to do it again. */
  enrutador?: object;
}

/** The parameters of a send. A text goes without `tipo`. */
export interface NewMessage {
  idChat: string;
  idEntornoChat?: number;
  texto: string;
  tipo?: number;
  idMensajeCitado?: string;
  idPersona?: number;
}

/** A message from the press of "send" until the server has it. */
export interface OutboxEntry {
  /** As the conversation shows it meanwhile. */
  message: ChatMessageRecord;
  params: NewMessage;
  transactionID: string;
  order: number;
  /** It has left, and no answer told what became of it: the server may have it without our knowing. */
  attempted?: boolean;
  /** When it first left, by the server's clock: its copy can't be older. */
  triedAt?: number;
  /** Until then, by that clock, the server may still be at work on it, so that missing it in the chat proves nothing. */
  awaitedUntil?: number;
  /** The chat's newest known message when it first left: its copy can only come after that one. */
  after?: string;
  failure?: 'unanswered' | 'refused';
  /** The person wants it gone: its copy on the server, if one shows up, is deleted. */
  discarded?: boolean;
  /** The id of that copy. */
  arrivedAs?: string;
}

export type RecordedNote = { type: 'audio' | 'video'; uri: string };

/** A voice or video note from its recording until its message is in the outbox. One that is waiting needs a press. */
export type UnsentNote = RecordedNote & { stage: 'preview' | 'uploading' | 'waiting' };

/** An invitation to somebody who is not on the platform, as its sender sees it. */
export interface SentInvitationRecord {
  idChatInvitacion: string | number;
  email?: string;
  fechaStr?: string;
  /** The invitation's text with its link. */
  textoEnlaceSMS?: string;
  aceptada?: Flag;
}

/** What is known of a person's presence in chats. */
export interface ChatUserPresence {
  status?: number;
  /** The chat in which the person is writing now. */
  writingInChat?: string | null;
  lastConnection?: number;
}
