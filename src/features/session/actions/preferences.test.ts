/*
 * Checks how counted emoji uses reach the server: held back during a burst, added to the loaded
 * counts and dropped when the session ends. One set-up gives each test a signed-in store, a fake
 * server and a clock to move past the pause. The last test checks how damaged emojis are mended on
 * loading.
 */
import { fakeServer } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { getEmojisMoreUsed } from '@/components/editor/emoji/emojiUses';
import { leaveSession } from '@/service/leaveSession';
import { type EmojiCounts, emojiCountsOf } from '../emojiCounts';
import { getUserDefaults, updateEmojisMoreUsed } from './preferences';

const used = (id: string, count: number) => ({ id, count, timestamp: 1 });

async function setUp(mas_usados: EmojiCounts) {
  const { dispatch, getState } = await signedInStore();
  const server = fakeServer({ userDefaults_get: () => ({ data: { emoji_stats: { mas_usados } } }) });
  // `Date` stays real, so timestamps vary, and `sent` keeps only the counts.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const sent = () =>
    server.callsTo('userDefaults_setPreferencia').map(({ params }) => {
      const counts: EmojiCounts = JSON.parse(String(params.valor));
      return Object.fromEntries(Object.entries(counts).map(([emoji, { count }]) => [emoji, count]));
    });
  async function use(emoji: string, pause: number) {
    dispatch(updateEmojisMoreUsed({ emoji }));
    await vi.advanceTimersByTimeAsync(pause);
  }
  return { load: () => dispatch(getUserDefaults()), getState, sent, use };
}

test('a burst of emojis is sent once, on top of the counts before it', async () => {
  const { load, sent, use } = await setUp({ '👍': used('👍', 4), '🎉': used('🎉', 1) });
  await load();
  // Each pause is 1 ms short of the 2000 ms wait, so after 5997 ms nothing has been sent.
  for (const emoji of ['👍', '🙂', '👍']) await use(emoji, 1999);
  expect(sent()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  await use('🙂', 2000);
  await vi.waitFor(() =>
    expect(sent()).toEqual([
      { '👍': 6, '🎉': 1, '🙂': 1 },
      { '👍': 6, '🎉': 1, '🙂': 2 },
    ]),
  );
});

test("uses wait for the account's own preferences, and never pass to another account", async () => {
  const { load, sent, use } = await setUp({ '👍': used('👍', 4) });
  await load();
  // Shorter than the pause, so this use is still unsent when the session ends.
  await use('🎉', 1000);
  leaveSession('switch');
  // The pause runs out here, but no tree is loaded for the new session. The use waits for `load`,
  // which sends 4 + 1 = 5.
  await use('👍', 5000);
  expect(sent()).toEqual([]);
  await load();
  await vi.waitFor(() => expect(sent()).toEqual([{ '👍': 5 }]));
});

test('damaged emojis are mended for the picker, and keep their key in the tree', async () => {
  const { load, getState } = await setUp({ '👍\uFFFD': used('👍\uFFFD', 2) });
  await load();
  expect(getEmojisMoreUsed()).toEqual([{ id: '👍', cont: 2, timestamp: 1 }]);
  expect(emojiCountsOf(getState().user.userDefaults)).toEqual({ '👍\uFFFD': used('👍', 2) });
});
