/*
 * Checks which teams the store holds after `saveTeam`, when reading the team back succeeds, finds
 * nothing or fails. Each row starts from the same two teams and swaps the server method that reads
 * teams.
 */
import { fakeServer, offline } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test } from 'vitest';
import { teamsSlice } from '../teamsSlice';
import { saveTeam } from './teams';

const fields = { nombre: 'Typed', descripcion: '', color: 'red', icono: 'glyphicons-star', numeroTelefono: '' };
const first = { idEquipo: 1, nombre: 'First', integrantes: [{ idPersona: 8 }] };
const second = { idEquipo: 2, nombre: 'Second' };
/**
 * Answers with the team that was asked for, or with team 3 when the whole list is read and no id
 * is sent.
 */
const fresh = ({ idsEquipos = 3 }) => [{ idEquipo: Number(idsEquipos), nombre: 'Fresh' }];

// The id in the third column matters for new teams alone; an edit goes on with the id of the
// edited team.
test.each([
  ['an edited team keeps its place', first, 3, fresh, [{ nombre: 'Fresh' }, second]],
  ['a new team goes last', undefined, 3, fresh, [first, second, { nombre: 'Fresh' }]],
  ['an edit that is not read back keeps the members', first, 3, offline, [{ ...first, ...fields }, second]],
  ['a new team that is not found shows as typed', undefined, 3, () => [], [first, second, { idEquipo: 3, ...fields }]],
  ['without an id the list is read again', undefined, undefined, fresh, [{ nombre: 'Fresh' }]],
])('%s', async (_, edited, idEquipo, read, teams) => {
  const store = await signedInStore();
  fakeServer({ equipos_addEquipo: () => ({ idEquipo }), equipos_getEquiposDePersona: read });
  store.dispatch(teamsSlice.actions.TEAMS_GET_TEAMS_SUCCESS({ teams: [first, second] }));
  expect(await store.dispatch(saveTeam(fields, edited))).toMatchObject({ ok: true });
  // The arrays must agree in length and order, so this also checks each team's place.
  expect(store.getState().teams.teams).toMatchObject(teams);
});
