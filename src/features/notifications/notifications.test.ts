/*
 * Runs the notifications feature against a sandbox server, from the store's actions down to the
 * notices that are shown. Most tests sign in through `quietly`, then either let a notification
 * arrive or fetch a waiting one with `pending`, dispatch the app's own actions and look at the
 * store, the notices or the calls that the sandbox received. Failures and races come from telling
 * the sandbox to cut, fail or hold an answer. The last tests need no server and check pure text
 * functions.
 */
import { accounts, appOnSandbox } from '@test/sandbox';
import { beforeEach, expect, test, vi } from 'vitest';
import { confirm } from '@/components/ui/overlays/confirm';
import { setRoute } from '@/core/navigation/routerSlice';
import type { AppStore } from '@/core/store/store';
import { setRead } from '@/features/activities/actions/marks';
import { notices } from '@/platform/notices';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { notify } from '../../../sandbox/features/notifications/ledger';
import { deleteNotification, getAllNotifications, getNotifications } from './actions';
import { setDeliveredNotificationsPayload } from './delivered';
import { answersOf } from './list/answers';
import { piecesOf } from './list/NotificationText';
import { showLocalPushNotification } from './localNotification';
import { generateEventCalendarNotificationAlert } from './notificationTexts';
import type { NotificationRecord } from './records';

// No dialog opens here. A test that reaches a question has to say beforehand what `confirm`
// resolves to.
vi.mock('@/components/ui/overlays/confirm', () => ({ confirm: vi.fn() }));

const { sandbox, signIn } = await appOnSandbox();
/**
 * A function, so that `expect.poll` reads the current notices at each try.
 */
const shown = () => window.quelva.notices.shown;

// Several tests compare the whole list of shown notices, so one left by an earlier test would
// break them.
beforeEach(() => notices.cancelAll());

/** No signal of the server starts a fetch of its own in between. */
async function quietly(who: 'manager' | 'regular') {
  sandbox.mutePushes();
  const store = await signIn(who);
  // The first fetch is the baseline: what already waits goes into the history without raising the
  // mark, and only what `arrive` adds afterwards counts as new.
  await store.dispatch(getNotifications());
  // Resolves once the fetch that follows the new notification is done, so a test can look at the
  // counters right after it.
  const arrive = (idTipoNotificaciones: number, id = '7') => {
    notify(sandbox.world, [accounts[who].idPersona], { idTipoNotificaciones, id, idPersonaEmite: 14, idRed: 1 });
    return store.dispatch(getNotifications());
  };
  return { ...store, arrive };
}

/**
 * Gives the first unread notification of a type, as it was when fetched. `record` stays that
 * snapshot while `now` reads the store again, which lets a test compare before and after. With
 * nothing pending `record` is undefined in spite of the cast.
 */
async function pending({ dispatch, getState }: AppStore, idTipoNotificaciones: number) {
  await dispatch(getAllNotifications({ stillWanted: () => true }, { idTipoNotificaciones, soloNoLeidas: true }));
  const { listed, allNotifications } = getState().notifications;
  const id = allNotifications?.[0] ?? '';
  return { record: listed[id] as NotificationRecord, now: () => getState().notifications.listed[id] };
}

test('a new personal notification becomes one notice, unless a delivered push named it', async () => {
  const { arrive } = await quietly('regular');
  // The push names message 170, so the first arrival below must stay silent and only message 7 may
  // give a notice.
  setDeliveredNotificationsPayload({ data: { payload: '{"category":7,"idMensaje":170,"body":"a las 7"}' } });
  await arrive(5, '170');
  await arrive(5, '7');
  // `toMatchObject` also compares the length of an array, so a second notice for message 170 would
  // fail this.
  await expect
    .poll(shown)
    .toMatchObject([
      { body: 'Elena Robles sent you a new private message', data: { category: 'message', idMensaje: '7' } },
    ]);
});

