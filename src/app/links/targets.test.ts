/*
 * Runs links and pressed notices against the sandbox server and checks which screens they lead to.
 * Navigation and alerts are replaced by mocks, so `opened` and `alerts` read what would have been
 * shown, while the store, the requests and the routing are the real ones. Every test signs in for
 * itself, and the shared records are emptied before each.
 */
import { appOnSandbox } from '@test/sandbox';
import { beforeEach, expect, test, vi } from 'vitest';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { push, replace } from '@/core/navigation/navigation';
import { setRoute } from '@/core/navigation/routerSlice';
import { activitiesSlice, TIMELINE_VIEW } from '@/features/activities/activitiesSlice';
import { setCurrentChat } from '@/features/chats/actions/messages';
import { decodeLink, openEntity, setLinkRouter } from '@/features/links/decodeLink';
import { getRecentContent } from '@/features/recent/actions';
import { handleShareUrl } from '@/features/sharing/incomingUrl';
import { shortAddress } from '../../../sandbox/features/links/model';
import { openPressed } from './RemoteNotificationHandler';
import { routeLink } from './targets';

vi.mock('@/components/ui/overlays/showAlert', () => ({ showAlert: vi.fn() }));
// The rest of the module stays real; just the two functions that the tests count are replaced.
vi.mock('@/core/navigation/navigation', async (original) => ({
  ...(await original()),
  push: vi.fn(),
  replace: vi.fn(),
}));

const { sandbox, signIn } = await appOnSandbox();
const opened = () => vi.mocked(push).mock.calls.map(([route]) => route);
/**
 * Joins title and text with a space, so an alert with both reads 'Attention Link expired…' and one
 * with a title alone is just that title.
 */
const alerts = () => vi.mocked(showAlert).mock.calls.map((call) => call.slice(0, 2).join(' '));

beforeEach(() => {
  // `decodeLink` reaches `routeLink` through this registration, which the app itself makes at
  // program load.
  setLinkRouter(routeLink);
  vi.clearAllMocks();
  vi.spyOn(window, 'open').mockReturnValue(null);
  // Addresses handed to the outside are gathered in this list, so it has to start empty.
  window.quelva.linking.opened = [];
});

test('each kind of short link opens its screen, also without pushes', async () => {
  sandbox.mutePushes();
  const { dispatch } = await signIn('manager');
  const routes = {
    Red: 'timelineNet',
    Encuesta: 'pollNet',
    Correo: 'emailClient',
    Carpeta: 'groups',
    Persona: 'userInfo',
    Actividad: 'activities',
    Pagina: 'newNotebookPage',
    Libreta: 'notebookPages',
    Archivo: 'carouselFiles',
    Mensaje: 'messages',
    Evento: 'calendarEvent',
    Reunion: 'newMeeting',
    Chat: 'conversation',
    ChatNuevo: 'conversation',
    Busqueda: 'search',
    Tablero: 'workAreaBoard',
    Tareas: 'tasksPanel',
    Tarea: 'taskInfo',
    Incidencia: 'incidence',
    Metaformulario: 'metaForm',
    Votacion: 'quizzes',
  };
  // One at a time, because the routes are compared in the order of the table above.
  for (const sufijo of Object.keys(routes)) await dispatch(decodeLink({ sufijo }));
  expect([opened(), alerts()]).toEqual([Object.values(routes), []]);
});

test('an activity opened by a link does not join the timeline as if it were news', async () => {
  const { dispatch, getState } = await signIn('manager');
  // The timeline is claimed with an empty list, so an activity that joined it would show up in the
  // last check.
  dispatch(activitiesSlice.actions.ACTIVITIES_CLAIM_VIEW({ view: TIMELINE_VIEW, owner: 'screen', ids: [] }));
  await dispatch(decodeLink({ sufijo: 'Actividad' }));
  expect([opened(), getState().activities.activitiesByView[TIMELINE_VIEW]]).toEqual([['activities'], []]);
});

test('an expired, a public and an unknown link open no screen', async () => {
  const { dispatch } = await signIn('manager');
  const [expired, isPublic, unknown] = ['Caducado', 'Publico', 'Nada'].map((suffix) =>
    shortAddress(sandbox.world, suffix),
  );
  for (const url of [expired, isPublic, unknown]) await dispatch(decodeLink({ url }));
  expect(alerts()).toEqual([`Attention Link expired: "${expired}"`]);
  // The public and the unknown address are passed to the outside; the expired one stops at its
  // alert.
  expect([opened(), window.quelva.linking.opened]).toEqual([[], [isPublic, unknown]]);
});

test('a link to what is gone says so', async () => {
  const { dispatch } = await signIn('manager');
  // One object holds the ids for all three kinds, as each kind reads its own field and ignores the
  // others.
  const gone = { idRed: 999_999, idTarea: 999_999, idEvento: 999_999 };
  for (const tipo of ['red', 'tarea', 'eventoCalendario']) await dispatch(openEntity({ tipo, ...gone }));
  expect(opened()).toEqual([]);
  expect(alerts()).toEqual(Array(3).fill(expect.stringContaining('no longer exists')));
});

