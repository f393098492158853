/*
 * Checks which request each kind of category leads to, with one table row per case. Methods are
 * compared by a part of their name and parameters by the listed ones, so further parameters don't
 * fail a case.
 */
import { expect, test } from 'vitest';
import { categoryQuery } from './categories';
import type { AppliedFilters } from './filters';

const net = { idRed: 20, entorno: { idEntorno: 1 } };
/**
 * Closed activities are hidden here, so a `cerradas` other than false shows that the category
 * overrode the filter.
 */
const applied: AppliedFilters = {
  showClosed: false,
  filters: [
    { id: 'tareas', value: 'soloParaMi' },
    { id: 'fechaCreacionHilo', value: '01/02/2026', until: '01/03/2026' },
  ],
};

// The last two rows cover that: "grupo_2_165" turns true into 0 and "grupo_4_167" turns false into
// 2.
test.each([
  ['sin-leer', {}, 'PersonaQuelvaHoy', { idBandera: 0, idRed: null, numActividades: 10, cerradas: 1 }],
  ['bandera_muy-urgente', {}, 'PersonaQuelvaHoy', { idBandera: 3 }],
  ['menciones', { idPersona: 7 }, 'ConPersonaMencionada', { idPersonaMencionada: 7, numActividades: 5, idRed: 0 }],
  ['etiqueta_por_hacer', {}, 'PersonaRedGrupo', { tags: 'por_hacer', idsGrupos: 0 }],
  [
    'historial',
    { net, applied },
    'PersonaRedGrupo',
    { idRed: 20, idEntornoRed: 1, cerradas: false, soloTareasParaMi: 1, fechaCreacionHasta: '01/03/2026' },
  ],
  [
    'grupo_2_165',
    { net, applied: { filters: [], showClosed: true } },
    'PersonaRedGrupo',
    { idsGrupos: ['2'], cerradas: 0 },
  ],
  ['grupo_4_167', { net, applied }, 'PersonaRedGrupo', { idsGrupos: [], cerradas: 2, soloTareasParaMi: 1 }],
])('the request of %s', (category, context, method, params) => {
  expect(categoryQuery(category, context)).toMatchObject({ method: expect.stringContaining(method), params });
});
