import { refreshEmojisMoreUsed } from '@/components/editor/emoji/emojiUses';
import { onSessionEnd, sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { callServer, type ServerAction } from '@/service/callServer';
import { type EmojiCounts, emojiCountsOf, withCleanEmojiIds, withCleanKeys, withUses } from '../emojiCounts';
import type { PreferenceChange } from '../profileCases';
import type { PreferenceTree } from '../records';
import { userSlice } from '../userSlice';

const { actions } = userSlice;

const EMOJI_PAUSE_MS = 2000;

type Preference = {
  clave: string;
  path: string;
  valor: unknown;
  type: 'object';
  /** Without it the server stores the value, but the tree in the store stays as it is. */
  op?: 'set' | 'push';
  /** Where "push" inserts, and how many entries the list keeps. */
  position?: number;
  slice?: number;
};

let unsentUses: EmojiCounts = {};
let cancelSending: (() => void) | undefined;
/** The store can't tell: after a switch it holds the former account's tree until the new one is in. */
let treeIsLoaded = false;

onSessionEnd(() => {
  unsentUses = {};
  treeIsLoaded = false;
});

export const getUserDefaults = (): ServerAction<PreferenceTree> => async (dispatch) => {
  const pick = (answer?: { data?: PreferenceTree }) => withCleanEmojiIds(answer?.data ?? {});
  const outcome = await dispatch(
    callServer('userDefaults_get', {}, { pick, store: actions.USER_DEFAULTS_GET_SUCCESS }),
  );
  if (outcome.ok) {
    treeIsLoaded = true;
    refreshEmojisMoreUsed(withUses(withCleanKeys(emojiCountsOf(outcome.data)), unsentUses));
    dispatch(sendEmojiUses());
  }
  return outcome;
};

export const setUserDefaultsPreference = (preference: Preference) =>
  callServer<PreferenceChange>(
    'userDefaults_setPreferencia',
    { ...preference, valor: JSON.stringify(preference.valor) },
    { store: actions.USER_DEFAULTS_SET_PREFERENCE },
  );

/** The call replaces all of the server's counts, so it must wait until they are known. */
const sendEmojiUses = (): Thunk => (dispatch, getState) => {
  const { userDefaults } = getState().user;
  if (!treeIsLoaded || !userDefaults || !Object.keys(unsentUses).length) return;
  const valor = withUses(emojiCountsOf(userDefaults), unsentUses);
  const change = { clave: 'emoji_stats', path: 'mas_usados', valor };
  unsentUses = {};
  dispatch(actions.USER_DEFAULTS_SET_PREFERENCE({ ...change, op: 'set' }));
  void dispatch(setUserDefaultsPreference({ ...change, type: 'object' }));
};

/** Counts one use. A burst of them goes to the server in one call. */
export const updateEmojisMoreUsed =
  ({ emoji }: { emoji: string }): Thunk =>
  (dispatch) => {
    unsentUses = withUses(unsentUses, { [emoji]: { id: emoji, count: 1, timestamp: Date.now() } });
    cancelSending?.();
    cancelSending = sessionTimeout(() => dispatch(sendEmojiUses()), EMOJI_PAUSE_MS);
  };
