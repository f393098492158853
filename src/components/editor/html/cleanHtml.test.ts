/*
 * Checks what `cleanHtml` changes, what it must leave alone, and that its time stays bounded on
 * repetitive texts.
 */
import { expect, test } from 'vitest';
import { cleanHtml } from './cleanHtml';

const TITLE = '<div class="campo titulo">';
const TICKET = '<div class="citaQuelva ticketIncidencia">';

test.each([
  ['De: Ana < ana_1 @example.org>, <b>hola</b>', 'De: Ana  ana_1 @example.org, <b>hola</b>'],
  ['<HTML lang="es"><p>a</p></html>', '<p>a</p>'],
  ['<p style="LINE-HEIGHT:1.5em;color:red">', '<p style="color:red">'],
  [`${TICKET}${TITLE}${TICKET}${TITLE}`, `${TICKET}<div class="campo tituloTicketIncidencia">${TICKET}${TITLE}`],
  ['<html></html>', '<p></p>'],
  [undefined, '<p></p>'],
])('%s becomes %s', (text, cleaned) => {
  expect(cleanHtml(text)).toBe(cleaned);
});

// The title stays because no ticket box precedes it, and the line height because the pattern
// admits no blank after the colon.
test.each(['<ana.ruiz@example.org>', '<ana@example\n.org>', '<p style="line-height: 2;">', TITLE])(
  '%j stays',
  (text) => {
    expect(cleanHtml(text)).toBe(text);
  },
);

test.each(['<@', '<html', 'line-height:'])('a text of nothing but "%s" does not hang the app', (beginning) => {
  const started = performance.now();
  // Beginnings without an end: a pattern that ran on past the next one would take time growing
  // with the square of the length.
  cleanHtml(beginning.repeat(100_000));
  expect(performance.now() - started).toBeLessThan(2000);
});
