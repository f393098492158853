import { t } from '@/i18n';
import type { PersonNames, PersonRecord } from '../../records';
import { sortByKeys } from '../sortByKeys';
import { capitalizeName, cleanHandle, sanitizeTextToSearch } from '../text/letters';

export interface NameOptions {
  format?: 'completo' | 'soloNombre' | 'aliasSiNoNombre' | 'conPrimerApellido';
  /** Whether the alias follows in parentheses; by default it does in the long formats. */
  alias?: boolean;
}

type Identified = Pick<PersonRecord, 'idPersona'> | null | undefined;

const PLACEHOLDERS = ['<NO DEFINIDO>', '&lt;NO DEFINIDO&gt;'];
const FULL_NAME_PLACEHOLDERS = PLACEHOLDERS.map((word) => `${word} ${word} ${word}`);

/** A name field without the placeholder that the server writes where it knows no value. */
export function cleanName(field: string | null | undefined): string {
  return !field || PLACEHOLDERS.includes(field) ? '' : field;
}

const joined = (...parts: string[]) => parts.filter(Boolean).join(' ');

function surnames(person: PersonNames, format: NameOptions['format']): string {
  const both = cleanName(person.apellidos);
  if (format === 'conPrimerApellido') return cleanName(person.apellido1) || both;
  if (format === 'completo') return both || joined(cleanName(person.apellido1), cleanName(person.apellido2));
  return both;
}

/** The one way a person's name is shown. */
export function bestUserName(person: PersonNames | null | undefined, options: NameOptions = {}): string {
  if (!person) return t('MSG_desconocido');
  const format = options.format || 'completo';
  const alias = cleanName(person.alias);
  const shownAlias = (options.alias ?? (format !== 'soloNombre' && format !== 'aliasSiNoNombre')) ? alias : '';
  const suffix = shownAlias && ` (${shownAlias})`;
  const firstName = cleanName(person.nombre);
  const email = person.email ?? '';
  const { nombreCompleto } = person;
  const fullName = FULL_NAME_PLACEHOLDERS.includes(nombreCompleto ?? '') ? '' : cleanName(nombreCompleto).trim();

  if (format === 'completo' && fullName) return capitalizeName(fullName + suffix);
  if (format === 'soloNombre') return (firstName || email) + suffix;
  if (format === 'aliasSiNoNombre') return (alias || firstName || email) + suffix;
  const name = joined(firstName, surnames(person, format));
  return (name ? name + suffix : shownAlias || fullName).trim() || email.toLowerCase();
}

/** "@Maria_Jose_Perez_mjp" */
export function bestUserNameToMetion(person: PersonNames | null | undefined): string {
  return `@${cleanHandle(bestUserName(person).replaceAll(' ', '_'))}`;
}

const searchedTexts = new WeakMap<PersonNames, string>();

/** What a search looks through, worked out once for each record. No query holds the line break between its fields. */
export function searchedText(person: PersonNames): string {
  let text = searchedTexts.get(person);
  if (text === undefined) {
    const names = sanitizeTextToSearch(`${bestUserName(person)}\n${cleanName(person.alias)}`);
    text = `${names}\n${person.email?.toLowerCase() ?? ''}`;
    searchedTexts.set(person, text);
  }
  return text;
}

export function findUsers<List extends readonly PersonNames[] | null | undefined>(
  persons: List,
  query?: string | null,
): List | NonNullable<List>[number][] {
  const wanted = sanitizeTextToSearch(query);
  if (!persons?.length || !wanted) return persons;
  return persons.filter((person) => searchedText(person).includes(wanted));
}

export function isSameUser(a: Identified, b: Identified): boolean {
  return a?.idPersona !== undefined && a.idPersona === b?.idPersona;
}

export function isGuestUser(person: Identified): boolean {
  return person?.idPersona === -1;
}

/** A sorted copy, led by the signed-in person when the list holds them. */
export function sortFirstMeByName<List extends readonly PersonRecord[] | null | undefined>(
  persons: List,
  me: PersonRecord | null | undefined,
): List extends readonly (infer Person)[] ? (Person | PersonRecord)[] : List;
export function sortFirstMeByName(
  persons: readonly PersonRecord[] | null | undefined,
  me: PersonRecord | null | undefined,
) {
  if (!persons) return persons;
  const mine = persons.findIndex((person) => isSameUser(person, me));
  const others = sortByKeys(
    persons.filter((_, index) => index !== mine),
    (person) => person.nombreCompleto,
  );
  return me && mine >= 0 ? [me, ...others] : others;
}
