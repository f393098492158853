/*
 * Checks what a person's record turns into on screen: names and handles, search and sorting, the
 * personal state, and rights. Most cases are rows of a partial record and its expected result, so
 * they also fix what a missing field means. The name fixtures at the top are shared by the name,
 * handle and search tests. Expected labels go through `t`, so they follow the language in use.
 */
import { describe, expect, test } from 'vitest';
import { t } from '@/i18n';
import type { PersonRecord } from '../records';
import * as users from './UserUtils';

/**
 * A marker that can fill a name field. Names and search treat it as absent, but the initial
 * assistant accepts it as filled in.
 */
const NONE = '<NO DEFINIDO>';
/**
 * The full name holds nothing but markers, so the name has to be built from its parts.
 */
const ana = { nombreCompleto: `${NONE} ${NONE} ${NONE}`, nombre: 'Ana', apellido1: 'Ruiz', apellido2: 'Gil' };
const juan = { nombreCompleto: ' juan pérez ', nombre: 'Juan', alias: 'el jefe' };
/**
 * One marker is HTML-escaped and must be recognised as well. Only the e-mail is left to show, and
 * its capitals reveal which formats lower it.
 */
const nameless = { nombre: NONE, apellido1: '&lt;NO DEFINIDO&gt;', alias: NONE, email: 'Eva@Example.org' };

describe('names', () => {
  // By default the full name is trimmed and capitalised, with the alias in brackets; `soloNombre`
  // adds the alias only on request. `apellidos` wins over the two separate surnames, and a name
  // built from parts keeps its "de la" in lower case. No person at all reads as unknown, whereas
  // an empty record gives an empty text.
  test.each<[PersonRecord | undefined, users.NameOptions, string]>([
    [undefined, {}, t('MSG_desconocido')],
    [juan, {}, 'Juan Pérez (el Jefe)'],
    [juan, { alias: false }, 'Juan Pérez'],
    [juan, { format: 'soloNombre' }, 'Juan'],
    [juan, { format: 'soloNombre', alias: true }, 'Juan (el jefe)'],
    [juan, { format: 'aliasSiNoNombre' }, 'el jefe'],
    [{ nombreCompleto: 'álvaro gómez' }, {}, 'álvaro Gómez'],
    [ana, {}, 'Ana Ruiz Gil'],
    [ana, { format: 'conPrimerApellido' }, 'Ana Ruiz'],
    [{ ...ana, apellidos: 'de la Hoz', alias: 'an' }, {}, 'Ana de la Hoz (an)'],
    [{ alias: 'an' }, {}, 'an'],
    [{ nombreCompleto: 'ana ruiz' }, { format: 'conPrimerApellido' }, 'ana ruiz'],
    [nameless, {}, 'eva@example.org'],
    [nameless, { format: 'soloNombre' }, 'Eva@Example.org'],
    [{}, {}, ''],
  ])('%j with %j is shown as %j', (person, options, name) => {
    expect(users.bestUserName(person, options)).toBe(name);
  });

  // Spaces become underscores, punctuation is dropped and the alias goes last. Here `ß` becomes
  // "ss", unlike in `accentFold`, which must keep the length.
  test.each([
    [{ nombreCompleto: 'María José Pérez', alias: 'mjp' }, '@Maria_Jose_Perez_mjp'],
    [{ nombreCompleto: "Æsa O'Groß, Jr." }, '@Aesa_OGross_Jr'],
  ])('the handle of %j is %s', (person, handle) => {
    expect(users.bestUserNameToMetion(person)).toBe(handle);
  });

  const people = [{ nombreCompleto: 'José Luna' }, { nombreCompleto: 'jose sol', alias: 'Ñu' }, nameless];
  // Accents and case are ignored on both sides, and alias and e-mail are searched too. The marker
  // can't be found by its own words. The query is not trimmed: nothing follows "Luna", so "luna "
  // finds nobody.
  test.each([
    ['JOSÉ', [0, 1]],
    ['nu', [1]],
    ['example', [2]],
    ['definido', []],
    ['luna ', []],
    ['', [0, 1, 2]],
  ])('searching %j finds %j', (query, found) => {
    expect(users.findUsers(people, query)).toEqual(found.map((index) => people[index]));
  });

  test('I come first, the others by the alphabet, the nameless last', () => {
    const names = ['Álex', undefined, 'bea', 'Yo', 'Zoe'];
    // The index becomes the id, so "bea" is person 2. The list is frozen because sorting it in
    // place would throw.
    const list = Object.freeze(names.map((nombreCompleto, idPersona) => ({ idPersona, nombreCompleto })));
    const order = (me: PersonRecord) => users.sortFirstMeByName(list, me).map((person) => person.nombreCompleto);
    // The record passed as `me` replaces the one in the list, hence "Me" instead of "bea". The
    // person named "Yo" gets no special place.
    expect(order({ idPersona: 2, nombreCompleto: 'Me' })).toEqual(['Me', 'Álex', 'Yo', 'Zoe', undefined]);
    // Somebody who is not in the list is not added to it.
    expect(order({ idPersona: 9 })).toEqual(['Álex', 'bea', 'Yo', 'Zoe', undefined]);
  });
});