// Type 3 arrives while the chat is open and uses up its chance there. Back on the timeline the
// same notification is no longer new, so only type 4 raises the mark.
test('new content raises the mark only on the timeline, and has one chance', async () => {
  const { arrive, dispatch, getState } = await quietly('regular');
  dispatch(setRoute({ route: 'chat' }));
  await arrive(3);
  dispatch(setRoute({ route: 'timeline' }));
  await dispatch(getNotifications());
  expect(getState().notifications.newContent).toBe(false);
  await arrive(4);
  expect(getState().notifications.newContent).toBe(true);
});

test('an overtaken answer does not put older counters back', async () => {
  const { arrive, dispatch, getState } = await quietly('regular');
  const method = 'notificaciones_getNotificacionesPendientesDePersona';
  // Only one answer is held, so the fetch inside `arrive` gets through while the earlier one
  // waits.
  const [asked, lift] = [sandbox.calls(method).length, sandbox.holdAnswer(method, { times: 1 })];
  const late = dispatch(getNotifications());
  // The first request has to reach the sandbox before `arrive` sends its own, or the wrong one of
  // the two could be held.
  await expect.poll(() => sandbox.calls(method).length).toBe(asked + 1);
  await arrive(30);
  const newest = getState().notifications.numNotificationsByNotifications;
  lift();
  await late;
  // `toBe` compares identity: the late answer may not replace the totals even with equal ones.
  expect(getState().notifications.numNotificationsByNotifications).toBe(newest);
});

test('a list with another filter leaves the rows of the list beneath it', async () => {
  const store = await quietly('manager');
  const { record, now } = await pending(store, 8);
  await pending(store, 37);
  expect(record).toBeDefined();
  // The same object, not an equal one: fetching type 37 has to leave the record of type 8
  // untouched in `listed`.
  expect(now()).toBe(record);
});

test('a notification that could not be deleted stays pending and counted', async () => {
  const store = await quietly('manager');
  const bell = () => store.getState().notifications.numNotificationsByNotifications?.notifications ?? 0;
  const [before, { record, now }] = [bell(), await pending(store, 8)];
  // Both cuts are spent on the first delete, which therefore fails, and the second delete gets
  // through.
  sandbox.cut('notificaciones_deleteNotificacionesByIdNotificacion', { times: 2 });
  await store.dispatch(deleteNotification(record));
  expect([bell(), now()?.nueva]).toEqual([before, true]);
  await store.dispatch(deleteNotification(record));
  expect([bell(), now()?.nueva]).toEqual([before - 1, false]);
});

test("an activity's read mark lowers the counter at once, and a refusal gives it back", async () => {
  const { dispatch, getState } = await quietly('regular');
  const unread = () => getState().notifications.numNotificationsByNotifications?.activities;
  const before = unread();
  sandbox.fail('actividades_setActividadLeida');
  const refused = dispatch(setRead({ idActividad: demoActivities.two, markAsReaded: true }));
  // Looked at before the answer is awaited, because the counter must fall at the press and not
  // when the server replies.
  expect(unread()).toBe(Number(before) - 1);
  await refused;
  expect(unread()).toBe(before);
});

// The last column tells whether the invitation stays pending. A lost connection or a 502 decides
// nothing, so it can be answered again, while a refusal by the server settles it.
test.each([
  ['no answer', () => sandbox.cut('reuniones_aceptarInvitacion'), true],
  ['a busy server', () => sandbox.fail('reuniones_aceptarInvitacion', { http: 502, error: null }), true],
  ['a refusal', () => sandbox.fail('reuniones_aceptarInvitacion'), false],
])("after %s a meeting's invitation is kept: %s", async (_, fault, kept) => {
  const store = await quietly('manager');
  const { record, now } = await pending(store, 37);
  fault();
  // `answersOf` can give nothing for a record, and the plain action keeps `dispatch` supplied with
  // an argument in that case.
  await store.dispatch(answersOf(record)?.accept(record, '') ?? { type: 'RESET' });
  expect(now()?.nueva).toBe(kept);
});

