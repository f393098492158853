/*
 * Describes, for several card and visit actions, how to trigger them and how to read back what the
 * sandbox holds, and gives these rows to `testLostAnswers`. Two more tests let a visit call fail
 * with a 502 and expect the action to report the failure. All of them work on one shared sandbox
 * app.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getActividad } from '@/features/activities/actions/reads';
import { visitBook } from '../../../sandbox/features/contacts/visitBook';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import * as cards from './cards/actions';
import type { ContactCardRecord } from './cards/contactCardsSlice';
import * as visits from './visits/actions';
import { visitDataOf } from './visits/visitData';

const app = await appOnSandbox();

/**
 * Asks the sandbox itself, as the manager, so the rows compare what the server holds and not what
 * the app's store believes.
 */
const listed = (fits: (card: ContactCardRecord) => unknown) => async () =>
  (
    await app.sandbox.callAs<{ tarjetasContacto: ContactCardRecord[] }>(
      'manager',
      'tarjetasContacto_getTarjetasContacto',
    )
  ).tarjetasContacto.filter(fits);
const design = { nombre: 'Feria', posicionesElementos: '{}', configuracionElementos: '{}', activa: false };

const json = JSON.stringify(visitDataOf({ nombreVisitante: 'Inés Mora', fecha: '03/06/2041', horaInicio: '10:00' }));
const visit = { idRed: demoNets.visits, idGrupo: 2, emailVisitante: 'ines@mora.example', json };
/**
 * A function, so that the book is read when a test runs and not while the rows are being built. An
 * empty book gives id 0.
 */
const firstVisit = () => [...visitBook(app.sandbox.world).keys()][0] ?? 0;
const openVisit = () => [getActividad({ idActividad: firstVisit() })];
const mails = async () => app.sandbox.mails('visita1@visitantes.example');

const rows: LostAnswer[] = [
  {
    method: 'tarjetasContacto_addTarjetaContacto',
    makes: true,
    press: () => cards.addContactCard(design),
    held: listed(() => true),
  },
  {
    method: 'tarjetasContacto_editTarjetaContacto',
    // The new name is also what `held` filters by, so card 2 turns up there once the edit has
    // reached the sandbox.
    press: () => cards.editContactCard({ idTarjetaContacto: 2, nombre: 'Feria' }),
    held: listed(({ nombre }) => nombre === 'Feria'),
  },
  {
    method: 'tarjetasContacto_deleteTarjetaContacto',
    press: () => cards.deleteContactCard({ idTarjetaContacto: 2 }),
    held: listed(() => true),
  },
  {
    method: 'tarjetasContacto_activarTarjetaContacto',
    press: () => cards.activeContactCard({ idTarjetaContacto: 2 }),
    held: listed(({ idTarjetaContacto, activa }) => idTarjetaContacto === 2 && activa),
  },
  {
    method: 'visitas_addVisita',
    makes: true,
    open: () => [...visitBook(app.sandbox.world).keys()].map((idActividad) => getActividad({ idActividad })),
    press: () => visits.addVisita({ ...visit, idPersonaVisitada: 1 }),
    held: async () => app.sandbox.mails('ines@mora.example'),
  },
  {
    method: 'visitas_cancelarVisita',
    open: openVisit,
    press: () => visits.cancelVisit({ idActividad: firstVisit() }),
    held: mails,
  },
];

// The row is spread last, so its own `open` wins. The card rows have none and rely on the card
// list being loaded.
testLostAnswers(
  app,
  rows.map((row) => ({ who: 'manager', open: () => [cards.getContactCards()], ...row })),
);

// The two visits differ only in their day, 2 June and 3 June 2041. Finding the first must not
// count as proof that the second was stored.
test('a visitor’s earlier visit is not taken for the new one', async () => {
  const other = json.replace('03/06/2041', '02/06/2041');
  await app.sandbox.callAs('regular', 'visitas_addVisita', { ...visit, json: other, idPersonaVisitada: 1 });
  const { dispatch } = await app.signIn('regular');
  app.sandbox.fail('visitas_addVisita', { http: 502, error: null });
  expect(await dispatch(visits.addVisita({ ...visit, idPersonaVisitada: 1 }))).toMatchObject({ ok: false });
});

test('a visit is not taken for cancelled because its record tells no rights', async () => {
  const { dispatch } = await app.signIn('manager');
  app.sandbox.fail('visitas_cancelarVisita', { http: 502, error: null });
  // Empties the rights of each activity returned, since a missing right to cancel could pass for a
  // visit already cancelled.
  app.sandbox.alter('actividades_getActividadesDeIdsActividades', (list) =>
    (list as object[]).map((activity) => ({ ...activity, permisos: {} })),
  );
  expect(await dispatch(visits.cancelVisit({ idActividad: firstVisit() }))).toMatchObject({ ok: false });
});
