/*
 * Builds the calls that read, start, stop and edit chronometers, their intervals and their notes,
 * and says what each answer does to the store. Readings that fill the store name in `keepPushed`
 * the kinds of change that must outlast a late answer. Writes store the record that comes back or
 * a change worked out here, and some have a `lookUp` that finds their effect in a push or a fresh
 * reading. Starting and stopping also show at once, and account for the other chronometers that
 * the server stops along the way.
 */
import { typeEntities } from '@/components/ui/EntitiesUtils';
import type { Action, RootState } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { instantOf as instantIn, parseServerTime } from '@/core/utils/serverTime';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { found, newSince } from '@/service/found';
import { optimistically } from '@/service/optimistically';
import type { Page, PageRequest } from '@/service/paging';
import type {
  ChronometerIntervalRecord,
  ChronometerNoteRecord,
  ChronometerRecord,
  Measured,
  TimesView,
} from './records';
import { viewKey } from './TimesUtils';
import { NOTE_CHANGES, RUN_CHANGES, runningTimes, stoppedAt, TIME_CHANGES, timesSlice } from './timesSlice';
import { instantOf } from './timeTexts';

const { actions } = timesSlice;

type Listing = { arrayCronometros?: ChronometerRecord[]; paginacion?: { finished?: unknown; idOffset?: Id } };
type Changed = { cronometro?: ChronometerRecord } | undefined;

const timesIn = (listing?: Listing) => listing?.arrayCronometros ?? [];
const storeRecord = (answer: Changed) => actions.TIMES_USE_TIME({ cronometro: answer?.cronometro });

/**
 * The running ones, for cards and the home. They join no list: one that is open would shrink to them. One that is
 * held as running and is not among them was stopped unheard.
 */
export const getTimes = ({ activos }: { activos: true }) =>
  callServer(
    'tiempo_getCronometros',
    { activos, paginando: 0 },
    {
      pick: timesIn,
      // With 3 and 5 held as running and only 5 in the answer, 3 is stopped first and 5 is then
      // stored. The state is the one at the time of the answer.
      store: (times, state) => [
        ...stopsOf(runningTimes(state).filter((held) => !isAmong(times, held))),
        actions.TIMES_GET_ACTIVE_TIMES({ times }),
      ],
      keepPushed: TIME_CHANGES,
    },
  );

/** A page of the person's own list, or the whole of a view. */
export function getTimesByView({ mark, stillWanted }: PageRequest<Id>, view: TimesView): ServerAction<Page<Id, Id>> {
  // The key decides what is asked and where the answer goes. Empty means the person's own list,
  // which is read by pages from `mark`; otherwise the view is asked for and stored under its key.
  const keyView = viewKey(view);
  const { idActividad, idComentario, noComentario, multientidad, paginando, idTareaOrSubtarea, allUsers } = view;
  const ofView = { idActividad, idComentario, noComentario, multientidad, paginando, idTareaOrSubtarea };
  return callServer(
    'tiempo_getCronometros',
    keyView ? { ...ofView, ...(allUsers && { soloMios: 0 }) } : { paginando: 1, idOffset: mark },
    {
      // `next` is undefined when no page follows: for a view, after the server says it has
      // finished, or when it gives no offset.
      pick: (listing?: Listing) => ({
        times: timesIn(listing),
        ids: timesIn(listing).map((time) => time.idCronometro),
        next: (!keyView && !listing?.paginacion?.finished && listing?.paginacion?.idOffset) || undefined,
      }),
      store: ({ times }) =>
        keyView ? actions.TIMES_GET_TIMES_VIEW({ times, keyView }) : actions.TIMES_GET_TIMES({ times, idOffset: mark }),
      stillWanted,
      keepPushed: TIME_CHANGES,
    },
  );
}

/** The person's chronometer of a task, activity or comment, if there is one yet. It is a step of starting. */
export function getTimeByTypeEntity(measured: Measured) {
  // A task or a comment is exact enough as it is. For a bare activity the comments are excluded,
  // since the first record of the answer is taken and might otherwise be a comment's.
  const tie =
    'idTarea' in measured || measured.idComentario ? measured : { idActividad: measured.idActividad, noComentario: 1 };
  return callServer(
    'tiempo_getCronometros',
    { paginando: 0, incluirDeshabilitados: 0, ...tie },
    { pick: (listing?: Listing) => timesIn(listing)[0], tellsEveryFailure: true },
  );
}

