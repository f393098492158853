/*
 * Checks how template variables turn into rows, previews and published text, using one shared
 * template whose ids reach the different kinds of variable. The rows built once at the top feed
 * the publishing cases and the second preview.
 */
import { expect, test } from 'vitest';
import type { ReadyTemplate } from './records';
import {
  replaceVariablesInPreview,
  replaceVariablesSelectedInPreview,
  replaceVariablesToValues,
  variableRows,
} from './TemplatesUtils';

const v = (id: string, style = '') => `<variable${style && ` style="${style}"`}>${id}</variable>`;
const ids = ['nota', 'sala:1', 'otra:2', 'obra:@form@', 'foto:@form@', 'titulo', 'personaActividad', 'nota'];
const template: ReadyTemplate = {
  doc: { textoConVariables: ids },
  variables: {
    nota: { nombreVisible: 'Nota' },
    'obra:@form@': { valorTipo: 'string', valor: 'Mercado' },
    'foto:@form@': { valorTipo: 'file' },
  },
  listVariablesCollection: [{ idColeccion: 1, variables: { sala: { nombreVisible: 'Sala', tipo: 'enum' } } }],
};
/**
 * The title holds an entity: without decoding it first, publishing would escape its ampersand
 * twice.
 */
const activity = { idActividad: 1, titulo: 'Luz &amp; sombra', persona: { nombre: 'Ana', apellido1: 'Ruiz' } };
const rows = variableRows(template, { activity });

test('system variables come first, and what has no usable definition gets no row', () => {
  expect(rows.map(({ id }) => id)).toEqual(['titulo', 'personaActividad', 'nota', 'sala:1', 'obra:@form@']);
});

test.each([
  [v('nota') + v('nota'), '&lt;b&gt;$&amp;&lt;b&gt;$&amp;'],
  [v('sala:1', 'color: red;'), '<span style="color: red;">Olivo</span>'],
  [v('obra:@form@') + v('foto:@form@') + v('otra:2'), 'Mercado[foto:@form@][otra:2]'],
  [v('titulo'), 'Luz &amp; sombra'],
  [v('personaActividad'), '<span class="quelva_mencion" contenteditable="false">@Ana_Ruiz</span>'],
  [`<p>${v('')}</p>`, `<p>${v('')}</p>`],
])('%s is published as %s', (text, expected) => {
  // The value with $& guards the use of a replacement function: as a replacement string it would
  // expand to the matched element.
  expect(replaceVariablesToValues(text, rows, { nota: '<b>$&', 'sala:1': 'Olivo' })).toBe(expected);
});

test('previews name what is still to be chosen, and mark in red what is unknown', () => {
  const texto = v('sala:1') + v('otra:2') + v('nota');
  // The background colours tell the badges apart, and 'otra:2' appears without its collection id.
  expect(replaceVariablesInPreview({ ...template, doc: { texto } })).toMatch(/#e0f7fa.*\$Sala<.*#E74C3C.*\$otra</);
  expect(replaceVariablesSelectedInPreview(texto, rows, { nota: '<i>' })).toMatch(/\$Sala<.*#e0fae2.*&lt;i&gt;</);
});
