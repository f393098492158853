import { sentenceCase } from '@/core/utils/text/letters';
import type { ConditionCatalogue, ConditionRecord } from '../records';

/** The value of a condition that is asked for at each run. */
export const ASKED = '#****#';

export type Answer = string | Date | null;
export type Answers = Partial<Record<string, Answer>>;

export const keyOf = ({ idComponente, idCondicional }: ConditionRecord) => `${idComponente}:${idCondicional}`;

export const kindOf = ({ idCondicional }: ConditionRecord) => Number(String(idCondicional).slice(0, -2));

/** Nothing for a condition that the catalogue doesn't know. */
export function labelOf(condition: ConditionRecord, catalogue: ConditionCatalogue) {
  const wording = catalogue[kindOf(condition)]?.condicionales?.find(({ id }) => id === Number(condition.idCondicional));
  return wording && sentenceCase(`${condition.nombre ?? ''} ${wording.nombre ?? ''}`);
}

/** A fixed condition keeps its value, also where an asked one shares its component and wording. */
export const withAnswers = (groups: ConditionRecord[][], answers: Answers) =>
  groups.map((group) =>
    group.map((condition) => {
      const answer = answers[keyOf(condition)];
      if (condition.valor !== ASKED || answer === undefined) return condition;
      return { ...condition, valor: answer instanceof Date ? answer.toISOString() : answer };
    }),
  );
