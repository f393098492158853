import type { Flag } from '@/core/records';

export interface ChatRecord {
  idChat: number;
}

/** A person's presence as the server tells it. */
export interface PresenceRecord {
  activo?: Flag;
  enLinea?: Flag;
  estado?: number;
  ultimaConexion?: number;
}

/** What is known of a person's presence in chats. */
export interface ChatUserPresence {
  active?: Flag;
  /** Online. */
  inline?: Flag;
  status?: number;
  /** The chat in which the person is writing now. */
  writingInChat?: number | null;
  lastConnection?: number;
}
