import { typeEntities } from '@/components/ui/EntitiesUtils';
import type { Id } from '@/core/utils/sameId';
import type { AttachedFile } from '@/features/files/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';

export type WritingStats = { tiempoEscribiendo: number; numKeys: number };

interface DraftDocument {
  idEntidad: number;
  texto?: string;
  /** Each with who may see it, where that is not everybody. */
  adjuntos?: AttachedFile[];
  timestamp: number;
  stats?: WritingStats;
  /** It goes with this very content, which may have been published with it. */
  tokenPublicar?: { token?: string };

  // Activities and comments
  /** 0 for a new activity. */
  idActividad?: number;
  idRed?: number;
  idGrupo?: number;
  nombreRed?: string;
  nombreGrupo?: string;
  idIdentidad?: number;
  titulo?: string;
  /** The other person of a private thread. */
  idPersonaHiloPrivado?: number;
  /** Of the form that a new activity gets. */
  idFormularioPlantilla?: Id;

  // Messages
  /** The message that is answered; 0 for a new one. */
  idMensaje?: Id;
  asunto?: string | null;
  destinatarios?: { idPersona?: number }[];
}

export interface DraftRecord extends DraftDocument {
  publicId: string;
  /** The server's id; a local copy has it once it has been saved there. */
  idBorrador?: Id;
}

/** What a composer holds. A `DraftRecord` may be passed back as it is. */
export type DraftValues = Omit<DraftDocument, 'timestamp'> & {
  publicId?: string;
  red?: Pick<NetRecord, 'idRed' | 'nombre'>;
  grupo?: Pick<GroupRecord, 'idGrupo' | 'nombre'>;
};

export const isActivityDraft = ({ idEntidad }: { idEntidad: number }) =>
  idEntidad === typeEntities.actividad || idEntidad === typeEntities.comentario;

/** Never after what is answered: a second answer would take the place of the first. */
export function getIdDraft(values: DraftValues, begunAt = Date.now()): string {
  const { publicId, red, grupo, idRed, idGrupo } = values;
  if (publicId) return publicId;
  if (isActivityDraft(values)) {
    return `draft_nuevaActividad_${red?.idRed ?? idRed}_${grupo?.idGrupo ?? idGrupo}_B${begunAt}`;
  }
  return values.idEntidad === typeEntities.mensaje ? `draft_nuevoMensaje_B${begunAt}` : 'draft_';
}

export type BuiltDraft = { publicId: string; doc: DraftDocument };

export function generateDraftDataToSave(values: DraftValues): BuiltDraft {
  const { idEntidad, texto, adjuntos, red, grupo, stats, tokenPublicar } = values;
  const activity = isActivityDraft(values) && {
    idActividad: values.idActividad ?? 0,
    idRed: red?.idRed ?? values.idRed,
    idGrupo: grupo?.idGrupo ?? values.idGrupo,
    nombreRed: red?.nombre ?? values.nombreRed,
    nombreGrupo: grupo?.nombre ?? values.nombreGrupo,
    idIdentidad: values.idIdentidad,
    titulo: values.titulo ?? '',
    idPersonaHiloPrivado: values.idPersonaHiloPrivado,
    idFormularioPlantilla: values.idFormularioPlantilla,
  };
  const message = idEntidad === typeEntities.mensaje && {
    idMensaje: values.idMensaje ?? 0,
    asunto: values.asunto || null,
    destinatarios: values.destinatarios,
  };
  return {
    publicId: getIdDraft(values),
    doc: { idEntidad, texto, adjuntos, timestamp: Date.now(), ...activity, ...message, stats, tokenPublicar },
  };
}

/**
 * The server's drafts and the phone's copies as one list, newest first, and the copies that the server has caught up
 * with. A copy that is newer than the server's draft takes its place.
 */
export function mergeDrafts(listed: readonly DraftRecord[], copies: readonly DraftRecord[]) {
  const isSaved = (copy: DraftRecord) =>
    listed.some(({ publicId, timestamp }) => publicId === copy.publicId && timestamp >= copy.timestamp);
  const unsaved = copies.filter((copy) => !isSaved(copy));
  const merged: (DraftRecord & { noSync?: true })[] = [
    ...listed.filter(({ publicId }) => !unsaved.some((copy) => copy.publicId === publicId)),
    ...unsaved.map((copy) => ({ ...copy, noSync: true as const })),
  ];
  return { drafts: merged.sort((a, b) => a.timestamp - b.timestamp).reverse(), outdated: copies.filter(isSaved) };
}
