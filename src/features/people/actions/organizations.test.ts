/*
 * Checks, against a fake server, under which id a chart is held in the store and that a chart read
 * before the list of charts is not held at all.
 */
import { fakeServer } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test } from 'vitest';
import { getOrganizationChart, getOrganizationCharts } from './organizations';

test('a chart is kept under its id or the principal one, and only once the list is there', async () => {
  const store = await signedInStore();
  fakeServer({
    organigramas_getOrganigramasDePersona: () => ({
      arrayOrganigramas: [{ idOrganigrama: 'a_1' }, { idOrganigrama: 'b', principal: true }],
    }),
    // The name 'unnamed' appears when the request carries no id, which shows that the principal
    // chart is asked for without one.
    organigramas_getOrganigramaDePersona: ({ idOrganigrama = 'unnamed' }) => ({
      organizacion: { nombre: idOrganigrama },
    }),
  });
  const held = () => store.getState().organizationChart.dataOrganigramas;

  await store.dispatch(getOrganizationChart({ idOrganigrama: 'a_1' }));
  expect(held()).toEqual({});

  await store.dispatch(getOrganizationCharts());
  await store.dispatch(getOrganizationChart({ idOrganigrama: 'a_1' }));
  // No id is given here, yet the chart must land under `b`, the entry marked as principal.
  await store.dispatch(getOrganizationChart());
  expect(held()).toEqual({ a_1: { organizacion: { nombre: 'a_1' } }, b: { organizacion: { nombre: 'unnamed' } } });
});
