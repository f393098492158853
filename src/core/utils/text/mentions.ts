import type { PersonRecord } from '../../records';
import { accentFold } from '../accentFold';
import { escapeAttribute } from '../escapeHtml';
import { bestUserNameToMetion } from '../person/names';
import { ANCHOR } from './html';
import { cleanHandle } from './letters';

/** A person, or the composer's entry for everybody (`idPersona` "all"), which is never a mention itself. */
export type Mentionable = Omit<PersonRecord, 'idPersona'> & { idPersona?: number | string };

type Content = { content: string; users?: readonly Mentionable[] };
/** `mentions` holds "idPersona:idEntorno" for each person, in the order of their first mention. */
type Parsed = { mentions: string[]; result: string };
type Mention = { person: Mentionable; handle: string; index: number };

/** The editor leaves this where a mention was being typed. */
const TYPING_MARK = '\u200c';

const environmentOf = (person: Mentionable) => person.entorno?.idEntorno ?? person.idEntorno ?? '';
const serverMention = (person: Mentionable) => `<mencion>${person.idPersona}</mencion>`;

export function mentionSpan(handle: string): string {
  return `<span class="quelva_mencion" contenteditable="false">${handle}</span>`;
}

function tokenPattern(key: string): RegExp {
  return new RegExp(`${key.replace(/\W/g, '\\$&')}[\\w-]*`, 'g');
}

/** The folded words that begin with the key character; the last one is what the user is typing. */
export function matchKeyword(text: string, key: string): string[] | undefined {
  return accentFold(text).match(tokenPattern(key)) ?? undefined;
}

function findMentions({ content, users = [] }: Content): Mention[] {
  const folded = accentFold(content);
  const tokens = [...folded.matchAll(tokenPattern('@'))];
  if (tokens.length === 0) return [];

  const byToken = new Map<string, Omit<Mention, 'index'>>();
  for (const person of users) {
    const handle = bestUserNameToMetion(person);
    const token = accentFold(handle.toLowerCase());
    if (person.idPersona !== 'all' && handle !== '@' && !byToken.has(token)) byToken.set(token, { person, handle });
  }
  return tokens.flatMap(({ 0: token, index }) => {
    const found = byToken.get(token.toLowerCase());
    const isEmailHost = /\w/.test(folded.charAt(index - 1)) && /^\.[a-z]{2}/.test(folded.slice(index + token.length));
    return found && !isEmailHost ? [{ ...found, index }] : [];
  });
}

function mentionList(found: Mention[]): string[] {
  return [...new Set(found.map(({ person }) => `${person.idPersona}:${environmentOf(person)}`))];
}

function replaceSpans(content: string, found: Mention[], form: (mention: Mention) => string): string {
  return found
    .reduce((html, mention) => html.split(mentionSpan(mention.handle)).join(form(mention)), content)
    .replaceAll(TYPING_MARK, '');
}

/** Plain text on its way to the server. Only whole handles are replaced: "@Ana" leaves "@Ana_Ruiz" alone. */
export function parseContentToGetMentions(input: Content): Parsed {
  const found = findMentions(input);
  // From the end, so that the positions still to come stay true.
  const result = found.reduceRight(
    (text, { person, handle, index }) =>
      text.startsWith(handle, index)
        ? text.slice(0, index) + serverMention(person) + text.slice(index + handle.length)
        : text,
    input.content,
  );
  return { mentions: mentionList(found), result };
}

/** The editor's HTML on its way to the server. */
export function parseContentHtmlToGetMentions(input: Content): Parsed {
  const found = findMentions(input);
  const result = replaceSpans(input.content, found, ({ person }) => serverMention(person));
  return { mentions: mentionList(found), result };
}

/** The editor's HTML on its way to a draft. */
export function prepareContentHtmlToDraff(input: Content & { keyMencionPermitida: string }): string {
  return replaceSpans(
    input.content,
    findMentions(input),
    ({ person, handle }) =>
      '<a class="mencion mencionQuelva mencionPersona" contenteditable="false" href="#"' +
      ` data-idpersona="${person.idPersona}" data-identornopersona="${environmentOf(person)}" data-mce-href="#"` +
      ` data-mencion-permitida="${escapeAttribute(input.keyMencionPermitida)}">${handle}</a>`,
  );
}

/** A draft or a stored text on its way back into the editor. */
export function prepareContentHtmlToEdit(html: string): string {
  return html.replace(ANCHOR, (anchor, text: string) =>
    anchor.includes('mencionQuelva') ? mentionSpan(cleanHandle(text)) : anchor,
  );
}
