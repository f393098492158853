import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';

/** Somebody who can be called about an activity. */
export interface PhoneContactRecord
  extends Pick<PersonRecord, 'idPersona' | 'nombre' | 'apellidos' | 'urlImagen' | 'estado' | 'estadoAnimo'> {
  /** The number. */
  contacto?: string;
  /** Dialled before the number, except from within the organisation that it names. */
  prefijo?: Id;
}

/** What calls are about: an activity, or one of its comments. */
export type CallSubject = { idActividad: Id; idComentario?: Id };
