import { type Mentionable, sanitizeTextToSearch } from '@/core/utils/TextUtils';
import { bestUserName, bestUserNameToMetion } from '@/core/utils/UserUtils';
import { type BeforeInput, type KeyDown, TRACKING_MARKER } from '../page/protocol';

export type MentionCandidate = Mentionable & { tieneIdentidad?: boolean | number };

/** The letters typed since the at sign, or null while no mention is being typed. */
export type Keyword = string | null;

/** What a key does to the keyword. */
export type TrackingStep = 'start' | 'stop' | { keyword: string } | undefined;

export const isEveryone = (candidate: MentionCandidate) => candidate.idPersona === 'all';

const deleteLast = (keyword: string): TrackingStep => (keyword ? { keyword: keyword.slice(0, -1) } : 'stop');

/** iOS reports keys. */
export function handleOnPressKey(keyword: Keyword, { key, keyCode }: KeyDown): TrackingStep {
  if (key === '@') return 'start';
  if (keyword === null) return undefined;
  if (key === 'Backspace') return deleteLast(keyword);
  return /[A-zÀ-ú0-9]/.test(String.fromCharCode(keyCode)) ? { keyword: keyword + key } : 'stop';
}

/** Android's keyboards report no keys, only what they insert. */
export function handleOnBeforeInput(keyword: Keyword, { data, inputType }: BeforeInput): TrackingStep {
  if (data === '@') return keyword === null ? 'start' : undefined;
  if (keyword === null) return undefined;
  switch (inputType) {
    case 'insertCompositionText':
      // Some keyboards count the at sign and the marker to the word that they compose.
      return data ? { keyword: data.replace(/^.*@/, '').replaceAll(TRACKING_MARKER, '') } : 'stop';
    case 'insertText':
      return data && data !== ' ' ? { keyword: keyword + data } : 'stop';
    case 'deleteContentBackward':
      return deleteLast(keyword);
    case 'insertParagraph':
      return 'stop';
    default:
      return undefined;
  }
}

export function findSuggestions<Candidate extends MentionCandidate>(
  candidates: readonly Candidate[],
  keyword: Keyword,
) {
  if (!keyword) return candidates;
  const wanted = sanitizeTextToSearch(keyword);
  return candidates.filter(
    (person) => !isEveryone(person) && sanitizeTextToSearch(bestUserName(person)).includes(wanted),
  );
}

export function mentionNames(picked: MentionCandidate, candidates: readonly MentionCandidate[]): string[] {
  const persons = isEveryone(picked) ? candidates.filter((person) => !isEveryone(person)) : [picked];
  return persons.map((person) => bestUserNameToMetion(person));
}
