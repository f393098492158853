/*
 * Runs the real actions and reducers against a sandbox server and looks at what the store holds
 * afterwards. Each test signs in, usually reads one activity, then dispatches a write or lets
 * another account change something. Where a result arrives by a push or a follow-up read, the test
 * polls the store, because awaiting the dispatch would not cover it.
 */
import { accounts, appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { deleteNotificationByNetAndGroup } from '@/features/nets/actions/netWrites';
import { setDesencryptNetPassword } from '@/features/nets/passwords';
import { demoActivities } from '../../../../sandbox/features/activities/demoActivities';
import { DEMO_NET_KEY, demoNets } from '../../../../sandbox/features/nets/demoNets';
import { getNotificationsActivity, gustaAlUsuario } from '../ActivityUtils';
import { activitiesSlice } from '../activitiesSlice';
import { markActivityThreadAsReaded, setLikeMe, setRead } from './marks';
import { getActividad, getActividadesDePersonaRedGrupo, getActivityPage } from './reads';
import { addActivity, deleteActivityComment } from './writes';

const { sandbox, signIn } = await appOnSandbox();

/**
 * Gives held as a function because the state is replaced on changes; a record taken once would go
 * on showing the old content.
 */
async function holding(idActividad: number) {
  const store = await signIn('regular');
  await store.dispatch(getActividad({ idActividad }));
  return { ...store, idActividad, held: () => store.getState().activities.activities[idActividad] };
}

/**
 * stillWanted always agrees, so no page is dropped before it reaches the store and the owner check
 * there has to do the work.
 */
const page = (owner: string, idRed: number, mark?: number | string) =>
  getActivityPage(
    { view: 'net-1', owner, mark, stillWanted: () => true },
    getActividadesDePersonaRedGrupo({ red: { idRed }, cerradas: 1 }),
  );

/**
 * Written by another account directly on the server, so the signed-in store has to learn of it
 * from outside.
 */
const comment = (idActividad: number, more = {}) =>
  sandbox.callAs('manager', 'comentarios_addComentario', {
    idActividad,
    texto: 'Visto',
    marcarReciente: true,
    ...more,
  });

// The second first page hands the view from old to new. After that neither a further page nor a
// reset by old may touch it.
test('only the owner of a view adds to it or clears it', async () => {
  const { dispatch, getState } = await signIn();
  const view = () => getState().activities.activitiesByView['net-1'];
  const first = await dispatch(page('old', demoNets.market));
  await dispatch(page('new', demoNets.lake));
  const shown = view();
  // The fallback to 0 keeps the mark defined. An undefined mark would make this a first page,
  // which takes over the view instead of adding to it.
  await dispatch(page('old', demoNets.market, (first.ok && first.data.next) || 0));
  dispatch(activitiesSlice.actions.ACTIVITIES_RESET_LISTS({ view: 'net-1', owner: 'old' }));
  // Compares the array itself, so even a rewrite with equal ids would fail.
  expect(view()).toBe(shown);
  expect(shown).toHaveLength(5);
});

test('an own publication tops the list of its net without any push', async () => {
  const { dispatch, getState } = await signIn();
  // With pushes muted, the new id can only come from what the write itself sets off.
  sandbox.mutePushes();
  await dispatch(page('list', demoNets.lake));
  const outcome = await dispatch(addActivity({ idRed: demoNets.lake, idGrupo: 1, texto: 'Hola' }));
  // A refused write makes the expected value false, which no id equals, so the test fails then
  // too.
  await expect.poll(() => getState().activities.activitiesByView['net-1']?.[0]).toBe(outcome.ok && outcome.data);
});

test('a held page does not bring back what was deleted meanwhile', async () => {
  const { dispatch, getState, idActividad } = await holding(demoActivities.none);
  const release = sandbox.holdAnswer('actividades_getActividadesDePersonaRedGrupo');
  const asked = dispatch(page('list', demoNets.lake));
  // The page must have been asked for before the delete; a later request would leave the activity
  // out anyway and prove nothing.
  await expect.poll(() => sandbox.calls('actividades_getActividadesDePersonaRedGrupo')).toHaveLength(1);
  await dispatch(deleteActivityComment({ idActividad }));
  release();
  await asked;
  expect(getState().activities.activitiesByView['net-1']).not.toContain(idActividad);
});

// The odd record goes in both through a list and as a single activity, since each has its own
// action. Its id must stay in the view and its comments become an empty list.
test('an activity whose comments are no list costs the timeline nothing', async () => {
  const { dispatch, getState, held, idActividad } = await holding(demoActivities.sixty);
  const odd = { idActividad, comentarios: {} as never };
  const list = { view: 'net-1', owner: 'list', first: true, activities: [{ idActividad: 1 }, odd] };
  dispatch(activitiesSlice.actions.ACTIVITIES_GET_SUCCESS(list));
  dispatch(activitiesSlice.actions.ACTIVITIES_GET_ACTIVITY_SUCCESS({ activity: odd, views: [] }));
  expect(getState().activities.activitiesByView['net-1']).toEqual([1, idActividad]);
  expect(held()?.comentarios).toEqual([]);
});

test('a pushed comment leaves the earlier comments the same objects', async () => {
  const { held, idActividad } = await holding(demoActivities.sixty);
  const [first] = held()?.comentarios ?? [];
  await comment(idActividad);
  await expect.poll(() => held()?.comentarios).toHaveLength(61);
  // Identity, not equality: the sixty earlier comments must not be rebuilt because one was added.
  expect(held()?.comentarios?.[0]).toBe(first);
});

// The activity is never read here before the comment arrives, so its readable title shows that the
// net's password was used for the read that followed.
test('an unlocked activity stays readable after a pushed change, also one that was not held', async () => {
  const { dispatch, getState } = await signIn();
  dispatch(setDesencryptNetPassword({ idRed: demoNets.encrypted, password: DEMO_NET_KEY }));
  await comment(demoActivities.encrypted, { passwordDeCifrado: DEMO_NET_KEY });
  await expect.poll(() => getState().activities.activities[demoActivities.encrypted]?.titulo).toBe('Acta del consejo');
});

test('a like and a read mark that are refused are taken back', async () => {
  const { dispatch, held, idActividad } = await holding(demoActivities.two);
  sandbox.fail('actividades_setMeGustaActividad');
  sandbox.fail('actividades_setActividadLeida');
  // Not awaited yet, so that the next check sees the marks as shown before the server has
  // answered.
  const sent = [
    dispatch(setLikeMe({ idActividad, like: true })),
    dispatch(setRead({ idActividad, markAsReaded: true })),
  ];
  // The second value is whether the notification still counts as unread, so it turns false when
  // the activity is marked as read.
  const shown = () => [
    gustaAlUsuario(held(), accounts.regular),
    getNotificationsActivity(held()).includes('nuevo:3:2'),
  ];
  expect(shown()).toEqual([true, false]);
  await Promise.all(sent);
  expect(shown()).toEqual([false, true]);
});

// The text needs a second read after the acknowledgement. That fresh record must not overwrite the
// read mark and the notification id that the phone had.
test('acknowledging brings the text, and keeps the mark that shows it as read', async () => {
  const { dispatch, held, idActividad } = await holding(demoActivities.acknowledged);
  expect(held()?.textoApps).not.toContain('agosto');
  await dispatch(setRead({ idActividad, markAsReaded: true }));
  expect(held()).toMatchObject({
    textoApps: expect.stringContaining('agosto'),
    isReaded: true,
    idNotificacion: 'nuevo:3:7',
  });
});

test.each([
  ['thread', markActivityThreadAsReaded({ idActividad: demoActivities.acknowledged, idsNotificaciones: 'nuevo:3:7' })],
  ['net', deleteNotificationByNetAndGroup({ idRed: demoNets.oneWay })],
])('marking a whole %s as read brings the withheld text', async (_, mark) => {
  const { dispatch, held } = await holding(demoActivities.acknowledged);
  await dispatch(mark);
  // The follow-up read is started by the store after the mark and is not part of the awaited
  // dispatch, hence the poll.
  await expect.poll(() => held()?.textoApps).toContain('agosto');
});
