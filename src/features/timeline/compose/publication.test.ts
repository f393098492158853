/*
 * Runs publish against a sandbox server that can fail, lose answers or keep its pushes to itself,
 * and then checks both what was sent and what the store holds. Most cases sign in through
 * inThread, which loads one demo activity and offers its net and group as the place to publish.
 * The sandbox is shared by the tests, as is the basic text in written, which each case spreads and
 * alters. The last table needs no server, as getIdentities is a plain function.
 */
import { fakeServer } from '@test/fakeServer';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getActividad } from '@/features/activities/actions/reads';
import type { ActivityRecord } from '@/features/activities/records';
import { patience } from '@/service/echoes';
import { demoActivities } from '../../../../sandbox/features/activities/demoActivities';
import { demoGroups } from '../../../../sandbox/features/nets/demoNets';
import { type ComposerParams, getIdentities, recentPlaces } from './choices';
import { publish, type Written } from './publication';

const { sandbox, signIn } = await appOnSandbox();

const written: Written = { titulo: 'Título', content: '<p>Texto</p>', files: [], users: [] };

/**
 * The returned held is a function because the store replaces its records: each call reads the
 * activity as it is now, while place keeps the net and group from the first reading.
 */
async function inThread(who: 'manager' | 'regular', idActividad: number) {
  const store = await signIn(who);
  await store.dispatch(getActividad({ idActividad }));
  const held = () => store.getState().activities.activities[idActividad] as ActivityRecord;
  const place = { selectedNet: held().red, selectedGroup: held().grupo } as ComposerParams;
  return { ...store, held, place };
}

test('an edit deletes a removed file only once the server has taken the edit', async () => {
  const { dispatch, held, place } = await inThread('regular', demoActivities.withFiles);
  // Taken before the edit, since held() would show the shortened list afterwards.
  const files = held().ficheros ?? [];
  const edit = publish(
    { ...place, editData: { idActividad: held().idActividad, files } },
    { ...written, files: files.slice(1) },
  );
  // Just the first update fails, so the same action can be dispatched twice: first to see that no
  // file is deleted, then to see the edit go through.
  sandbox.fail('actividades_updateActividad', { times: 1 });
  await dispatch(edit);
  expect(sandbox.calls('ficheros_delFicheros')).toEqual([]);

  await dispatch(edit);
  // Index 1 is the second try. The file that stays is stored already, so there is nothing to
  // describe and the parameter is left out altogether.
  expect(sandbox.calls('actividades_updateActividad')[1]?.params).not.toHaveProperty('ficheros');
  expect(held()).toMatchObject({ titulo: 'Título', ficheros: [{ nombre: 'Esquema.png' }], historial: [{}] });
});

test('a publication whose answer was lost is found, and its place becomes a recent one', async () => {
  const { dispatch, getState, place } = await inThread('regular', demoActivities.none);
  const send = publish(place, { ...written, token: 'once' });
  // The server does publish here, but its answer never arrives. The result can be ok just because
  // the thread is then looked up by its title and text.
  sandbox.loseAnswer('actividades_addActividad', { times: 1 });
  expect((await dispatch(send)).ok).toBe(true);
  const list = { version: 2, numActividades: 2, idPersonaEscribe: 2 };
  const { arrayActividades } = await sandbox.callAs<{ arrayActividades: ActivityRecord[] }>(
    'manager',
    'actividades_getActividadEscritasPorPersona',
    list,
  );
  // Exactly one "Título" beside the older activity shows that looking it up did not publish it
  // twice.
  expect(arrayActividades.map(({ titulo }) => titulo)).toEqual(['Título', 'Replanteo de la cimentación']);
  // The place is stored without publish waiting for it, so the preference may come later than the
  // result.
  await expect.poll(() => recentPlaces(getState().user.userDefaults)[0]?.nombreGrupo).toBe('Estructura');
});

test.each([
  ['an activity', false],
  ['a comment', true],
])('%s without a token is published once, though neither answer nor push comes', async (_, isComment) => {
  patience.ms = 50;
  const { dispatch, held, place } = await inThread('regular', demoActivities.none);
  // With pushes muted and the answer lost, reading the place again is the way left to learn that
  // it was published.
  sandbox.mutePushes();
  sandbox.loseAnswer(isComment ? 'comentarios_addComentario' : 'actividades_addActividad', { times: 1 });
  // The escaped brackets make sure that a text with entities is still recognised as the one that
  // was sent.
  const send = publish(
    { ...place, ...(isComment && { activity: held() }) },
    { ...written, content: '<p>a &lt;b&gt;</p>' },
  );
  expect(await dispatch(send)).toMatchObject({ ok: true, data: expect.any(Number) });
});

