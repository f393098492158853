import { onSessionEnd } from '@/core/sessionScope';
import type { Action, ActionType, RootState } from '@/core/store/store';
import type { ServerAction } from './callServer';
import { inTurn } from './inTurn';
import { noteNewerChanges } from './newerChanges';

type Change = {
  /** Names the value that changes, such as `like:${idActividad}`. */
  key: string;
  /** Both set the value outright; neither toggles or counts. */
  show: Action;
  /** Given the store as it is before `show`. */
  undo: Action | ((state: RootState) => Action | undefined);
  /** The action types by which a push brings this value: what they brought meanwhile is not undone. */
  keepPushed?: readonly ActionType[];
};

type Unconfirmed = { last: Change; confirmed?: Action; pushed: ReturnType<typeof noteNewerChanges> };

const unconfirmed = new Map<string, Unconfirmed>();

onSessionEnd(() => {
  for (const { pushed } of unconfirmed.values()) pushed.stop();
  unconfirmed.clear();
});

/**
 * Shows a change at once. Changes of one value are sent in turn, and when the last of them fails, the value goes
 * back to the last one that the server confirmed.
 */
export const optimistically =
  <Result>(asked: Change, call: ServerAction<Result>): ServerAction<Result> =>
  async (dispatch, getState) => {
    const change = { ...asked };
    const { key, show, undo, keepPushed = [] } = change;
    const notePushes = () => noteNewerChanges(keepPushed, dispatch);
    const value = unconfirmed.get(key) ?? {
      last: change,
      confirmed: typeof undo === 'function' ? undo(getState()) : undo,
      pushed: notePushes(),
    };
    value.last = change;
    unconfirmed.set(key, value);
    value.pushed.unnoted(() => dispatch(show));

    const outcome = await dispatch(inTurn(key, call));
    if (unconfirmed.get(key) !== value) return outcome;
    if (outcome.ok) {
      value.pushed.stop();
      value.confirmed = show;
      if (value.last !== change) {
        value.pushed = notePushes();
        // The answer may have stored the older value.
        value.pushed.unnoted(() => dispatch(value.last.show));
      }
    }
    if (value.last === change) {
      unconfirmed.delete(key);
      if (!outcome.ok) value.pushed.putUnder(() => value.confirmed && dispatch(value.confirmed));
    }
    return outcome;
  };
