/*
 * Covers the text helpers of links and of the search in them by calling them directly, with no
 * store or server: the names and parameters of new links, the marking of matches and the position
 * line of a hit.
 */
import { expect, test } from 'vitest';
import { genIconName, genParams } from './linkedEntity';
import { getPosition, splitAtMatches } from './search/SearchUtils';

const [red, grupo] = [
  { idRed: 4, nombre: 'Lago', entorno: { nombre: 'Almendral' } },
  { idGrupo: 2, nombre: 'Obra' },
];

// In the second case `I&#38;D ` decodes to 4 characters, so 26 of the 27 x's fit within 30. Cut
// before decoding, the entity would use up five places. The last case has no name to show and must
// give an empty string, not undefined.
test.each([
  [3, { titulo: 'x'.repeat(31) }, `${'x'.repeat(30)}...`],
  [3, { titulo: `I&#38;D ${'x'.repeat(27)}` }, `I&D ${'x'.repeat(26)}...`],
  [5, { nombre: 'I&#38;D.pdf' }, 'I&D.pdf'],
  [3, { titulo: 'Plan', idComentario: '1:4', posicionGlobal: 4 }, 'Comment #4 in "Plan"'],
  [3, { red, grupo }, 'Activity in "Obra" of "Lago"'],
  [16, { red, grupo }, '"Obra" in network "Lago"'],
  [19, { texto: '<p style="color: rgb(0, 0, 0); margin: 0">Medidas</p>' }, 'Medidas'],
  [9, { idMetaformulario: 1 }, ''],
])('a link of kind %i to %j is named %j', (idEntidad, dato, name) => {
  expect(genIconName({ dato, idAccion: 1, idEntidad })).toBe(name);
});

test('a folder’s link names its place, with null for what it lacks', () => {
  expect(genParams({ data: { idCarpeta: 9, red }, idEntity: 16 })).toEqual({ idCarpeta: 9, idRed: 4, idGrupo: null });
});

// Unmatched and matched pieces alternate, so a match at the very end leaves an empty last piece.
// Case and accents are ignored in matching but kept in the pieces, and `(a+` is searched as plain
// text.
test.each([
  ['El Café del CAFE', 'café', ['El ', 'Café', ' del ', 'CAFE', '']],
  ['Straße (a+b)', '(a+', ['Straße ', '(a+', 'b)']],
  ['Nada', 'zzz', ['Nada']],
])('%j is marked for %j', (text, searched, pieces) => {
  expect(splitAtMatches(text, searched)).toEqual(pieces);
});

// With `idRed` -1 the line leaves out the network and its surroundings, and only the group
// remains.
test.each([
  [{ idEntidad: 3, red, grupo }, 'Almendral  >  Lago  >  Obra'],
  [{ idEntidad: 11, red: { ...red, idRed: -1 }, grupo }, 'Obra'],
  [
    { idEntidad: 5, red, fichero: { idFichero: 1, nombre: 'a', idMensaje: 2, asunto: 'Plazos' } },
    'Private message: Plazos',
  ],
])('the hit %j lies in %j', (hit, position) => {
  expect(getPosition({ id: 1, ...hit })).toBe(position);
});
