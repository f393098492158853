import type { RootState } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import { DONE, type ServerAction } from './callServer';

const READING_MS = 3000;

/** For a reading before or after a write: its lost answer must neither keep the write from leaving, nor hide it. */
export const surely =
  <Read>(read: ServerAction<Read>): ServerAction<Read> =>
  async (dispatch) => {
    const outcome = await dispatch(read);
    return !outcome.ok && outcome.failure.kind === 'noAnswer' ? dispatch(read) : outcome;
  };

/** For the reading that shows a write: nobody waits for one that stalls, and it goes on behind. */
export const soon =
  <Read>(read: ServerAction<Read>): ServerAction<Read | undefined> =>
  (dispatch) =>
    Promise.race([dispatch(surely(read)), sleep(READING_MS).then(() => DONE)]);

/** A write's push may never come, so what it has changed is read again. A write that held never fails by that. */
export const thenRead =
  <Result>(write: ServerAction<Result>, read: ServerAction): ServerAction<Result> =>
  async (dispatch) => {
    const outcome = await dispatch(write);
    if (outcome.ok) await dispatch(soon(read));
    return outcome;
  };

/**
 * For a write that makes something: reads its list first if nobody has. Only then does a look-up after a lost answer know
 * what is new, so without an answer to the reading nothing is sent.
 */
export const afterReading =
  <Result>(
    isRead: (state: RootState) => boolean,
    read: ServerAction,
    write: ServerAction<Result>,
  ): ServerAction<Result> =>
  async (dispatch, getState) => {
    const listed = isRead(getState()) ? DONE : await dispatch(surely(read));
    if (listed.ok || listed.failure.kind === 'refused') return dispatch(write);
    dispatch({ type: 'SAVE_FAILED', data: listed.failure });
    return listed;
  };

/** Lists as they were before a write that added to them: they can't tell what is new. */
export const outdated = new WeakSet<object>();

/**
 * For a write that adds to a list whose entries tell no exact time. Where the list could not be read since the last one,
 * that one would pass for this, as files come with the same words each time. So the list is read first, if that is soon.
 */
export const addingTo =
  <Result>(
    listOf: (state: RootState) => object | undefined,
    read: ServerAction,
    write: ServerAction<Result>,
  ): ServerAction<Result> =>
  async (dispatch, getState) => {
    if (outdated.has(listOf(getState()) ?? {})) await dispatch(soon(read));
    const known = listOf(getState());
    const outcome = await dispatch(write);
    if (outcome.ok && known) outdated.add(known);
    return outcome;
  };
