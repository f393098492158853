import type { World } from '../core/world';
import { namesOf } from './personRecord';
import { personById } from './persons';

function writeMentions(world: World, stored: string, write: (handle: string, id: string) => string) {
  return stored.replace(/<mencion>(\d+)<\/mencion>/g, (_, id) =>
    write(`@${namesOf(personById(world, Number(id))).nombreCompleto.replaceAll(' ', '_')}`, id),
  );
}

/** A text is stored with only the id of each person that it mentions, and never leaves like that. */
export const mentionsAsWords = (world: World, stored: string) => writeMentions(world, stored, (handle) => handle);

export const mentionsAsLinks = (world: World, stored: string) =>
  writeMentions(
    world,
    stored,
    (handle, id) => `<a class="mencion mencionQuelva mencionPersona" href="#" data-idpersona="${id}">${handle}</a>`,
  );

/** A stored text without its markup, for an excerpt. */
export const plainText = (world: World, stored = '') =>
  mentionsAsWords(world, stored)
    .replace(/<imagen-quelva[^>]*>[^<]*<\/imagen-quelva>/g, ' ')
    .replace(/<\/?(b|strong|i|em|u)>/g, '')
    .replace(/<[^>]*>/g, ' ')
    .replace(/\s+/g, ' ')
    .trim();