test.each([
  [true, { nueva: false, estado: 'ACEPTADA' }, ['0', '1']],
  [false, { nueva: true }, ['0']],
])('an invitation with alarms that collides, insisting: %s', async (insists, after, ignoring) => {
  const store = await quietly('manager');
  const { record, now } = await pending(store, 29);
  // The first question is always confirmed. The second comes after the collision, and its answer
  // decides whether the invitation is sent again.
  vi.mocked(confirm).mockResolvedValueOnce(true).mockResolvedValueOnce(insists);
  await store.dispatch(answersOf(record)?.accept(record, 'Allí estaré') ?? { type: 'RESET' });
  const sent = sandbox.calls('calendar_aceptarInvitacionAEvento').map(({ params }) => params);
  // The flag is brought to "0" or "1" whether it was sent as a boolean or a number. Insisting
  // gives two calls, the second with the check ignored, and giving up leaves just the first.
  expect(sent.map(({ ignorarComprobacion }) => String(Number(ignorarComprobacion)))).toEqual(ignoring);
  // The repeated call has to carry the alarms and the reason too, not only the first one. `every`
  // cannot pass on an empty list here, as the line above requires at least one call.
  expect(sent.every(({ copiarAlarmas, motivoAceptacion }) => Number(copiarAlarmas) && motivoAceptacion)).toBe(true);
  expect(now()).toMatchObject(after);
});

// Where the third column is undefined, the answer settles the notification without leaving an
// `estado` on it.
test.each([
  [1, 'reject', 'RECHAZADA'],
  [15, 'accept', undefined],
  [15, 'reject', undefined],
  [29, 'reject', 'RECHAZADA'],
  [37, 'reject', undefined],
  [51, 'accept', 'ACEPTADA'],
  [51, 'reject', undefined],
] as const)('type %i: %s settles it on the server and in the list', async (type, answer, estado) => {
  const store = await quietly('manager');
  const { record, now } = await pending(store, type);
  vi.mocked(confirm).mockResolvedValue(true);
  await store.dispatch(answersOf(record)?.[answer](record, '') ?? { type: 'RESET' });
  expect(now()).toMatchObject({ nueva: false, estado });
  // Asks the server again: if the first pending one of this type were still the same, only the
  // list in the app would have changed.
  expect((await pending(store, type)).record?.idNotificacion).not.toBe(record.idNotificacion);
});

test('a request that was accepted on another device shows that after a refused press', async () => {
  const store = await quietly('manager');
  const { record, now } = await pending(store, 51);
  // Accepts the chat behind the store's back, so the record in the list still counts as pending
  // when it is rejected below.
  await sandbox.callAs('manager', 'chats_aceptarNuevoChat', { idChat: record.id });
  vi.mocked(confirm).mockResolvedValue(true);
  await store.dispatch(answersOf(record)?.reject(record, '') ?? { type: 'RESET' });
  expect(now()).toMatchObject({ nueva: false, estado: 'ACEPTADA' });
});

/**
 * The chat's id equals its type, so each type stands for one chat. The text is the message's id in
 * bold, which shows in the notice as the bare number, and `more` comes last so that it can
 * override any field of the message.
 */
const chatNews = (idTipoChat: number, idMensajeChat: number, more = {}) =>
  ({
    type: 'chat',
    data: {
      chat: { idChat: idTipoChat, idTipoChat, nombre: 'Obra' },
      message: {
        idMensajeChat,
        idTipoChat,
        persona: { nombre: 'Ana', apellido1: 'Ruiz' },
        texto: `<b>${idMensajeChat}</b>`,
        ...more,
      },
    },
  }) as const;

test("a group's messages that come together get one summary, and a repeated one shows once", async () => {
  await quietly('regular');
  // All three start at once, with message 2 given twice, so neither the summary nor the repeated
  // message can count on an earlier call being finished.
  await Promise.all([1, 2, 2].map((id) => showLocalPushNotification(chatNews(2, id))));
  expect(shown().map(({ title, body, group }) => [title, body, group?.role])).toEqual([
    ['@Obra', '', 'summary'],
    ['Ana Ruiz', '1', 'member'],
    ['Ana Ruiz', '2', 'member'],
  ]);
});

