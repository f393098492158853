import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';

/** One hit. Its `id` is unique only within its kind. */
export type SearchResultRecord = {
  id: Id;
  idEntidad?: number;
  /** Both may carry character entities. */
  tituloPlain?: string;
  descripcionPlain?: string;
  fecha?: string;
  /** The ids are -1 when the hit lies in no net or group. */
  red?: {
    idRed: number;
    nombre?: string;
    entorno?: { nombre?: string };
    tipoRed?: { idTipoRed?: number };
    urlImagen?: string;
  };
  grupo?: { idGrupo?: number; nombre?: string };
  /** The person found, or the author. */
  persona?: PersonRecord;
  fichero?: FileRecord & { idMensaje?: Id; asunto?: string; persona?: PersonRecord };
  identidadActividad?: { idIdentidad?: number; nombre?: string; imagen?: string };
  entorno?: { nombre?: string };
};

/** An id that is left out stands for all. */
export type SearchQuery = { texto: string; idRed?: Id; idGrupo?: Id; idEntidad?: number };

export const hitKey = ({ idEntidad, id }: SearchResultRecord) => `${idEntidad}:${id}`;
