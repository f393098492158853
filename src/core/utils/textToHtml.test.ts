/*
 * Pins down the exact HTML that typed text turns into, and the plain text that HTML reads back as.
 * Results are compared whole, so line ends and collapsed spaces count too.
 */
import { expect, test } from 'vitest';
import { textToHtml, transformLinks } from './textToHtml';
import { getTextWithoutHTML } from './textWithoutHtml';

const link = (address: string, href = address) => `<a href="${href}">${address}</a>`;

// In the row with "(ver", the match ends in ")." and the full stop is trimmed first, then the
// bracket, since one more closes than opens. In b_(c) the brackets balance, so the address stays
// whole.
test.each([
  ['one\ntwo\r\n\r\nthree', '<p>one<br />\r\ntwo</p>\r\n\r\n<p>three</p>'],
  ['\n\n\n a \t b', '<p>\r\n a b</p>'],
  ['  ', ''],
  ['<img onerror=x> & <br>', '<p>&lt;img onerror=x&gt; &amp; &lt;br&gt;</p>'],
  ['<mencion>7</mencion><mencion>x</mencion>', '<p><mencion>7</mencion>&lt;mencion&gt;x&lt;/mencion&gt;</p>'],
  ['(ver https://a.org/?b=1&c=2).', `<p>(ver ${link('https://a.org/?b=1&amp;c=2')}).</p>`],
  ['<www.a.org/b_(c)>', `<p>&lt;${link('www.a.org/b_(c)', 'http://www.a.org/b_(c)')}&gt;</p>`],
  ['http://a.org/"onclick="x', `<p>${link('http://a.org/')}"onclick="x</p>`],
  ['javascript:alert(1) http://...', '<p>javascript:alert(1) http://...</p>'],
])('typed %j becomes %j', (typed, html) => {
  expect(textToHtml(typed)).toBe(html);
});

// Holds because the pattern takes a whole anchor or tag as one match that captures no address.
test('an address inside a tag or a link is not linked again', () => {
  const html = `${link('https://a.org')} <img src="https://a.org/b.png">`;
  expect(transformLinks(html)).toBe(html);
});

test.each([
  ['<p>Caf&eacute; <b>y</b>\n  t&#233;</p><p>dos<br>tres</p>', 'Café y té\ndos\ntres'],
  ['<style>p{}</style><table><tr><td>a</td><td>b</td></tr></table><script>x()</script>', 'a b'],
  [undefined, ''],
])('%j reads as %j', (html, text) => {
  expect(getTextWithoutHTML(html)).toBe(text);
});