test('a link that lacks its id says that it can’t be opened', async () => {
  const { dispatch } = await signIn();
  // With no `idRed` the target warns before it asks the server for anything.
  await dispatch(openEntity({ tipo: 'carpeta' }));
  expect([opened(), alerts()]).toEqual([[], ["Attention Couldn't open the link"]]);
});

test('hostile links open nothing', async () => {
  const { dispatch } = await signIn('manager');
  await dispatch(routeLink({ urlNewTab: 'intent://scan/#Intent;scheme=http;end' }));
  await dispatch(
    routeLink({
      operacion: 'abrir',
      data: { tipo: 'fichero' },
      enlace: { idTipoEnlace: 3, urlShortData: { urlShort: 'file:///data/x' } },
    }),
  );
  // Every object inherits a `constructor`, so a plain lookup in the table of targets would find a
  // function.
  await dispatch(openEntity({ tipo: 'constructor' }));
  await dispatch(openEntity({ tipo: 'actividad', urlPDFActividad: 'file:///data/x?' }));
  // Broken JSON, null, two ids in one field, and data that differs from the accepted link below in
  // its `idPersona`.
  for (const data of ['{', 'null', '{"idPersona":1,"idActividad":"2,3"}', '{"idPersona":2,"idActividad":2}']) {
    dispatch(handleShareUrl(`quelvaapp://quelva?data=${encodeURI(data)}`));
  }
  dispatch(handleShareUrl('https://elsewhere.example/Red'));
  // The shared addresses above are not awaited; this request gives whatever they started time to
  // show before the check.
  await dispatch(getRecentContent());
  expect([opened(), window.quelva.linking.opened, sandbox.calls('enlaces_decodificarEnlace')]).toEqual([[], [], []]);

  // The well-formed counterpart does open, which shows that the empty lists above come from the
  // refusals.
  dispatch(handleShareUrl(`quelvaapp://quelva?data=${encodeURIComponent('{"idPersona":1,"idActividad":2}')}`));
  await expect.poll(opened).toEqual(['activities']);
});

// An empty answer means that the activity is gone: one alert, and the recent item is forgotten. A
// cut request proves nothing about it, so the item stays.
test.each([
  ['is gone', () => {}, 1],
  ['could not be asked for', () => sandbox.cut('actividades_getActividadesDeIdsActividades'), 0],
])('a recent item whose activity %s is forgotten %i times', async (_, fault, times) => {
  const { dispatch } = await signIn('manager');
  const recent = await dispatch(getRecentContent());
  // Applied after the recent items were read, so that just the reading of the activity fails.
  fault();
  await dispatch(
    openEntity({ tipo: 'actividad', idActividad: 999_999, idReciente: recent.ok ? recent.data[0]?.idReciente : 0 }),
  );
  // Without this round trip, a count of zero could pass before a wrong request had been sent.
  await dispatch(getRecentContent());
  await expect.poll(() => sandbox.calls('recientes_olvidar')).toHaveLength(times);
  expect([opened(), alerts().length]).toEqual([[], times]);
});

test('pressed notices lead where their category says', async () => {
  sandbox.mutePushes();
  const { dispatch } = await signIn('manager');
  for (const data of [
    { category: 14, chat: { idChat: 1 } },
    { category: '43', idChat: 999 },
    { category: 10 },
    { category: 'inicioSesion' },
    { category: 'quiz', idChat: 2, idVotacion: 'cena' },
    { category: 'quiz' },
    { category: 'message', idMensaje: 1 },
    { category: '14_no_reply' },
    { category: 28, idEvento: 999_999, responseParams: { a: 1 } },
  ]) {
    dispatch(openPressed(data));
  }
  // Sorted, as delays and requests end in no fixed order, and with a timeout well above the
  // one-second delay. Chat 999 can't be read and falls back to the list, and the quiz without
  // `idVotacion` opens nothing.
  await expect
    .poll(() => opened().sort(), { timeout: 10_000 })
    .toEqual(['chat', 'conversation', 'messages', 'notifications', 'quizzes', 'sessions']);
  expect(sandbox.calls('alarmas_alarmaRecibida')[0]?.params.responseParams).toBe('{"a":1}');
});

test('a pressed message takes the place of another chat that is being read, but not of its own', async () => {
  const { dispatch } = await signIn('manager');
  dispatch(setRoute({ route: 'conversation' }));
  dispatch(setCurrentChat({ idChat: '1' }));
  // The press for chat 1 comes first and must leave no trace; its id is a number, while the
  // current chat's is text.
  for (const idChat of [1, 2]) dispatch(openPressed({ category: 14, idChat }));
  await expect.poll(() => vi.mocked(replace).mock.calls).toMatchObject([['conversation', { idChat: '2' }]]);
  expect(opened()).toEqual([]);
});
