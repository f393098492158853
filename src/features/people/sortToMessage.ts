/*
 * Orders persons for choosing whom to write to. The sort keys are worked out once per person,
 * compared in turn, and then dropped; the array passed in is not reordered.
 */
import type { PersonRecord } from '@/core/records';
import { sanitizeTextToSearch } from '@/core/utils/TextUtils';
import type { UserState } from '@/features/session/records';

type MessagePreferences = { mensajesConPersona?: Record<string, number> } | undefined;

/** Those most written to come first, then the own organisation, then members before guests, then by name. */
export function sortToMessage(persons: PersonRecord[], { user, userDefaults }: UserState): PersonRecord[] {
  // Counts are keyed as `id42` for person 42; a missing or non-numeric one becomes 0.
  const counts = (userDefaults?.ModelMensajesJS2 as MessagePreferences)?.mensajesConPersona;
  const ownOrganization = user?.entorno?.idEntorno ?? 0;
  // The first difference that is not 0 decides: 5 messages against 2 gives 2 - 5 = -3, so the 5
  // come first, even from another organisation.
  return persons
    .map((person) => ({
      person,
      messages: Number(counts?.[`id${person.idPersona}`]) || 0,
      stranger: Number(person.idEntorno !== ownOrganization),
      guest: Number(!person.interno),
      name: sanitizeTextToSearch(person.nombreCompleto),
    }))
    .sort(
      (a, b) =>
        b.messages - a.messages ||
        a.stranger - b.stranger ||
        a.guest - b.guest ||
        Number(a.name > b.name) - Number(a.name < b.name),
    )
    .map(({ person }) => person);
}
