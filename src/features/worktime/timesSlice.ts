/*
 * Keeps the chronometers of the store: one table of records by id, lists of ids that point into
 * it, and the notes of each chronometer. The cases replace what they change by new objects, and
 * the cache of running chronometers relies on that. Some cases stand in groups, so that the
 * exported lists of action types follow from the groups. Running ones are read through selectors
 * that leave out other persons' chronometers.
 */
import { typeEntities } from '@/components/ui/EntitiesUtils';
import type { Flag } from '@/core/records';
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import type { ActionType } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import type { ChronometerNoteRecord, ChronometerRecord, Measured } from './records';
import { instantOf } from './timeTexts';

interface TimesState {
  /** Every chronometer held, once, by its id. Other persons' are among them: read running ones through `runningTimes`. */
  timesObj: Record<string, ChronometerRecord>;
  /** The person's own list, in the server's order. */
  times: Id[];
  timesByView: Record<string, Id[]>;
  notes: Record<string, ChronometerNoteRecord[]>;
}

type Times = { times: ChronometerRecord[] };
type Change = Pick<ChronometerRecord, 'idCronometro'> & Partial<ChronometerRecord>;

const initial: TimesState = { timesObj: {}, times: [], timesByView: {}, notes: {} };

const idsOf = (times: ChronometerRecord[]) => times.map((time) => time.idCronometro);
/**
 * Compares ids as text and keeps the first place but the last form: 7, 8, '7' gives '7', 8.
 */
const distinct = (ids: Id[]) => [...new Map(ids.map((id) => [String(id), id])).values()];

/**
 * Replaces whole records, without merging; of two with the same id the later wins.
 */
const stored = ({ timesObj }: TimesState, times: ChronometerRecord[]) => ({
  timesObj: { ...timesObj, ...Object.fromEntries(times.map((time) => [time.idCronometro, time])) },
});

/**
 * A chronometer not held is left alone, since a partial record must not enter the table.
 */
function changed(state: TimesState, change: Change) {
  const held = state.timesObj[change.idCronometro];
  return held ? stored(state, [{ ...held, ...change }]) : state;
}

/** How a chronometer stands once it is stopped at `now`, until the server's own record comes. */
export function stoppedAt(now: number, { idCronometro, startedAt, duration = 0 }: ChronometerRecord): Change {
  // No start counts as no time, and so does a clock that is behind the start. With a duration of
  // 60 seconds and a start 90000 ms ago, the new duration is 150.
  const run = Math.max(0, now - (instantOf(startedAt) || now));
  return { idCronometro, activo: false, duration: duration + run / 1000, lastStopAt: now, lastActivity: now };
}

const runChanges = {
  TIMES_USE_TIME: (state, { cronometro }: { cronometro?: ChronometerRecord }) =>
    cronometro ? stored(state, [cronometro]) : state,
  TIMES_USE_TIMES: (state, { cronometros }: { cronometros: ChronometerRecord[] }) => ({
    ...stored(state, cronometros),
    times: distinct([...state.times, ...idsOf(cronometros)]),
  }),
} satisfies Cases<typeof initial>;

const noteChanges = {
  TIMES_SET_NOTE_TIME: (state, { idCronometro, note }: { idCronometro: Id; note: ChronometerNoteRecord }) => {
    // A note that is not among the held ones is not added, and without held notes nothing changes.
    const notes = state.notes[idCronometro]?.map((held) => (sameId(held.idNota, note.idNota) ? note : held));
    if (!notes) return state;
    const { timesObj } = changed(state, { idCronometro, tieneNotas: notes.some(({ text }) => text) });
    return { timesObj, notes: { ...state.notes, [idCronometro]: notes } };
  },
} satisfies Cases<typeof initial>;

const timeChanges = {
  TIMES_DELETE_TIME: (state, { idCronometro }: { idCronometro: Id }) => {
    // Lists skip an id without a record.
    const { [idCronometro]: _, ...timesObj } = state.timesObj;
    return { timesObj };
  },
  TIMES_HAS_NOTES_TIME: (state, data: { idCronometro: Id; cronometroTieneNotas?: Flag }) =>
    changed(state, { idCronometro: data.idCronometro, tieneNotas: data.cronometroTieneNotas }),
  /** A start or stop that the server has not told yet, or its undoing. */
  TIMES_USE_TIME_PREV: changed,
} satisfies Cases<typeof initial>;

export const timesSlice = defineSlice(initial, 'TIMES_RESET', {
  ...timeChanges,
  ...noteChanges,
  ...runChanges,
  // With an idOffset the page is appended, without one the list starts over. Held 1, 2 and a page
  // of 2, 3 give 1, 2, 3.
  TIMES_GET_TIMES: (state, { times, idOffset }: Times & { idOffset?: Id }) => ({
    ...stored(state, times),
    times: distinct([...(idOffset ? state.times : []), ...idsOf(times)]),
  }),
  TIMES_GET_ACTIVE_TIMES: (state, { times }: Times) => stored(state, times),
  TIMES_GET_TIMES_VIEW: (state, { times, keyView }: Times & { keyView: string }) => ({
    ...stored(state, times),
    timesByView: { ...state.timesByView, [keyView]: idsOf(times) },
  }),
  TIMES_NOTES_TIME: (state, { idCronometro, notes }: { idCronometro: Id; notes: ChronometerNoteRecord[] }) => ({
    notes: { ...state.notes, [idCronometro]: notes },
  }),
});

/** The server's word on whether one runs. */
export const RUN_CHANGES = typesOf(runChanges);

export const NOTE_CHANGES = typesOf(noteChanges);

export const TIME_CHANGES: ActionType[] = [...typesOf(timeChanges), ...RUN_CHANGES, ...NOTE_CHANGES];

type State = { times: TimesState; user: { idPersona: number | null } };

/**
 * Keyed by the table itself: a change makes a new table, so an old entry is not read for it, and
 * the entry goes when the old table is let go. Editing the table in place would break this.
 */
const runningAmong = new WeakMap<object, ChronometerRecord[]>();

/** The signed-in person's running chronometers. Every card asks, so the held ones are gone through once a change. */
export function runningTimes({ times: { timesObj }, user }: State): ChronometerRecord[] {
  const running = runningAmong.get(timesObj) ?? Object.values(timesObj).filter((time) => time.activo);
  runningAmong.set(timesObj, running);
  // Outside the cache, because the person can change while the table stays. A record without
  // idPersona counts as the person's own.
  return running.filter(({ idPersona }) => sameId(idPersona ?? user.idPersona, user.idPersona));
}

export const hasRunningTime = (state: State) => runningTimes(state).length > 0;

function measures({ QuelvaData: tie }: ChronometerRecord, measured: Measured) {
  if ('idTarea' in measured) return Number(tie?.idEntidad) === typeEntities.tarea && sameId(tie?.id, measured.idTarea);
  // A missing comment counts as 0 on both sides, so a chronometer of comment 9 does not match its
  // activity alone.
  return (
    Number(tie?.idEntidad) === typeEntities.actividad &&
    sameId(tie?.idActividad ?? tie?.id, measured.idActividad) &&
    sameId(tie?.idComentario || 0, measured.idComentario || 0)
  );
}

/** The person's own running chronometer of a task, an activity or a comment. */
export const runningTimeOf = (state: State, measured: Measured) =>
  runningTimes(state).find((time) => measures(time, measured));
