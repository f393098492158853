/*
 * Checks how background pushes become local notices: the channel, text and id they get, the
 * payloads that show nothing, and the effect of signing out. The setup stores credentials first,
 * because the handler ignores pushes without a person id, and then clears earlier notices. Results
 * are read from the notices recorded on `window.quelva`.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { clearDatabase, initDatabase, setCredentials } from '@/core/LocalStore';
import { endSessionScope } from '@/core/sessionScope';
import { cancelDeliveredNotifications, cancelNotificationsBackground } from '@/core/utils/clearNotices';
import { notices } from '@/platform/notices';
import { onMessageReceived } from './backgroundPush';
import { deliveredNotificationsPayload } from './delivered';

/**
 * The payload is a JSON text inside `data`, since the handler does the parsing itself.
 */
const dataPush = (payload: object) => ({ messageId: 'm1', data: { payload: JSON.stringify(payload) } });
const shown = () => window.quelva.notices.shown;

beforeEach(async () => {
  initDatabase();
  await setCredentials({ token: 'token', idPersona: 5 });
  await cancelNotificationsBackground();
});

// The rows hold a payload, the expected channel and a part of the expected notice. `{ya}` isn't
// valid JSON, so that body is shown as it came.
it.each([
  [{ category: 5, body: 'Hola' }, 'quelva-default', { body: 'Hola', data: { category: '5' } }],
  [{ category: '14', notifee_options: { body: 'Hola' } }, 'quelva-default', { body: 'Hola' }],
  [{ category: 43, body: '{"nombre":"Pausa"}', chat: { idTipoChat: 2 } }, 'group-quelva-chat', { body: 'Pausa' }],
  [{ category: 14, body: '{"titulo":"","texto":"Roble"}' }, 'private-quelva-chat', { body: 'Roble' }],
  [{ category: 14, body: '{ya}' }, 'private-quelva-chat', { body: '{ya}' }],
  [
    { category: 14, body: 'Hola', chat: { idChat: 7, idTipoChat: 1 } },
    'private-quelva-chat',
    { id: 'private-quelva-chat-7', data: { idChat: 7, messageId: 'm1' } },
  ],
])('shows %j on %s', async (payload, channel, notice) => {
  await onMessageReceived(dataPush({ title: 'Ana', ...payload }));
  expect(shown().at(-1)).toMatchObject({ title: 'Ana', channel: { id: channel }, ...notice });
});

// `null`, `0` and `""` are valid JSON but don't parse to an object, so they take another path than
// the text that fails to parse.
it.each(['', 'no JSON', 'null', '0', '""'])('shows nothing for the payload %j', async (payload) => {
  await onMessageReceived({ data: { payload } });
  expect(shown()).toEqual([]);
});

it('shows nothing after the sign-out', async () => {
  // The push itself would be shown; it is the loss of the credentials that stops it.
  await clearDatabase();
  await onMessageReceived(dataPush({ title: 'Ana' }));
  expect(shown()).toEqual([]);
});

it('only remembers, for this session, a push that the system displays itself', async () => {
  // Without a payload there is nothing to remember, so just the second push leaves its text.
  await onMessageReceived({ notification: {} });
  await onMessageReceived({ notification: {}, ...dataPush({ id: 9 }) });
  expect([shown(), deliveredNotificationsPayload]).toEqual([[], ['{"id":9}']]);
  endSessionScope('signOut');
  expect(deliveredNotificationsPayload).toEqual([]);
});

it('survives a notice that the system refuses', async () => {
  vi.spyOn(notices, 'show').mockRejectedValue(new Error('refused'));
  await expect(onMessageReceived(dataPush({ title: 'Ana' }))).resolves.toBeUndefined();
});

it('keeps the badge on a return to the app and clears it at sign-out', async () => {
  await Promise.all([notices.setBadge(3), onMessageReceived(dataPush({ title: 'Ana' }))]);
  // Clearing the delivered notices leaves the count of 3 alone; the later call is what sets it to
  // 0.
  await cancelDeliveredNotifications();
  expect(window.quelva.notices).toMatchObject({ shown: [], badge: 3 });
  await cancelNotificationsBackground();
  expect(window.quelva.notices.badge).toBe(0);
});
