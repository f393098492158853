import type { LinkedAccount, PersonRecord } from '@/core/records';

export type LinkedAccountEntry = LinkedAccount & { idPersona: number };

/** In ascending order of id, which is how an object lists keys that are numbers. */
export const linkedAccountsOf = (user?: PersonRecord | null): LinkedAccountEntry[] =>
  Object.entries(user?.personasVinculadas ?? {}).map(([id, account]) => ({ idPersona: Number(id), ...account }));