describe('personal states', () => {
  test('are offered in the order of their screen', () => {
    // The order is not numeric, so sorting by id would break it.
    expect(users.getPersonalStatus().map((status) => status.idEstadoPersona)).toEqual([0, 3, 6, 1, 4, 7, 5]);
  });

  // No state counts as 0. State 5 is forced only when the previous state was 5 as well; the same
  // pair of 7s is not. An unknown id has no status, yet presence is still told.
  test.each([
    [undefined, 0, undefined, true],
    [{ idEstadoPersona: 1 }, 1, undefined, false],
    [{ idEstadoPersona: 5, idEstadoPrevio: 5 }, 5, true, false],
    [{ idEstadoPersona: 5, idEstadoPrevio: 0 }, 5, undefined, false],
    [{ idEstadoPersona: 7, idEstadoPrevio: 7 }, 7, undefined, true],
    [{ idEstadoPersona: 8 }, undefined, undefined, true],
  ])('%j is state %s, forced: %s, tells presence: %s', (estado, id, forced, emits) => {
    const status = users.getUserPersonalStatus({ estado });
    expect([status?.idEstadoPersona, status?.forcedDisconnection]).toEqual([id, forced]);
    expect(users.canEmitChangeState({ estado })).toBe(emits);
  });
});

describe('rights', () => {
  // The marker passes as a filled-in name here, while the empty surname in the table does not.
  const ready = { aceptaPoliticaPrivacidad: 1, nombre: NONE, apellido1: NONE };
  // The payslip question needs both the environment's flag and the person's; the table then
  // removes the need by an answer already given or by an environment without the flag.
  const asked = { ...ready, entorno: { subirNomina: 1 }, preguntarSubirNomina: 1 };
  test.each([
    [undefined, false],
    [ready, false],
    [{ ...ready, aceptaPoliticaPrivacidad: 0 }, true],
    [{ ...ready, apellido1: '' }, true],
    [asked, true],
    [{ ...asked, subirNomina: 1 }, false],
    [{ ...asked, entorno: {} }, false],
  ])('%j needs the initial assistant: %s', (person, needed) => {
    expect(users.showInitialAssistant(person)).toBe(needed);
  });

  // Being external outweighs being a manager. Only a viewer who is a manager sees that somebody
  // else is one; others see the basic or the regular type, depending on `nomina`.
  test.each([
    [{ gestor: 1 }, { gestor: 1 }, t('MSG_externo')],
    [{ interno: 1, gestor: 1, nomina: 1 }, { gestor: 1 }, `${t('MSG_gestor')} (${t('MSG_interno')})`],
    [{ interno: 1, gestor: 1, nomina: 1 }, {}, `${t('MSG_basico')} (${t('MSG_interno')})`],
    [{ interno: 1, gestor: 1 }, {}, `${t('MSG_regular')} (${t('MSG_interno')})`],
  ])('%j seen by %j is %s', (person, viewer, type) => {
    expect(users.getUserTypeString(person, viewer)).toBe(type);
  });

  test('a missing flag is a no, and a 1 is a true boolean', () => {
    expect([users.canCreateTask({}), users.hasChat({ dock: {} }), users.hasChat(null)]).toEqual([false, false, false]);
    // `toBe` is strict, so passing the server's 1 through would fail.
    expect(users.canCreateTask({ permisos: { puedeCrearTareas: 1 } })).toBe(true);
  });
});
