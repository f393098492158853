/** The server writes flags as 0/1 or as true/false: read them by their truth value. */
export type Flag = boolean | number;

/** The organisation ("environment") that a person belongs to. */
export interface PersonEnvironment {
  idEntorno?: number;
  nombre?: string;
  /** The organisation offers the payroll upload. */
  subirNomina?: Flag;
  /** The password rule as a regular expression, and the same rule described for the user. */
  regexp?: string;
  formatopassword?: string;
}

/** Both at 5 means a forced digital disconnection. */
export interface PersonState {
  idEstadoPersona?: number;
  idEstadoPrevio?: number;
}

export interface MoodPhraseRecord {
  /** 0 means no mood. */
  idFraseEstadoAnimo?: number;
  /** 1 good, 2 regular, 3 bad, 4 special. */
  nivel?: number;
  frase?: string;
}

export interface PersonOccupation {
  departamento?: string;
  cargo?: string;
  centroTrabajo?: string;
}

/** One functionality offered to the signed-in person. `id` (its key) and `urlImagen` are added by the client. */
export interface DockEntry {
  id?: string;
  visible?: Flag;
  urlImagen?: string;
}

export interface PersonPermissions {
  puedeModificarDatosPersonales?: Flag;
  puedeCambiarSuEstadoPersonal?: Flag;
  puedeCrearTareas?: Flag;
  puedeCrearAmbitos?: Flag;
  puedeCrearChats?: Flag;
  puedeCrearChatsDifusion?: Flag;
  puedeCrearChatsConPersonasQueNoEstanEnQuelva?: Flag;
  nuevosChatsNecesitanValidacion?: Flag;
  puedeCrearMensajes?: Flag;
  puedeCrearReuniones?: Flag;
  puedeCrearAudioRooms?: Flag;
  tieneVideoChat?: Flag;
  puedeWalkieTalkieChat?: Flag;
  puedeVerWidgets?: Flag;
  puedeCrearEventosEnCalendario?: Flag;
  puedeCronometrar?: Flag;
  puedeUsarPlantillasActividades?: Flag;
  tieneQuirbo?: Flag;
}

/** Any of these may hold the server's placeholder "<NO DEFINIDO>": show them through `bestUserName`. */
export interface PersonNames {
  nombre?: string;
  apellido1?: string;
  apellido2?: string;
  apellidos?: string;
  nombreCompleto?: string;
  alias?: string;
  /** May contain HTML character entities. */
  email?: string;
}

export interface LinkedAccount extends PersonNames {
  idPersona?: number;
  urlImagen?: string;
  /** The organisation's name, unlike a person's `entorno`. */
  entorno?: string;
}

/** A person as the server sends it. Each call sends its own projection, so any field may be missing. */
export interface PersonRecord extends PersonNames {
  /** -1 marks a guest. */
  idPersona?: number;
  /** Holds "__TOKEN__" where the session token goes: load it through `normalizeQuelvaUrlImage`. */
  urlImagen?: string;
  /** "imagen_00.png" is the default picture. */
  nombreImagen?: string;
  entorno?: PersonEnvironment;
  idEntorno?: number;
  interno?: Flag;
  gestor?: Flag;
  /** A basic internal user. */
  nomina?: Flag;
  bloqueada?: Flag;
  /** False for a deregistered person; an absent one counts as active. */
  activo?: Flag;
  soloLectura?: Flag;
  estado?: PersonState;
  estadoAnimo?: MoodPhraseRecord;
  ocupacion?: PersonOccupation;
  extensionTelefonica?: string;
  subirNomina?: Flag;
  preguntarSubirNomina?: Flag;
  aceptaPoliticaPrivacidad?: Flag;
  timeZone?: string;
  /** The projections this record answers to; an entry containing "persona-completa" marks a complete one. */
  __schema?: string[];

  // Only in the signed-in person's own record.
  idsEntornosPersona?: number[];
  ldap?: Flag;
  dock?: Record<string, DockEntry>;
  permisos?: PersonPermissions;
  /** Present when the person may use the phone companion. */
  sipUser?: unknown;
  /** By person id. */
  personasVinculadas?: Record<string, LinkedAccount>;
  /** The person's own net. */
  redMiQuelva?: { idRed?: number };
  /** The organisation's own net. */
  redEntorno?: { idRed?: number };
  desconexionDigital?: {
    idDDHorario?: number;
    nombre?: string;
    horaInicio?: string;
    horaFin?: string;
    pospuesta?: Flag;
    estaEnHorarioLaboral?: Flag;
  };
  datosLogin?: { ultimoAccesoExitoso?: string; numIntentosErroneosAntesDeIntentoExitoso?: number };
}
