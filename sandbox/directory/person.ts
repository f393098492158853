import { createHash } from 'node:crypto';
import { DEMO_PASSWORD } from './accounts';

import { NO_MOOD } from './moods';

/** What the platform writes in a name field without a value. */
export const NO_NAME = '<NO DEFINIDO>';
export const DEFAULT_PICTURE = 'imagen_00.png';

export const hashPassword = (password: string) => createHash('sha256').update(password).digest('hex');

const defaults = () => ({
  nombre: NO_NAME,
  apellido1: NO_NAME,
  apellido2: NO_NAME,
  alias: NO_NAME,
  nombreImagen: DEFAULT_PICTURE,
  interno: true,
  gestor: false,
  nomina: false,
  bloqueada: false,
  activo: true,
  soloLectura: false,
  estado: { idEstadoPersona: 0, idEstadoPrevio: 0 },
  estadoAnimo: NO_MOOD,
  ocupacion: { departamento: '', cargo: '', centroTrabajo: '' },
  extensionTelefonica: '',
  subirNomina: false,
  preguntarSubirNomina: false,
  aceptaPoliticaPrivacidad: true,
  timeZone: 'Europe/Madrid',
  sipUser: null as string | null,
  desconexionDigital: { pospuesta: false, estaEnHorarioLaboral: true } as {
    idDDHorario?: number;
    nombre?: string;
    horaInicio?: string;
    horaFin?: string;
    pospuesta: boolean;
    estaEnHorarioLaboral: boolean;
  },
  datosLogin: undefined as
    | { ultimoAccesoExitoso: string; numIntentosErroneosAntesDeIntentoExitoso: number }
    | undefined,
  /** Exceptions to the rights and the dock that the kind of person has. */
  permisos: {} as Record<string, boolean>,
  dock: {} as Record<string, boolean>,
  /** Null until the account is activated. */
  passwordHash: hashPassword(DEMO_PASSWORD) as string | null,
  linkedTo: new Set<number>(),
});

type Identity = { idPersona: number; idEntorno: number; email: string };

/** A person as the platform keeps them. What a caller gets is made from it in `personRecord.ts`. */
export type Person = Identity & ReturnType<typeof defaults>;

export const newPerson = (fields: Identity & Partial<Person>): Person => ({ ...defaults(), ...fields });

export const hasPassword = (person: Person, password: string) => person.passwordHash === hashPassword(password);
