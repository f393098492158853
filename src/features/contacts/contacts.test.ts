/*
 * Checks the JSON that the phone app receives in its URL, and how near its start a visit gets
 * `noProgramada` false.
 */
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { linking } from '@/platform/linking';
import { callAbout } from './openPhoneApp';
import { requestOf, visitDataOf } from './visits/visitData';

// The user belongs to organisation 3, so the prefix '3' is left out although it is a string, while
// 4 turns 218 into 4218.
test.each([
  [{ contacto: '218', prefijo: '3' }, undefined, '"contacto":"218","nombreContacto":"Sara "}'],
  [
    { contacto: '218', prefijo: 4, apellidos: 'Gil' },
    '5:1',
    '"contacto":"4218","nombreContacto":"Sara Gil","idComentario":"5:1"}',
  ],
  [{ prefijo: 4 }, undefined, '"contacto":"","nombreContacto":"Sara "}'],
])('the phone app is handed %j', async (contact, idComentario, end) => {
  await signedInStore({ entorno: { idEntorno: 3 } });
  const open = vi.spyOn(linking, 'openURL').mockResolvedValue(undefined);
  await callAbout({ idActividad: 5, idComentario }, { nombre: 'Sara', ...contact });
  expect(open.mock.lastCall?.[0]).toBe(`quelvaphone://app?data={"idPersona":7,"idActividad":5,${end}`);
});

// The limit lies between 30 and 90 seconds ahead: 09:08 still gives false and 09:09 does not. An
// empty hour gives false too.
test.each([
  ['05/03/2026', '09:08', false],
  ['05/03/2026', '09:09', undefined],
  ['05/03/2026', '', false],
])('at 09:07:30 a visit of %s %s has noProgramada %s', (fecha, horaInicio, noProgramada) => {
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 9, 7, 30) });
  expect(requestOf(visitDataOf({ fecha, horaInicio })).noProgramada).toBe(noProgramada);
});
