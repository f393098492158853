import type { Flag, PersonRecord } from '@/core/records';

/** What a work area holds. The app only shows those of tasks. */
export interface WorkAreaKindRecord {
  idEntidad?: number;
}

export interface WorkAreaColumnRecord {
  idColumna: number;
  nombre?: string;
  /** A smaller one stands earlier. It may have a fraction. */
  orden?: number;
}

export type WorkAreaMember = PersonRecord & { supervisor?: Flag };

export interface WorkAreaRecord {
  idAreaTrabajo: number;
  nombre?: string;
  color?: string;
  favorita?: Flag;
  /** For this person only. */
  oculta?: Flag;
  /** For all its members. */
  archivada?: Flag;
  entidad?: WorkAreaKindRecord;
  /** The owner, who is not among `personasAsociadas`. */
  persona?: PersonRecord;
  personasAsociadas?: WorkAreaMember[];
  columnas?: WorkAreaColumnRecord[];
  /** Which of `columnas` the board shows. */
  idsColumnas?: Record<string, Flag>;
  permisos?: {
    puedeEditar?: Flag;
    puedeEliminar?: Flag;
    puedeAbandonar?: Flag;
    puedeInsertarEntidades?: Flag;
    puedeArchivar?: Flag;
  };
}

/** A card: a task's place in a list. */
export type WorkAreaItemRecord = { idTarea: string; orden?: number };
