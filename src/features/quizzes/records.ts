/*
 * Describes polls and their results as the server sends them; many fields are optional, so readers
 * need fallbacks.
 */
import type { Id } from '@/core/utils/sameId';

export type VotingResultsRecord = {
  tuVoto?: { idCandidato?: Id };
  /** By candidate. */
  recuento?: Record<string, { total?: number; porcentaje?: number }>;
  totalVotos?: number;
};

type CandidateRecord = { idCandidato: Id; nombre?: string; color?: string };

/** A chat message's `votacion`. */
export type QuizRecord = {
  idVotacion: Id;
  titular?: string;
  /**
   * Read it with `Object.values`, which takes both forms.
   */
  candidatos?: CandidateRecord[] | Record<string, CandidateRecord>;
  resultados?: VotingResultsRecord;
};