/** Reads a chronometer again with all that measure the same, since there is no read of one. */
export const rereadTime =
  ({ idPersona, QuelvaData: tie }: ChronometerRecord): ServerAction =>
  (dispatch, getState) => {
    const me = getState().user.idPersona;
    // A tie to a task is read by the task, any other by its activity. Where the tie names no
    // activity, its own id is taken as the activity's.
    const measured =
      Number(tie?.idEntidad) === typeEntities.tarea
        ? { idTareaOrSubtarea: tie?.id }
        : { idActividad: tie?.idActividad ?? tie?.id };
    // A colleague's chronometer would be missing from a reading of the person's own, hence
    // `soloMios: 0`. A record without `idPersona` counts as the person's.
    const read = callServer(
      'tiempo_getCronometros',
      { paginando: 0, ...measured, ...(!sameId(idPersona ?? me, me) && { soloMios: 0 }) },
      { pick: timesIn, store: (times) => actions.TIMES_GET_ACTIVE_TIMES({ times }), keepPushed: TIME_CHANGES },
    );
    return dispatch(read);
  };

/**
 * Stores nothing. It gives `deleteTime` and `addTimeInterval` the evidence for their `lookUp`.
 */
const readOwnTimes = () => callServer('tiempo_getCronometros', { paginando: 0 }, { pick: timesIn });

type NewTime = { idActividad?: Id; idComentario?: Id; idTarea?: Id; nombre?: string; nombreCustom?: boolean };

/**
 * Empty values, 0 and false are not sent: `{ idActividad: 3, nombre: '' }` goes out as `{
 * idActividad: 3 }`.
 */
export const addTime = (time: NewTime) =>
  saveOnServer('tiempo_addCronometro', Object.fromEntries(Object.entries(time).filter(([, value]) => value)), {
    pick: (added?: { idCronometro?: Id }) => added?.idCronometro,
    lookUp: heard((told: Changed) => told?.cronometro?.idCronometro),
  });

/** Tells the activities slice that the activity or comment has this chronometer of the person. */
export function linkToActivity(time?: ChronometerRecord): Action[] {
  const { idActividad, idComentario } = time?.QuelvaData ?? {};
  const data = { idCronometro: time?.idCronometro, idActividad, idComentario };
  // A record without an activity gives an empty list, so the result can be spread among other
  // actions without a check.
  return idActividad ? [{ type: 'ACTIVITIES_SET_TIME_ACTIVITY', data }] : [];
}

const isAmong = (times: readonly ChronometerRecord[], { idCronometro }: ChronometerRecord) =>
  times.some((time) => sameId(time.idCronometro, idCronometro));

/**
 * The stop is worked out on the device's clock, so the time run so far counts even without a
 * record from the server.
 */
const stopsOf = (times: readonly ChronometerRecord[]) =>
  times.map((time) => actions.TIMES_USE_TIME_PREV(stoppedAt(Date.now(), time)));

/**
 * The server tells of the chronometers that it stopped along the way only by pushes, which may not come. One that the
 * person has started since it was asked goes on.
 */
const stopsAmong = (asked: readonly ChronometerRecord[], state: RootState) =>
  stopsOf(runningTimes(state).filter((time) => isAmong(asked, time)));

type Run = { idCronometro: Id; start?: boolean; stop?: boolean; stopOthers?: 0 | 1 };

export const runTime =
  ({ idCronometro, start, stop, stopOthers }: Run): ServerAction =>
  (dispatch, getState) => {
    // One that is not held is treated as a bare id, so it can still be started.
    const held = getState().times.timesObj[idCronometro] ?? { idCronometro };
    const { activo, startedAt, duration, lastActivity, lastStopAt } = held;
    // Taken before the call, because others may be started before the answer comes. With 1 and 2
    // running when 3 is started, and 5 started meanwhile, the answer stops 1 and 2 and leaves 5
    // running.
    const others = stopOthers
      ? runningTimes(getState()).filter((time) => !sameId(time.idCronometro, idCronometro))
      : [];
    const now = Date.now();
    const started = { idCronometro, activo: true, startedAt: now, lastActivity: now };
    // `show` carries only the id when the wish is already met: a start of a running one (true ===
    // true) or a stop of a stopped one (false === false). Otherwise it stops the held record as of
    // now or marks it started. `undo` writes back the fields read above, undefined ones too.
    const change = {
      key: `time:${idCronometro}`,
      show: actions.TIMES_USE_TIME_PREV(!stop === !!activo ? { idCronometro } : stop ? stoppedAt(now, held) : started),
      undo: actions.TIMES_USE_TIME_PREV({ idCronometro, activo, startedAt, duration, lastActivity, lastStopAt }),
      keepPushed: RUN_CHANGES,
    };
    const call = saveOnServer<Changed>(
      'tiempo_usarCronometro',
      stop ? { idCronometro, stop } : { idCronometro, start, stopOthers },
      {
        // The other stops come before the record from the answer, and the link to the activity is
        // made from that same record.
        store: (answer, state) => [
          ...stopsAmong(others, state),
          storeRecord(answer),
          ...linkToActivity(answer?.cronometro),
        ],
        repeatable: true,
      },
    );
    return dispatch(optimistically(change, call));
  };

