import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { ObjectTag } from '@/features/tags/records';

/** A private message, or one of its answers. */
export interface InternalMessageRecord {
  idMensaje: Id;
  /** HTML-escaped. */
  asunto?: string;
  personaDe?: PersonRecord;
  personasPara?: PersonRecord[];
  fecha_str?: string;
  antiguedad?: string;
  /** The HTML as it was written. */
  texto?: string;
  /** The HTML prepared for the phone, which the card shows. */
  textoApps?: string;
  ficheros?: FileRecord[];
  /** Oldest first. */
  respuestas?: InternalMessageRecord[];
  /** Set while it is unread. */
  idNotificacion?: string | null;
  tagsObj?: ObjectTag[];
  /** Set by the client, since the mark that it was read with also makes it unread again. */
  isReaded?: boolean;
}
