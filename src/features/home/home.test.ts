/*
 * Runs the home's features against a sandbox server: the pinned list, the desktop's icons and the
 * cat's hats. Each store test signs in, acts through the real actions and compares the state with
 * what a new load or a push should leave. Several run with and without pushes, because a change
 * can reach the store by the answer, by a push or by both.
 */
import { accounts, appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { setRoute } from '@/core/navigation/routerSlice';
import { addFastList, getRecentContent, setOrdenFastList } from '@/features/recent/actions';
import { prepareDataToFastList } from '@/features/recent/RecentContentUtils';
import { allIcons } from '../../../sandbox/features/home/desktop';
import { getDesktopIcons, moveIconOutFolder } from './desktop/actions';
import { badgeOf } from './desktop/IconTile';
import { DESKTOP } from './desktop/iconsSlice';
import { hatOf } from './indicators/CatAnimation';

const { sandbox, signIn } = await appOnSandbox();

async function withFastList() {
  const store = await signIn();
  await store.dispatch(getRecentContent({ getWIP: 1 }));
  // Reads the store at each call, so the same function gives the order before and after a change.
  const ids = () => store.getState().recentContent.fastListData?.map(({ idReciente }) => idReciente) ?? [];
  return { ...store, ids };
}

test.each([
  [0, 7],
  [7, 0],
  [1, 4],
])('a pin moved from %i to %i stands there after a new load too', async (from, toIndex) => {
  const { dispatch, ids } = await withFastList();
  const idReciente = ids()[from] ?? '';
  await dispatch(setOrdenFastList({ idReciente, toIndex }));
  // Taken before the second load, which brings the server's order: the two must agree, and the pin
  // must stand at its target.
  const shown = ids();
  await dispatch(getRecentContent({ getWIP: 1 }));
  expect([shown[toIndex], ids()]).toEqual([idReciente, shown]);
});

test('a move shows at once, and a refused one goes back to its place, also behind what was pinned meanwhile', async () => {
  const { dispatch, ids } = await withFastList();
  const before = ids();
  // Makes the server refuse the new order, so that the move has to be undone.
  sandbox.fail('recientes_setOrden');
  const saving = dispatch(setOrdenFastList({ idReciente: before[0] ?? '', toIndex: 2 }));
  // Checked before the answer is awaited: the move is shown without waiting for the server.
  expect(ids()[2]).toBe(before[0]);
  // A pin that arrives while the save is under way. Putting the old list back as a whole would
  // lose it.
  dispatch({ type: 'RECENT_CONTENT_RECENT_SOCKET', data: { reciente: { idReciente: 'new', wip: true, orden: 1 } } });
  await saving;
  // The new pin holds the first place, and behind it the old order is restored.
  expect(ids().slice(1)).toEqual(before);
});

test.each([true, false])('a pin comes first, and once (pushes: %s)', async (pushes) => {
  const { dispatch, getState, ids } = await withFastList();
  const { length } = ids();
  // Without pushes the answer alone has to bring the pin; with them it may arrive twice and must
  // still count once.
  if (!pushes) sandbox.mutePushes();
  await dispatch(addFastList({ idMensaje: 77, asunto: 'Plazos', titulo: 'Otro' }));
  await dispatch(getRecentContent());
  expect(ids()).toHaveLength(length + 1);
  // The message's `asunto` becomes the title, ahead of its `titulo`.
  expect(getState().recentContent.fastListData?.[0]).toMatchObject({ idEntidad: 8, titulo: 'Plazos' });
});

// Records carry several ids, and one decides the kind: with a file, a message and a task together,
// the file wins and gives 5.
test.each([
  [
    { idTarea: 1, idActividad: 2 },
    { idEntidad: 11, idActividad: 2 },
  ],
  [
    { idFichero: 1, idMensaje: 2, idTarea: 3, nombre: 'a.pdf' },
    { idEntidad: 5, nombre: 'a.pdf' },
  ],
  [
    { idPagina: 1, color: 'pink', libreta: { idLibreta: 3 } },
    { idEntidad: 19, colorPagina: 'pink', idLibreta: 3 },
  ],
  [
    { idComentario: '2:1', idActividad: 2, red: { idRed: 4 } },
    { idEntidad: 4, idActividad: 2, idRed: 4 },
  ],
])('%j is pinned as %j', (record, params) => {
  expect(prepareDataToFastList(record)).toMatchObject(params);
});

test('a renamed folder keeps its members, counts what they count, and follows pushed changes', async () => {
  const { dispatch, getState } = await signIn();
  await dispatch(getDesktopIcons());
  // The first icon on the sandbox's desktop is a folder, and its id is also the key of the level
  // with its members.
  const idIcono = Number(getState().icons.levels?.[DESKTOP]?.[0]);
  const members = () => getState().icons.levels?.[idIcono] ?? [];
  const folder = () => getState().icons.icons[idIcono] ?? { idIcono };
  const pushIcons = (subtipo: string, data: unknown) =>
    sandbox.push(accounts.regular.idPersona, { tipo: 'iconos', subtipo, data });
  const [first, second] = members();

  // Changed on the server's side alone, so the new name can reach the store just by the load that
  // the push sets off.
  Object.assign(allIcons(sandbox.world).get(idIcono) ?? {}, { nombre: 'Obras' });
  // Sent before the desktop's route is set, so this shake must be ignored; the last line of the
  // test expects false for it.
  pushIcons('meneito', [{ idIcono: first }]);
  pushIcons('modificado', { idIcono });
  await expect.poll(() => folder().nombre).toBe('Obras');
  // Loading the folder again replaces its record and must leave its level alone.
  expect(members()).toHaveLength(4);

  const notifications = { numNotificacionesPorRed: { 1: 50, 2: 3 }, numNotificacionesPorRedGrupo: { '1:1': 1 } };
  dispatch({ type: 'GET_NOTIFICATIONS_SUCCESS', data: { notifications } });
  // The counts of the members add up as 3 + 1 = 4; the 50 must stay out.
  expect(badgeOf(getState(), folder())).toBe(4);

  dispatch(setRoute({ route: 'iconsDesktopTab' }));
  pushIcons('meneito', [{ idIcono: second }]);
  pushIcons('eliminado', { idIcono: members()[3], idCarpeta: idIcono });
  // The fourth member was deleted, which leaves three: the first shake was ignored, the second one
  // counted, and the third icon never got any.
  await expect.poll(() => members().map((id) => !!getState().icons.icons[id]?.animate)).toEqual([false, true, false]);
});

test.each([true, false])('an icon that leaves its folder lies on the desktop, once (pushes: %s)', async (pushes) => {
  if (!pushes) sandbox.mutePushes();
  const { dispatch, getState } = await signIn();
  await dispatch(getDesktopIcons());
  const [idFolder = ''] = getState().icons.levels?.[DESKTOP] ?? [];
  const [idIcono = ''] = getState().icons.levels?.[idFolder] ?? [];
  // Names each level that lists the icon, so a copy left in the folder would show up beside the
  // desktop.
  const places = () =>
    Object.entries(getState().icons.levels ?? {}).flatMap(([level, ids]) => (ids?.includes(idIcono) ? level : []));
  // Holding the answer back fixes the order: the push, if there is one, moves the icon first, and
  // the answer then finds it on the desktop already.
  const release = sandbox.holdAnswer('iconos_separarIcono');
  const moving = dispatch(moveIconOutFolder({ idIcono }));
  if (pushes) await expect.poll(places).toEqual([DESKTOP]);
  release();
  await moving;
  expect(places()).toEqual([DESKTOP]);
});

// Each limit is tested from both sides: 20 December and 6 January still have the hat, the days
// around them don't. Noon in local time keeps the dates from slipping into a neighbouring day.
test('the cat’s hats keep to their days', () => {
  const days = ['12-19', '12-20', '01-06', '01-07', '10-24', '10-25'];
  expect(days.map((day) => hatOf(new Date(`2026-${day}T12:00`)))).toEqual([
    undefined,
    'santa',
    'santa',
    undefined,
    undefined,
    'witch',
  ]);
});