/** Sent again it might stop what has been started since, so it waits for its push. */
export const stopTimesActives = (): ServerAction => (dispatch, getState) => {
  // Fixed before the call. When the answer comes, only those that are in this list and still
  // running are stopped.
  const asked = runningTimes(getState());
  const store = (_: unknown, state: RootState) => stopsAmong(asked, state);
  return dispatch(saveOnServer('tiempo_stopCronometros', {}, { store, meantAnew: true }));
};

/**
 * A deletion is an edit with `eliminar`. When it has to be looked up, the absence of the id from a
 * fresh reading shows that it was done.
 */
export const deleteTime = ({ idCronometro }: { idCronometro: Id }) =>
  saveOnServer(
    'tiempo_editCronometro',
    { idCronometro, eliminar: 1 },
    {
      store: () => actions.TIMES_DELETE_TIME({ idCronometro }),
      repeatable: true,
      lookUp: found(readOwnTimes(), (times) => !isAmong(times, { idCronometro })),
    },
  );

/** The times are "DD/MM/YYYY HH:mm:ss" on the device's clock. */
type Interval = { idCronometro: Id; startedAt: string; stoppedAt: string };

/** The server may take the device's clock for that of the profile's time zone. */
const isInterval = (held: ChronometerIntervalRecord, sent: Interval, profileZone: string | undefined) =>
  [undefined, profileZone].some((zone) =>
    (['startedAt', 'stoppedAt'] as const).every((end) => {
      // Both ends must match in the same zone; a start that fits one and a stop that fits the
      // other do not count. A time that cannot be parsed matches nothing.
      const shown = parseServerTime(sent[end]);
      return !!shown && instantIn(shown, zone) === instantOf(held[end]);
    }),
  );

/**
 * An interval sent twice could be there twice, so this is not marked repeatable. Its effect is
 * looked for in a push, or in a reading of the person's own times.
 */
export const addTimeInterval = (interval: Interval) =>
  saveOnServer<Changed>('tiempo_addIntervalCronometro', interval, {
    store: storeRecord,
    lookUp: heard<Changed>(
      (told) => told,
      found(readOwnTimes(), (times, { before }) => {
        const isIt = ({ idCronometro }: ChronometerRecord) => sameId(idCronometro, interval.idCronometro);
        // `before` is the state from before the call, so an equal interval that was already held
        // is not taken for the new one.
        const held = before.times.timesObj[interval.idCronometro]?.intervals;
        const cronometro = times.find(isIt);
        // Somebody else's is not among them.
        if (!cronometro?.intervals) throw new Error('Nobody knows its intervals');
        const added = newSince(held, cronometro.intervals, 'id');
        const { timeZone } = before.user.user ?? {};
        // Gives false when no new interval fits, and otherwise the same shape as the server's
        // answer, which `storeRecord` can take.
        return added.some((one) => isInterval(one, interval, timeZone)) && { cronometro };
      }),
    ),
  });

/**
 * Sent again it writes the same ends to the same interval, so unlike adding it can be repeated.
 */
export const editTimeInterval = (interval: Interval & { idInterval: Id }) =>
  saveOnServer<Changed>('tiempo_editIntervalCronometro', interval, {
    store: storeRecord,
    repeatable: true,
  });

export const getTimeNotes = ({ idCronometro }: { idCronometro: Id }) =>
  callServer(
    'tiempo_getNotasCronometro',
    { idCronometro },
    {
      pick: (answer?: { arrayNotas?: ChronometerNoteRecord[] }) => answer?.arrayNotas ?? [],
      store: (notes) => actions.TIMES_NOTES_TIME({ idCronometro, notes }),
      keepPushed: NOTE_CHANGES,
    },
  );

/**
 * The caller chooses `idNota`, so a repeated call sets the same note again.
 */
export const setTimeNote = ({ idCronometro, idNota, text }: { idCronometro: Id; idNota: string; text: string }) =>
  saveOnServer<{ nota?: ChronometerNoteRecord } | undefined>(
    'tiempo_setNotaCronometro',
    { idCronometro, idNota, text },
    {
      store: (answer, { times }) => {
        // If the answer brings no note, one is made from the held note with the new text; for an
        // id that is not held it has just the id and the text.
        const held = times.notes[idCronometro]?.find((note) => note.idNota === idNota);
        return actions.TIMES_SET_NOTE_TIME({ idCronometro, note: answer?.nota ?? { ...held, idNota, text } });
      },
      repeatable: true,
    },
  );
