import { t } from '@/i18n';
import holiday from '@/images/status/de-vacaciones.png';
import travelling from '@/images/status/de-viaje.png';
import disconnected from '@/images/status/desconexion-digital.png';
import available from '@/images/status/disponible.png';
import ill from '@/images/status/enfermo.png';
import busy from '@/images/status/ocupado.png';
import remote from '@/images/status/teletrabajo.png';
import type { MoodPhraseRecord, PersonRecord } from '../../records';

export interface PersonalStatusRecord {
  idEstadoPersona: number;
  img: typeof available;
  text: string;
  /** Avatars show the picture as a badge. */
  show: boolean;
  canSelect: boolean;
  order: number;
  forcedDisconnection?: boolean;
}

type Person = Pick<PersonRecord, 'estado' | 'estadoAnimo'> | null | undefined;

const INDISPOSED = 1;
const DIGITAL_DISCONNECTION = 5;

export const personalStatus: readonly PersonalStatusRecord[] = (
  [
    [0, 'MSG_disponible__ESTADO_PERSONAL', available, 1],
    [1, 'MSG_indisposicion__ESTADO_PERSONAL', ill, 5],
    [2, 'MSG_de_vacaciones__ESTADO_PERSONAL', holiday, 6],
    [3, 'MSG_no_disponible__ESTADO_PERSONAL', busy, 2],
    [4, 'MSG_de_viaje__ESTADO_PERSONAL', travelling, 5],
    [6, 'MSG_teletrabajo__ESTADO_PERSONAL', remote, 3],
    [5, 'MSG_desconexion_digital__ESTADO_PERSONAL', disconnected, 7],
    [7, 'MSG_de_vacaciones__ESTADO_PERSONAL', holiday, 6],
  ] as const
).map(([id, key, img, order]) => ({
  idEstadoPersona: id,
  img,
  text: t(key),
  show: id !== 0,
  // Of the two holiday states a person can only choose 7.
  canSelect: id !== 2,
  order,
}));

/** The states that a person can choose, in the order of their screen. */
export function getPersonalStatus(): PersonalStatusRecord[] {
  return personalStatus.filter(({ canSelect }) => canSelect).sort((a, b) => a.order - b.order);
}

export function getUserPersonalStatus(person: Person): PersonalStatusRecord | undefined {
  const current = person?.estado?.idEstadoPersona ?? 0;
  const status = personalStatus.find(({ idEstadoPersona }) => idEstadoPersona === Number(current));
  const forced = current === DIGITAL_DISCONNECTION && person?.estado?.idEstadoPrevio === current;
  return status && forced ? { ...status, forcedDisconnection: true } : status;
}

export function isPersonalStatusDigitalDisconnect(idEstadoPersona: number | undefined): boolean {
  return idEstadoPersona === DIGITAL_DISCONNECTION;
}

/** Whether the person's presence (online, idle) may be told to others. */
export function canEmitChangeState(person: Person): boolean {
  const current = person?.estado?.idEstadoPersona;
  return current !== INDISPOSED && current !== DIGITAL_DISCONNECTION;
}

export function getUserMood(person: Person): MoodPhraseRecord | undefined {
  const mood = person?.estadoAnimo;
  return mood && mood.idFraseEstadoAnimo !== 0 ? mood : undefined;
}
