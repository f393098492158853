import type { Id } from '@/core/utils/sameId';

export interface NetRecord {
  idRed: Id;
  nombre?: string;
  tipoRed?: { idTipoRed: number; nombre?: string };
}

export interface GroupRecord {
  idGrupo: Id;
  nombre?: string;
  permisos?: { puedePublicar?: boolean };
  /** "solo" when the group accepts nothing but forms. */
  usoFormularios?: string;
  /** -1 when the group has no form of its own. */
  idFormularioPlantilla?: Id | null;
  idsFormulariosPlantillas?: (Id | null)[];
}
