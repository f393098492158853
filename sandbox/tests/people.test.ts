/*
 * Checks what the methods about persons and preferences allow, store and show, by calling them
 * under different demo accounts. The tests share one sandbox, but the harness resets its world
 * after each, so changes such as a saved name or a grown organisation do not reach the next test.
 */
import { expect, test } from 'vitest';
import { growOrganisation } from '../directory/growOrganisation';
import { membersOf, organisationCircle } from '../directory/memberships';
import { ALMENDRAL } from '../directory/organisations';
import { harness } from './harness';

const { sandbox } = await harness();

// Each row is an account, a method and parameters that must be refused for lack of permission. A
// new restriction needs just another row.
test.each([
  ['readOnly', 'personas_cambiarDatosPersonales', { nombre: 'A', apellido1: 'B' }],
  ['readOnly', 'personas_setEstadoPersona', { idEstadoPersona: '3' }],
  ['regular', 'personas_setEstadoPersona', { idEstadoPersona: '3', idPersonaEstado: '1' }],
  ['manager', 'personas_setEstadoPersona', { idEstadoPersona: '3', idPersonaEstado: '103' }],
  ['regular', 'personas_getDatosPersonaDeIdPersona', { idOtraPersona: '103' }],
  ['linked', 'personas_setSubirNomina', {}],
] as const)('%s may not call %s with %j', async (who, method, params) => {
  await expect(sandbox.callAs(who, method, params)).rejects.toThrow('No tiene permisos');
});

test('a newcomer is asked for data until they are saved', async () => {
  const asked = () => sandbox.callAs('newcomer', 'personas_getListadoCamposARellenar');
  expect(await asked()).toMatchObject({ mostrarAsistente: true });
  // The data travel as JSON text inside a single parameter. The empty second surname is left out
  // of the full name and reads as a marker for others.
  const datos = JSON.stringify({ nombre: 'Leo', apellido1: 'Paz', apellido2: '' });
  await sandbox.callAs('newcomer', 'personas_guardarCamposPersonales', { datos });
  expect(await asked()).toMatchObject({ mostrarAsistente: false });
  const seen = await sandbox.callAs('regular', 'personas_getDatosPersonaDeIdPersona', { idOtraPersona: '5' });
  expect(seen).toMatchObject({ nombreCompleto: 'Leo Paz', apellido2: '<NO DEFINIDO>' });
  // Another person's view of the record must not reveal the permissions.
  expect(seen).not.toHaveProperty('permisos');
});

test('preferences are set and pushed along their path', async () => {
  // The caller's parameters come last, so a test can replace the default path.
  const prefer = (params: object) =>
    sandbox.callAs('regular', 'userDefaults_setPreferencia', { clave: 'k', path: 'a.b', ...params });
  // Each value goes in at the front and the list is cut to two: [1], then [2, 1], then [3, 2]. The
  // texts are stored as numbers.
  for (const valor of ['1', '2', '3']) await prefer({ valor, op: 'push', position: 0, slice: '2' });
  await prefer({ path: 'c', valor: '{"x":true}' });
  // Following this path would lead to the prototype that plain objects share, so it is refused as
  // a bad parameter.
  await expect(prefer({ path: '__proto__.x', valor: '1' })).rejects.toThrow('parámetros');
  expect(await sandbox.callAs('regular', 'userDefaults_get')).toEqual({
    data: { k: { a: { b: [3, 2] }, c: { x: true } } },
  });
});

test('an organisation grows to the size asked for', async () => {
  growOrganisation(sandbox.world, ALMENDRAL, 5000);
  const members = membersOf(sandbox.world, organisationCircle(ALMENDRAL));
  // The size is a total that includes the members who were there before, not a number to add.
  expect(members).toHaveLength(5000);
  // Signs in as the last member, to show that generated persons can call methods like the others.
  // The fallback is for the type checker, as the length has just been checked.
  const record = await sandbox.callAs(members[4999] ?? 0, 'personas_getDatosPersonaDeIdPersona', {
    tratarVersion: true,
  });
  expect(record).toMatchObject({ nombreCompleto: expect.stringMatching(/^\p{L}+ \p{L}+ \p{L}+$/u) });
});
