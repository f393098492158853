import { files } from '@/platform/files';
import type { Id } from '../utils/sameId';
import { keysStartingWith, read, remove, write } from './database';

/** What a person wrote and has not sent outlives an expired session. Only a chosen sign-out wipes it. */
const UNSENT = 'unsent.';

export const isUnsent = (key: string) => key.startsWith(UNSENT);

/** Where the files of unsent writing (a voice note, a picked picture) are safe from the system's cache cleaning. */
export const unsentFolder = () => `${files.documents}/unsent`;

/** One kind of unsent writing. Each person sees only their own, since somebody else may sign in next. */
export function unsentStore<Value extends object>(kind: string) {
  const keyOf = (idPersona: Id, id: Id) => `${UNSENT}${kind}.${idPersona}.${id}`;
  return {
    get: (idPersona: Id, id: Id) => read<Value>(keyOf(idPersona, id)),
    /** In no particular order. */
    all: (idPersona: Id) => keysStartingWith(keyOf(idPersona, '')).flatMap((key) => read<Value>(key) ?? []),
    set: (idPersona: Id, id: Id, value: Value) => write(keyOf(idPersona, id), value),
    remove: (idPersona: Id, id: Id) => remove(keyOf(idPersona, id)),
  };
}
