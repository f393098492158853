import type { PersonRecord } from './records';
import { isRecord } from './utils/isRecord';

const isTextOrMissing = (value: unknown) => value == null || typeof value === 'string';

/**
 * Whether the app can start with this as the signed-in person. It checks what is read before the first screen shows;
 * whatever else is wrong with a record only fails the screen that shows it.
 */
export function isSoundPerson(person: unknown): person is PersonRecord {
  if (!isRecord(person)) return false;
  const { idPersona, urlImagen, idsEntornosPersona, dock } = person;
  const profileEntry = isRecord(dock) && isRecord(dock.perfil) ? dock.perfil : {};
  return (
    Number(idPersona) > 0 &&
    isTextOrMissing(urlImagen) &&
    isTextOrMissing(profileEntry.urlImagen) &&
    Array.isArray(idsEntornosPersona ?? [])
  );
}
