/*
 * Checks the local store through its public functions, and looks behind them with raw, secureStore
 * and localStorage to see what was really kept. The tests share one module instance, so what it
 * holds in memory passes from one to the next. The first test needs the store unopened. All others
 * sit in a block that opens and wipes it before each of them.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { device } from '@/platform/device';
import { keyValue } from '@/platform/keyValue';
import { secureStore } from '@/platform/secureStore';
import { widgetStorage } from '@/platform/widgetStorage';
import * as LocalStore from './LocalStore';
import { getPinCode, setPinCode } from './storage/secure';
import { unsentStore } from './storage/unsent';

const raw = keyValue.open();
const login = { token: 'secret-token', idPersona: 5, idEntorno: 2, interno: 1, SESSION_ID: 's1' };
const drafts = unsentStore('draft');
const everythingStored = () => JSON.stringify({ ...localStorage });

// Has to stay ahead of the block below, since nothing here closes the store again once
// initDatabase has run.
it('reads nothing and writes nothing before it is opened', () => {
  LocalStore.setDeviceToken('push');
  expect(localStorage.length).toBe(0);
  expect([LocalStore.getUserLogged(), drafts.all(5)]).toEqual([{}, []]);
});

describe('once opened', () => {
  beforeEach(async () => {
    LocalStore.initDatabase();
    await LocalStore.clearDatabase();
  });

  describe('credentials', () => {
    it('merges overlapping changes in turn, keeping what is not given', async () => {
      // The three calls start without waiting for each other. The 0 replaces interno 1, so zero
      // counts as given, while the empty token leaves 'secret-token' in place.
      await Promise.all([
        LocalStore.setCredentials(login),
        LocalStore.setCredentials({ interno: 0, idsEntornosPersona: '2,3' }),
        LocalStore.setCredentials({ token: '', idEntorno: 3 }),
      ]);
      expect(await LocalStore.getCredentials()).toEqual({
        TOKEN: 'secret-token',
        idPersona: 5,
        idEntornoPersona: 3,
        idsEntornosPersona: '2,3',
        interno: 0,
        SESSION_ID: 's1',
      });
    });

    it('ignores a keychain entry left by an earlier installation', async () => {
      // Written past setCredentials, so the store has noted nothing about it. A phone's keychain
      // can outlive the app, and such an entry must not sign anyone in.
      await secureStore.set('credentials', '{"TOKEN":"old"}', 'always');
      expect(await LocalStore.getUserCredentialsToRequest()).toBeNull();
    });

    it('moves a plain entry into the keychain with the next change', async () => {
      raw.set('credentials', '{"TOKEN":"plain","idPersona":5,"other":1}');
      await LocalStore.setCredentials({ idEntorno: 2 });
      // Compares the exact text, so the order of the keys counts too. The key "other" is not
      // carried over.
      expect(await secureStore.get('credentials')).toBe('{"TOKEN":"plain","idPersona":5,"idEntornoPersona":2}');
      expect(raw.getString('credentials')).toBeUndefined();
    });

    it('keeps the running session when the keychain refuses to write', async () => {
      // Every write fails from here on, so the second change can only build on what the first left
      // in memory: its token, now with idEntorno 3.
      vi.spyOn(secureStore, 'set').mockRejectedValue(new Error('locked'));
      await LocalStore.setCredentials(login);
      await LocalStore.setCredentials({ idEntorno: 3 });
      expect(await LocalStore.getUserCredentialsToRequest()).toMatchObject({ TOKEN: login.token, idEntornoPersona: 3 });
    });

    it('keeps a failed keychain read for one report', async () => {
      vi.spyOn(secureStore, 'get').mockRejectedValue(new Error('locked'));
      expect(await LocalStore.getCredentials()).toBeNull();
      expect(LocalStore.getError()).toMatchObject({
        ws: 'no_ws_getCredentialsFromStorage',
        message: { message: 'locked' },
      });
      // Reading the error takes it away, so the same failure is not reported twice.
      expect(LocalStore.getError()).toBeUndefined();
    });

    it('gives the widget the session and takes it back with the wipe', async () => {
      const [set, clear] = [vi.spyOn(widgetStorage, 'set'), vi.spyOn(widgetStorage, 'clear')];
      await LocalStore.setCredentials(login);
      expect(set).toHaveBeenCalledWith('dataToWidgetRequest', {
        urlBase: location.origin,
        defaultRequestParams: await secureStore.get('credentials'),
      });
      await LocalStore.clearDatabase();
      // The spies were set after the wipe in beforeEach, so the clear seen here is the one just
      // asked for.
      expect(clear).toHaveBeenCalledAfter(set);
    });
  });

  describe('the wipe', () => {
    // Each await lets one round of microtasks pass, which makes the count a measure of how far
    // other promises have got.
    const ticks = async (count: number) => {
      for (let tick = 0; tick < count; tick++) await Promise.resolve();
    };

    it('wins over a change or a read at whatever step they have reached', async () => {
      const save = secureStore.set;
      // Stretches each write by ten ticks, so that the delays of 0 to 39 below can land the wipe
      // before, within and after it.
      vi.spyOn(secureStore, 'set').mockImplementation((...entry) => ticks(10).then(() => save(...entry)));
      for (let delay = 0; delay < 40; delay++) {
        const earlier = [LocalStore.setCredentials(login), LocalStore.getUserCredentialsToRequest()];
        await ticks(delay);
        // The last change is asked for while the wipe is still running, and is expected to be lost
        // like the earlier ones.
        await Promise.all([...earlier, LocalStore.clearDatabase(), LocalStore.setCredentials(login)]);
        expect([everythingStored(), await LocalStore.getUserCredentialsToRequest()]).toEqual(['{}', null]);
      }
      // Once the wipe has ended, credentials are accepted again.
      await LocalStore.setCredentials(login);
      expect(await LocalStore.getCredentials()).toMatchObject({ TOKEN: login.token });
    });

    it.each([
      [true, 1],
      [false, 0],
    ])('with keepWriting %s leaves %i drafts, the PIN and nothing else', async (keepWriting, left) => {
      await Promise.all([LocalStore.setCredentials(login), setPinCode('1234')]);
      LocalStore.setUserData({ idPersona: 5 });
      drafts.set(5, 'a', {});
      await LocalStore.clearDatabase({ keepWriting });
      expect(drafts.all(5)).toHaveLength(left);
      expect(await getPinCode()).toBe('1234');
      // One entry is the PIN's. With keepWriting the draft makes it 1 + 1 = 2, without it 0 + 1 =
      // 1.
      expect(localStorage.length).toBe(left + 1);
    });

    it('is asked for once', () => {
      LocalStore.setNeedDestroyDatabase();
      expect([LocalStore.getNeedDestroyDatabase(), LocalStore.getNeedDestroyDatabase()]).toEqual([true, false]);
    });
  });

  it("lists one person's drafts, skipping only the unreadable one", () => {
    raw.set('unsent.draft.5.broken', '{');
    // 15 and 51 both contain a 5, so a key match that ignored the dots around the id would list
    // their drafts as well.
    for (const idPersona of [5, 15, 51]) drafts.set(idPersona, 'a', { of: idPersona });
    expect(drafts.all(5)).toEqual([{ of: 5 }]);
  });

  it('asks the device for its user agent until it has told it once', async () => {
    // The first call fails and keeps nothing, the second asks again and stores the answer, the
    // third finds it in memory: two questions for three calls. An earlier test that fetched the
    // user agent would upset this, as the wipe does not clear that memory.
    const ask = vi.spyOn(device, 'userAgent').mockRejectedValueOnce(new Error('no')).mockResolvedValue('Phone/1');
    expect(await LocalStore.getUserAgent()).toBe('Unknown (QuelvaApp)');
    await LocalStore.getUserAgent();
    expect(await LocalStore.getUserAgent()).toBe('Phone/1 (QuelvaApp)');
    expect(ask).toHaveBeenCalledTimes(2);
  });
});