test('the same comment again arrives too, where nobody could read the first one since', async () => {
  patience.ms = 50;
  const { dispatch, held, place } = await inThread('regular', demoActivities.none);
  const activity = held();
  const say = (token: string) => dispatch(publish({ ...place, activity }, { ...written, token }));
  sandbox.mutePushes();
  const readings = () => sandbox.calls('actividades_getActividadesDeIdsActividades').length;
  // While these readings are cut, the first comment is on the server but can't get into the store
  // by being read.
  const lift = sandbox.cut('actividades_getActividadesDeIdsActividades');
  const before = readings();
  expect(await say('one')).toMatchObject({ ok: true });
  // Lifting the cut before a reading was tried would let the first comment in, and the case would
  // no longer be tested.
  await expect.poll(readings).toBeGreaterThan(before);
  lift();
  // The second comment has the same text as the first. If the first were taken for it, publishing
  // would look done with one comment on the thread, hence the count of 2 below.
  sandbox.cut('comentarios_addComentario', { times: 1 });
  expect(await say('two')).toMatchObject({ ok: true });
  await expect.poll(held).toMatchObject({ comentarios: { length: 2 } });
});

test('a private thread reaches its one person', async () => {
  const { dispatch, held, place } = await inThread('manager', demoActivities.identity);
  const selectedIdentity = held().identidad ?? undefined;
  const sent = await dispatch(
    publish({ ...place, selectedIdentity, selectedUserNewThread: { idPersona: 2 } }, written),
  );
  const seenBy = (who: number) =>
    sandbox.callAs(who, 'actividades_getActividadesDeIdsActividades', {
      idsActividades: sent.ok && sent.data,
      cerradas: true,
    });
  // Person 2, for whom the thread was opened, sees it under the identity's name. Person 6 gets an
  // empty list for the same id.
  expect([await seenBy(2), await seenBy(6)]).toMatchObject([[{ identidad: { nombre: 'Dirección' } }], []]);
});

test('closing leaves its text as a comment, also without pushes', async () => {
  const { dispatch, held, place } = await inThread('regular', demoActivities.none);
  sandbox.mutePushes();
  await dispatch(publish({ ...place, activity: held(), close: true }, written));
  await expect.poll(held).toMatchObject({ cerrada: true, comentarios: [{ texto: '<p>Texto</p>' }] });
});

test('a shared form is copied into the chosen group', async () => {
  const { dispatch, held, place } = await inThread('regular', demoActivities.formOnly);
  const shareForm = { activity: held(), form: held().formulario ?? {} };
  // The chosen group replaces the one from place, so the copy has to turn up in a group other than
  // the form's own.
  const sent = await dispatch(publish({ ...place, selectedGroup: demoGroups.withForms, shareForm }, written));
  expect(await dispatch(getActividad({ idActividad: Number(sent.ok && sent.data) }))).toMatchObject({
    data: {
      grupo: { nombre: 'Seguridad y salud' },
      formulario: { plantillaFormulario: { nombre: 'Parte de obra' } },
    },
  });
});

test('a success that says "Error" is a refusal', async () => {
  const { dispatch, place } = await inThread('regular', demoActivities.none);
  fakeServer({ actividades_addActividad: () => 'Error: el grupo está cerrado' });
  expect(await dispatch(publish(place, written))).toMatchObject({
    failure: { kind: 'refused', text: 'Error: el grupo está cerrado' },
  });
});

const identities = (...ids: number[]) => ids.map((idIdentidad) => ({ idIdentidad }));
/**
 * Identity 0 means that the activity was written by the person as themselves.
 */
const byPerson = (idPersona: number) => ({ idActividad: 1, persona: { idPersona }, identidad: { idIdentidad: 0 } });

// The one who asks is person 7. Answering person 9 in a one-way net leaves out 0, so 3 is the one
// choice. Answering their own activity leaves nothing to choose, and they go on as themselves.
test.each([
  ['the group has none', [], [0, 5], undefined, []],
  ['the person holds another', [3], [0, 5], undefined, []],
  ['the person holds the group’s', [3], [0, 3, 5], undefined, [0, 3]],
  ['answering somebody in a one-way net', [3], [0, 3], byPerson(9), [3]],
  ['answering oneself there', [3], [0, 3], byPerson(7), []],
])('identities when %s', (_, ofGroup, ofPerson, activity, expected) => {
  const selectedGroup = {
    idGrupo: 1,
    identidadesGrupo: identities(...ofGroup),
    identidadesPersona: identities(...ofPerson),
  };
  const choices = { selectedNet: { idRed: 1, unidireccionalidad: true }, selectedGroup };
  expect(getIdentities(choices, { user: { idPersona: 7 }, activity })).toEqual(identities(...expected));
});
