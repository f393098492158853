import type { Credentials } from '@/core/LocalStore';
import type { PersonRecord } from '@/core/records';

export type DoubleFactorDeviceRecord = {
  idDobleFactorDevice: number;
  descripcion?: string;
  ultimaConexionStr?: string;
};

/** The person's preferences as the server keeps them: maps within maps, each key owned by one feature. */
export type PreferenceTree = Record<string, unknown>;

export type UserState = {
  token: string | null;
  idPersona: number | null;
  SESSION_ID: NonNullable<Credentials['SESSION_ID']> | null;
  user: PersonRecord | null;
  /** Null while it is not known yet. */
  loggedUser: boolean | null;
  userDefaults: PreferenceTree | null;
  hasDoubleFactor: boolean | null;
  doubleFactorDevices: DoubleFactorDeviceRecord[] | null;
};
