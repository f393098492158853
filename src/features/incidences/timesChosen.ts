import { read, write } from '@/core/storage/database';
import type { Id } from '@/core/utils/sameId';

const KEYS = {
  scope: 'incidenceScopeUsed',
  section: 'incidenceSectionUsed',
  classification: 'incidenceClasificationUsed',
};

type Choice = keyof typeof KEYS;

/** How often each was chosen for a ticket on this phone. A section and a classification stand after their scope's id. */
export const timesChosen = (what: Choice) => read<Record<string, number>>(KEYS[what]) ?? {};

export function countChoice(what: Choice, chosen: Id) {
  const before = timesChosen(what);
  write(KEYS[what], { ...before, [chosen]: (before[chosen] ?? 0) + 1 });
}
