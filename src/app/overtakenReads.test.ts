/*
 * Checks that a read still under way when a write succeeds does not put the old data back into the
 * store. Each row gives a server method to hold, an action that loads, one that reads, one that
 * writes, and a test that turns true once the write shows. The body loads, starts the read with
 * its answer held back, writes, lets the answer go and looks again. The rows share one sandbox,
 * and each signs in for itself.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import type { AppStore } from '@/core/store/store';
import { editCalendar } from '@/features/calendar/actions/calendars';
import { getEventByEventId, getEventsCalendars } from '@/features/calendar/actions/events';
import { getParamsToGetEvents } from '@/features/calendar/CalendarUtils';
import { deleteContactCard, getContactCard, getContactCards } from '@/features/contacts/cards/actions';
import { changeOfficePermissions, getUserFiles } from '@/features/explorer/actions';
import { addScope, getScopes } from '@/features/incidences/actions/scopes';
import { closeSession, getSessions } from '@/features/session/actions/sessions';
import type { ServerAction } from '@/service/callServer';

const { sandbox, signIn } = await appOnSandbox();

const idTarjetaContacto = 1;
const idCalendario = 1_000_011;
const today = new Date();
const months = { year: today.getFullYear(), month: today.getMonth(), numPreviousMonths: 2, numLaterMonths: 2 };
/**
 * Takes the store because the event's id is known only after the load. The calendar id is turned
 * into a number first, so '1000011' matches as well.
 */
const ownEvent = ({ getState }: AppStore) =>
  getState().calendars.mappedEvents?.find(({ idCalendar }) => Number(idCalendar) === idCalendario)?.idEvento ?? '';

const files = getUserFiles({ stillWanted: () => true }, { filesTo: 'activities' });
/**
 * Searches anew at each call, so the last check sees the store's current entry and not the object
 * that was handed to the write.
 */
const someFile = ({ getState }: AppStore) =>
  Object.values(getState().files.byId).find(({ permisos }) => permisos?.puedeEditar) ?? { idFichero: 0 };

const scope = { nombre: 'Nuevo', descripcion: '', resumen: '', bgColor: '#fff', fgColor: '#000', gravedades: 'Alta:1' };

const otherSession = ({ getState }: AppStore) => getState().sessions.sessions?.find(({ ip }) => ip === '203.0.113.90');

/**
 * A function of the store, so that an id can be looked up when the step is dispatched and not when
 * the table is built.
 */
type Step = (store: AppStore) => ServerAction;

test.each<[string, string, Step, Step, Step, (store: AppStore) => unknown]>([
  [
    'a deleted contact card',
    'tarjetasContacto_getTarjetaContacto',
    getContactCards,
    () => getContactCard({ idTarjetaContacto }),
    () => deleteContactCard({ idTarjetaContacto }),
    ({ getState }) =>
      !getState().contactCards.contactCards.some((card) => card.idTarjetaContacto === idTarjetaContacto),
  ],
  [
    "the new name of an event's calendar",
    'calendar_listEvents',
    () => getEventsCalendars(getParamsToGetEvents({ ...months, timeZone: 'Europe/Madrid' })),
    (store) => getEventByEventId({ idEvento: ownEvent(store) }),
    () => editCalendar({ idCalendario, nombre: 'Nuevo', color: '#123456' }),
    ({ getState }) => getState().calendars.calendars?.[idCalendario]?.nombre === 'Nuevo',
  ],
  [
    'who may edit a listed file',
    'ficheros_getFicherosDePersona',
    () => files,
    () => files,
    (store) => changeOfficePermissions(someFile(store), true),
    (store) => someFile(store).puedenEditarTodos,
  ],
  [
    'a new scope of tickets',
    'incidencias_getAmbitos',
    getScopes,
    getScopes,
    () => addScope({ ...scope, idPrivacidad: 1, visibilidadPorDefecto: 1 }),
    ({ getState }) =>
      Object.values(getState().incidences.scopes ?? {}).some((scopes) => scopes.some((one) => one.nombre === 'Nuevo')),
  ],
  [
    'a session closed',
    'sessionsPersona_getSesionesDeIdPersona',
    getSessions,
    getSessions,
    (store) => closeSession(otherSession(store) ?? { key: '', nombre: '' }),
    (store) => !otherSession(store),
  ],
])('an answer that was on its way leaves %s', async (_, method, load, read, write, isShown) => {
  const store = await signIn('manager');
  await store.dispatch(load(store));
  // Must be false here, or the final check would pass without the write having done anything.
  expect(isShown(store)).toBe(false);
  // The load may have called the same method already: after one call, the poll below waits for the
  // second.
  const asked = sandbox.calls(method).length;
  // Has to be set before the read goes out. With one answer held, a further call of the method is
  // answered as usual.
  const release = sandbox.holdAnswer(method, { times: 1 });
  // Not awaited, since it cannot finish until the answer is released.
  const reading = store.dispatch(read(store));
  // Makes sure the read was asked before the write starts; otherwise it could fetch the new data
  // and prove nothing.
  await expect.poll(() => sandbox.calls(method).length).toBe(asked + 1);
  expect(await store.dispatch(write(store))).toMatchObject({ ok: true });
  release();
  // The overtaken read must still end well for its caller.
  expect(await reading).toMatchObject({ ok: true });
  expect(isShown(store)).toBe(true);
});