test('a private chat has one notice, which a picture replaces and nobody indisposed gets', async () => {
  await quietly('regular');
  // Message 1 is missing from the texts expected below, because a person in state 1 gets no
  // notice.
  await showLocalPushNotification({ ...chatNews(1, 1), userState: { idEstadoPersona: 1 } });
  await showLocalPushNotification(chatNews(1, 2));
  await showLocalPushNotification(chatNews(1, 3, { fichero: { idFichero: 9, extension: 'pdf' } }));
  // One notice holds both messages as a conversation. The PDF adds a line with an attachment
  // prefix, not a picture.
  expect(shown().map(({ conversation }) => conversation?.messages.map(({ text }) => text))).toEqual([
    ['2', '📎 Attachment: 3'],
  ]);
  // A PNG turns the chat's notice into one with a picture. The list still has a single entry, so
  // the conversation is gone.
  await showLocalPushNotification(chatNews(1, 4, { fichero: { idFichero: 9, extension: 'png' } }));
  expect(shown()).toMatchObject([{ body: '4', picture: expect.stringContaining('idFichero=9') }]);
});

test('the notice of a message has its words and lines, and no markup', async () => {
  await quietly('regular');
  // The `<br>` must become a line break and `&lt;` a plain "<". Decoding before the tags are
  // removed would turn "<b" into the start of a tag and lose text.
  const [news, textoPlano] = [chatNews(1, 1), 'a&lt;b<br>c'];
  await showLocalPushNotification({ ...news, data: { ...news.data, textoPlano } });
  const payload = { category: 14, body: textoPlano, chat: { idChat: 7, idTipoChat: 1 } };
  // The same text by the other route, a flat payload handled in the background, must read the
  // same.
  await showLocalPushNotification({ data: payload, isInBackground: true });
  expect(shown().map(({ body }) => body)).toEqual(['a<b\nc', 'a<b\nc']);
  // Without `textoPlano` the body comes from the message's own `texto`, freed of its bold tags.
  await showLocalPushNotification(chatNews(1, 8));
  expect(shown().map(({ body }) => body)).toContain('8');
});

// A note comes as JSON or as HTML. The title becomes the body, and where it is empty the text
// takes its place, without tags.
test.each([
  ['{"titulo":"Visita","texto":"<p>Jueves</p>","color":"pink"}', 'Visita'],
  ['{"titulo":"","texto":"<ul><li>Piedra</li></ul>"}', 'Piedra'],
  ["<span class='titulo'><b>Acabados</b></span></br></br>Roble", 'Acabados'],
])('the notice of the shared note %s', async (texto, body) => {
  await quietly('regular');
  const news = chatNews(1, 1, { tipo: 6, texto });
  await showLocalPushNotification({ ...news, data: { ...news.data, textoPlano: texto } });
  expect(shown()).toMatchObject([{ body }]);
});

// Tags match in any case, and bold inside bold gives one piece. An `<i>` that is never closed
// stays as text, a line break within the square brackets is dropped, and a mention keeps its inner
// dot but not the comma after it.
test.each([
  [
    '<STRONG>a <b>b</b></STRONG><br><i>c',
    [
      ['a b', 'bold'],
      ['\n<i>c', undefined],
    ],
  ],
  [
    'Cita:[a\nb] @José.Gil,',
    [
      ['Cita:[ab] ', undefined],
      ['@José.Gil', 'mention'],
      [',', undefined],
    ],
  ],
])('the text %j', (source, pieces) => {
  expect(piecesOf(source).map(({ text, look }) => [text, look])).toEqual(pieces);
});

// Covers singular and plural, both spellings of the minute, and an unknown unit and action, which
// leave their places empty.
test.each([
  [{ cantidad: 1, unidad: 'H', accion: 'TELEFONO' }, '1 hour before (Quelva Phone )'],
  [{ cantidad: 2, unidad: 'D', accion: 'DISPLAY' }, '2 days before (Message )'],
  [{ cantidad: 5, unidad: 'M', accion: 'DISPLAY' }, '5 minutes before (Message )'],
  [{ cantidad: 1, unidad: 'm', accion: 'DISPLAY' }, '1 minute before (Message )'],
  [{ cantidad: 3, unidad: '?', accion: '?' }, '3  ( )'],
])('the alarm %j', (alarm, text) => {
  expect(generateEventCalendarNotificationAlert(alarm)).toBe(text);
});
