/*
 * Plays both ends of a channel: connect records what the app's end delivers, and fromPage speaks
 * as the page, in JSON text.
 */
import { expect, test, vi } from 'vitest';
import { createChannel } from './channel';

function connect() {
  const delivered: { id?: number; message: unknown }[] = [];
  const onMessage = vi.fn();
  const channel = createChannel('key', (text) => delivered.push(JSON.parse(text)));
  // The fields are spread last, so a test can replace the right key with a wrong one.
  const fromPage = (fields: object) => channel.receive(JSON.stringify({ key: 'key', ...fields }), { onMessage });
  return { channel, delivered, onMessage, fromPage };
}

test('what is sent before the page listens arrives afterwards, in order', () => {
  const { channel, delivered, fromPage } = connect();
  channel.post(1);
  channel.post(2);
  expect(delivered).toEqual([]);
  fromPage({ kind: 'ready' });
  channel.post(3);
  expect(delivered.map(({ message }) => message)).toEqual([1, 2, 3]);
});

test('only messages with the key of the document count', () => {
  const { channel, onMessage, fromPage } = connect();
  fromPage({ key: 'another', kind: 'message', message: 'forged' });
  // Text that parses to null, broken JSON and no text at all must be dropped without throwing.
  for (const noise of ['null', '{', undefined]) channel.receive(noise, { onMessage });
  fromPage({ kind: 'message', message: 'true' });
  expect(onMessage.mock.calls).toEqual([['true']]);
});

test('a request fails when the page throws or goes away', async () => {
  const { channel, delivered, fromPage } = connect();
  fromPage({ kind: 'ready' });
  const [thrown, unanswered] = [channel.request('a'), channel.request('b')];
  // The id taken from the first delivery ties the error to request a, which leaves b pending for
  // close to reject.
  fromPage({ kind: 'answer', id: delivered[0]?.id, error: 'no canvas' });
  channel.close();
  await expect(thrown).rejects.toThrow('no canvas');
  await expect(unanswered).rejects.toThrow('closed');
});
