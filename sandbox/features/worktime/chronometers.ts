/*
 * Runs stopwatches that can be tied to tasks, activities and comments, and serves them with their
 * intervals and notes. One is running while `startedAt` is set; stopping it turns that moment into
 * an interval and clears the field. Changes to an existing one go through `ownTime`, which admits
 * only its owner, whereas its notes can be read by id alone. `announce` builds its record from the
 * stored object, so a change must be complete before it is called.
 */
import { iso, readTime } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { fixed, flag, int, optional, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { permissionsOf } from '../../directory/permissions';
import { myTask } from '../tasks/model';
import { chronometerTable, isTiedTo } from './chronometerTable';
import type { Chronometer } from './demoChronometers';

const PAGE = 20;

/**
 * Intervals can be added by hand or edited, so the last in the array need not be the latest; hence
 * the maximum. With none the result is undefined, not -Infinity.
 */
const lastStopOf = ({ intervals }: Chronometer) =>
  intervals.length ? Math.max(...intervals.map(({ stoppedAt }) => stoppedAt)) : undefined;
/**
 * The start counts for a running one, the latest stop for an idle one, and the creation for one
 * never used.
 */
const lastActivityOf = (time: Chronometer) => time.startedAt ?? lastStopOf(time) ?? time.createdAt;
/**
 * A note emptied to "" stays in the map but does not count.
 */
const hasNotes = ({ notes }: Chronometer) => [...notes.values()].some((note) => note.text);

function record({ me }: Call, time: Chronometer) {
  const { idCronometro, idPersona, nombre, idTarea, idActividad, idComentario } = time;
  const own = idPersona === me.idPersona;
  // Each interval is rounded to whole seconds before the total is summed. Two of 1,400 ms show 1
  // second each and 2 in total, though 2,800 ms would round to 3.
  const intervals = time.intervals.map(({ startedAt, stoppedAt, ...interval }) => ({
    ...interval,
    startedAt: iso(startedAt),
    stoppedAt: iso(stoppedAt),
    duration: Math.round((stoppedAt - startedAt) / 1000),
  }));
  // `duration` covers finished intervals only. For a running one, the time since `startedAt` has
  // to be added by the reader.
  return {
    idCronometro,
    idPersona,
    nombre,
    activo: time.startedAt !== undefined,
    startedAt: iso(time.startedAt),
    duration: intervals.reduce((sum, { duration }) => sum + duration, 0),
    lastActivity: iso(lastActivityOf(time)),
    lastStopAt: iso(lastStopOf(time)),
    tieneNotas: hasNotes(time),
    intervals,
    QuelvaData: {
      idEntidad: idTarea ? 11 : idActividad ? 3 : 0,
      id: idTarea ?? idActividad ?? null,
      idActividad,
      idComentario,
    },
    permisos: Object.fromEntries(
      ['Usar', 'Eliminar', 'Editar', 'AnadirIntervals', 'ModificarIntervals', 'Anotar'].map((what) => [
        `puede${what}`,
        own,
      ]),
    ),
  };
}

const ownTimes = ({ world, me }: Call) =>
  [...chronometerTable(world).values()].filter((time) => time.idPersona === me.idPersona);

const timeById = ({ world }: Call, id: number) => chronometerTable(world).get(id) ?? refuse('No existe el cronómetro');

function ownTime(call: Call, id: number) {
  const time = timeById(call, id);
  demand(time.idPersona === call.me.idPersona);
  return time;
}

function announce(call: Call, subtipo: string, time: Chronometer) {
  const cronometro = record(call, time);
  // The message goes to the chronometer's owner, and the same record is returned so that handlers
  // can answer with it.
  call.push.toPerson(time.idPersona, { tipo: 'tiempo', subtipo, data: { cronometro } });
  return { cronometro };
}

function stop(call: Call, time: Chronometer) {
  // An idle one is left alone without a message, so callers may stop a whole set without checking
  // each.
  if (time.startedAt === undefined) return;
  const id = call.world.newId();
  // The interval takes `startedAt`, so it must be stored before the field is cleared.
  time.intervals.push({ id, startedAt: time.startedAt, stoppedAt: call.world.clock.now(), changes: [] });
  time.startedAt = undefined;
  const draft = time.notes.get('@draft@');
  // The draft written so far becomes the note of the new interval, under its id as text. `set`
  // returns the map, which lets `delete` follow; without that the next interval would get the same
  // draft.
  if (draft) time.notes.set(String(id), draft).delete('@draft@');
  announce(call, 'usarCronometro', time);
}

const SPAN = { idCronometro: int, startedAt: text, stoppedAt: text };

/**
 * Times are read in the caller's time zone, and one that cannot be read is refused under its own
 * name.
 */
function readSpan({ me }: Call, texts: { startedAt: string; stoppedAt: string }) {
  const startedAt = readTime(texts.startedAt, me.timeZone) ?? wrongParam('startedAt');
  const stoppedAt = readTime(texts.stoppedAt, me.timeZone) ?? wrongParam('stoppedAt');
  return { startedAt, stoppedAt };
}

function notesOf({ me }: Call, time: Chronometer) {
  // A note that was never written still appears, with empty text, so the reader gets an entry for
  // each place a note can go.
  const note = (idNota: string) => ({
    idNota,
    text: time.notes.get(idNota)?.text ?? '',
    updatedAt: iso(time.notes.get(idNota)?.updatedAt),
    permisos: { puedeEditar: time.idPersona === me.idPersona },
  });
  const ofIntervals = time.intervals.map(({ id, startedAt, stoppedAt }) => ({
    ...note(String(id)),
    interval: { startedAt: iso(startedAt), stoppedAt: iso(stoppedAt) },
  }));
  // The global note and the draft come first, then those of the intervals, last added first.
  // `reverse` works on the fresh array from `map`, not on the stored intervals.
  return [note('@global@'), note('@draft@'), ...ofIntervals.reverse()];
}

const TIE = { idTarea: optional(int), idActividad: optional(int), idComentario: optional(text) };

export const chronometers: Feature = {
  methods: {
    tiempo_getCronometros: method(
      {
        ...TIE,
        activos: flag,
        paginando: flag,
        idOffset: optional(int),
        noComentario: flag,
        idTareaOrSubtarea: optional(int),
        soloMios: optional(int),
      },
      (call, { activos, paginando, idOffset = 0, soloMios, noComentario, idTareaOrSubtarea, ...tie }) => {
        const idTarea = tie.idTarea ?? idTareaOrSubtarea;
        // A view shows the times of one task or activity; without either, the list is the caller's
        // own.
        const isView = !!(idTarea || tie.idActividad);
        // Asking for an activity without a comment takes in times tied to its comments too. With
        // `noComentario`, or with a comment named, the tie must match exactly.
        const wholeThread = tie.idActividad && !tie.idComentario && !noComentario;
        // Other persons' times are included only in a view, and only when `soloMios` is sent as 0;
        // leaving it out gives the caller's own. Running ones come first, then the most recently
        // active.
        const found = (isView && soloMios === 0 ? [...chronometerTable(call.world).values()] : ownTimes(call))
          .filter((time) => !activos || time.startedAt !== undefined)
          .filter(
            (time) =>
              !isView || (wholeThread ? time.idActividad === tie.idActividad : isTiedTo(time, { ...tie, idTarea })),
          )
          .sort((a, b) => Number(!!b.startedAt) - Number(!!a.startedAt) || lastActivityOf(b) - lastActivityOf(a));
        // Pages apply only outside a view. With 45 found, offsets 0, 20 and 40 end at 20, 40 and
        // 60, and the last is finished because 60 is at least 45.
        const end = paginando && !isView ? idOffset + PAGE : found.length;
        return {
          arrayCronometros: found.slice(idOffset, end).map((time) => record(call, time)),
          paginacion: { finished: end >= found.length, idOffset: end },
        };
      },
    ),

    tiempo_addCronometro: method({ ...TIE, nombre: optional(text) }, (call, { nombre, ...tie }) => {
      const { world, me } = call;
      demand(permissionsOf(me).puedeCronometrar);
      // It starts idle, with no `startedAt`. Without a name it takes the task's title, and without
      // a task it is refused; that happens before the table is written.
      const time: Chronometer = {
        ...tie,
        idCronometro: world.newId(),
        idPersona: me.idPersona,
        nombre: nombre ?? (tie.idTarea ? myTask(call, tie.idTarea).titulo : wrongParam('nombre')),
        createdAt: world.clock.now(),
        intervals: [],
        notes: new Map(),
      };
      chronometerTable(world).set(time.idCronometro, time);
      announce(call, 'addCronometro', time);
      return { idCronometro: time.idCronometro };
    }),

    tiempo_usarCronometro: method({ idCronometro: int, start: flag, stop: flag, stopOthers: flag }, (call, asked) => {
      const time = ownTime(call, asked.idCronometro);
      // Exactly one of the two flags must be set; both or neither is refused.
      if (asked.start === asked.stop) wrongParam('start');
      if (asked.stop) {
        stop(call, time);
        return { cronometro: record(call, time) };
      }
      // Each of the others that was running gets its own interval and its own message. The one
      // asked for is skipped, so it keeps running if it already was.
      if (asked.stopOthers) for (const other of ownTimes(call)) if (other !== time) stop(call, other);
      // Starting one that is already running keeps its first start, so no time is lost.
      time.startedAt ??= call.world.clock.now();
      return announce(call, 'usarCronometro', time);
    }),

    tiempo_stopCronometros: method({}, (call) => {
      for (const time of ownTimes(call)) stop(call, time);
    }),

    tiempo_editCronometro: method({ idCronometro: int, eliminar: fixed(1) }, (call, { idCronometro }) => {
      // `ownTime` refuses an unknown id or another person's chronometer before anything is
      // deleted.
      chronometerTable(call.world).delete(ownTime(call, idCronometro).idCronometro);
    }),

    tiempo_addIntervalCronometro: method(SPAN, (call, params) => {
      const time = ownTime(call, params.idCronometro);
      // The span is read while the new interval is being built, so an unreadable time leaves the
      // list unchanged.
      time.intervals.push({ id: call.world.newId(), ...readSpan(call, params), manual: true, changes: [] });
      return announce(call, 'addIntervalCronometro', time);
    }),

    tiempo_editIntervalCronometro: method({ ...SPAN, idInterval: int }, (call, params) => {
      const time = ownTime(call, params.idCronometro);
      const interval = time.intervals.find(({ id }) => id === params.idInterval) ?? refuse('No existe el intervalo');
      // Both times are read before the interval is touched. `Object.assign` returns that same
      // interval, whose `changes` then records when it was edited.
      Object.assign(interval, readSpan(call, params)).changes.push({ at: call.world.clock.now() });
      return announce(call, 'editIntervalCronometro', time);
    }),

    tiempo_getNotasCronometro: method({ idCronometro: int }, (call, { idCronometro }) => ({
      arrayNotas: notesOf(call, timeById(call, idCronometro)),
    })),

    tiempo_setNotaCronometro: method(
      { idCronometro: int, idNota: text, text },
      (call, { idCronometro, idNota, text }) => {
        const time = ownTime(call, idCronometro);
        const noteOf = () => notesOf(call, time).find((note) => note.idNota === idNota) ?? refuse('No existe la nota');
        // Run for its refusal: an id must be the global note, the draft or an existing interval,
        // or nothing is written.
        noteOf();
        time.notes.set(idNota, { text, updatedAt: call.world.clock.now() });
        // Worked out after the write, so emptying the last note with text gives false.
        const data = { idCronometro, cronometroTieneNotas: hasNotes(time) };
        call.push.toPerson(time.idPersona, { tipo: 'tiempo', subtipo: 'setNotaCronometro', data });
        // Looked up again, because the earlier result was a copy made before the new text.
        return { nota: noteOf() };
      },
    ),
  },
};
