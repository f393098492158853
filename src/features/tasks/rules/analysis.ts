/*
 * Works out what the screens show of a task for one person on the present day: the own assignment,
 * the states within reach, counts, files and the date range with its timing mark. `taskAnalysis`
 * keeps the result of `analyse` for each record, and `getTaskStates` turns its ids into options
 * with name, colour and icon. The result is found again by the record's identity, so a changed
 * task has to come as a new object.
 */
import dayjs from 'dayjs';
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { AppColors } from '@/components/ui/theme';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { STATES_IN_ORDER, tasksState } from '../columns';
import type { TaskFields, TaskFileRecord, TaskFollowUpRecord, TaskRecord } from '../records';
import { stateColor, tasksStateValue } from './catalogues';
import {
  canCancel,
  canChangeGeneralState,
  canChangeGeneralStateToPending,
  canChangePersonalState,
  canRestoreTask,
  type Person,
} from './permissions';

type Timing = 'fueraDePlazo' | 'cerradaEnPlazo' | 'fechaInicioPasada' | 'fechaInicioPronto';

export const NO_DATES = 'N/A';

/** Nothing for a date that is missing or unreadable. */
export function dayOf(date: string | undefined) {
  // `dayjs(undefined)` would be the present moment, so a missing date is caught first. Cutting to
  // the start of the day lets dates compare as whole days: a task due today is not late this
  // afternoon.
  const day = date ? dayjs(date) : undefined;
  return day?.isValid() ? day.startOf('day') : undefined;
}

/**
 * `fechaInicioPronto` has no colour here, so a lookup may give undefined.
 */
export const timingColors: Partial<Record<Timing, string>> = {
  cerradaEnPlazo: AppColors.success,
  fueraDePlazo: AppColors.error,
  fechaInicioPasada: AppColors.favorite,
};

export const activeAssignments = (task: TaskFields) =>
  task.personasAsignadas?.filter(({ fechaFin }) => !fechaFin) ?? [];

/**
 * Bare ids are dropped, as is null, whose `typeof` is also "object".
 */
export const filesOfFollowUp = ({ ficheros }: TaskFollowUpRecord) =>
  Array.isArray(ficheros) ? ficheros.filter((file): file is TaskFileRecord => typeof file === 'object' && !!file) : [];

/**
 * A deleted file can still stand in its follow-up; only `ficherosEliminados` tells that it is
 * gone.
 */
export const getTaskFiles = ({ seguimientos, ficherosEliminados }: TaskRecord) =>
  (seguimientos ?? [])
    .flatMap(filesOfFollowUp)
    .filter((file) => !ficherosEliminados?.some(({ idFichero }) => sameId(idFichero, file.idFichero)));

/** The person who has taken the task on, unless that is `person`. */
export const otherInCharge = ({ idPersonaEncargada }: TaskRecord, person: Person) =>
  idPersonaEncargada && !sameId(idPersonaEncargada, person?.idPersona) ? idPersonaEncargada : undefined;

/**
 * A closed task is judged on the day of its last state change, not on today. With an end on 5
 * February, one closed on the 4th stays in time for good, and one closed on the 6th stays late.
 * Without an end, today stands in for it, so an open task is never late.
 */
function datesOf(task: TaskRecord, isClosed: boolean): { strRangoFechas: string; timing?: Timing } {
  const [start, end] = [dayOf(task.fechaInicio), dayOf(task.fechaFin)];
  if (!start && !end) return { strRangoFechas: NO_DATES };
  const [from, to] = [start?.format('L') ?? '', end?.format('L') ?? '∞'];
  const today = dayjs().startOf('day');
  const judgedOn = (isClosed && dayOf(task.fechaUltimoCambioEstado)) || today;
  const marks: [Timing, unknown][] = [
    ['fueraDePlazo', judgedOn.isAfter(end ?? today)],
    ['cerradaEnPlazo', isClosed],
    ['fechaInicioPasada', start && today.isAfter(start)],
    ['fechaInicioPronto', start && end && today.isAfter(start.subtract(2, 'day')) && today.isBefore(end)],
  ];
  // The first mark that holds wins, so their order is their rank. With a start on the 10th and an
  // end on the 20th, the 8th gives no mark, the 9th and 10th `fechaInicioPronto`, and the 11th
  // `fechaInicioPasada`.
  return { strRangoFechas: from === to ? from : `${from} - ${to}`, timing: marks.find(([, holds]) => holds)?.[0] };
}

/**
 * Someone who set the task and is its only active assignee cannot close it through the general
 * state, only through the own one. State 2 has no entry in `reachable`, so it is not offered as a
 * general state. A missing state becomes NaN, which counts as neither active nor closed.
 */
function analyse(task: TaskRecord, person: Person) {
  const state = Number(task.estado?.idEstado);
  const followUps = task.seguimientos ?? [];
  const active = activeAssignments(task);
  const own = active.filter(({ idPersona }) => sameId(idPersona, person?.idPersona)).at(-1);
  const isOwnTask = !!own && active.length === 1 && sameId(task.personaAsigna?.idPersona, person?.idPersona);
  const isClosed = state === 3 || state === 4;
  const mayClose = canChangeGeneralState(task) && !isOwnTask;
  const reachable: Record<number, boolean> = {
    1: canRestoreTask(task) || canChangeGeneralStateToPending(task),
    3: mayClose && state !== 3,
    4: mayClose && state !== 4,
    5: canCancel(task),
  };
  // While someone else is in charge, an own state can only go back to 1.
  const hasOwnState = !!own && canChangePersonalState(task) && state !== tasksState.cancelada;
  return {
    asignacionUsuario: own,
    activa: state === 1 || state === 2,
    estadosAlcanzables: STATES_IN_ORDER.filter((id) => reachable[id]),
    estadosAlcanzablesPersona: !hasOwnState ? [] : otherInCharge(task, person) ? [1] : [1, 2, 4, 3],
    numComentarios: followUps.filter(({ automatico }) => !automatico).length,
    numComentariosNuevos: followUps.filter(({ nuevo }) => nuevo).length,
    numSeguimientos: followUps.length,
    ficherosSeguimientos: getTaskFiles(task),
    ...datesOf(task, isClosed),
  };
}

/**
 * Holds one result per record, the latest, and lets it go together with the record.
 */
const analyses = new WeakMap<TaskRecord, { key: string; analysis: ReturnType<typeof analyse> }>();

/** A task as one person sees it today. Records never change, so each part of a card may ask for it anew. */
export function taskAnalysis(task: TaskRecord, person: Person) {
  // The day belongs in the key because the timing marks change at midnight: person 7 gets "7 Fri
  // Feb 05 2027" and is analysed anew the next day.
  const key = `${person?.idPersona} ${new Date().toDateString()}`;
  const held = analyses.get(task);
  if (held?.key === key) return held.analysis;
  const analysis = analyse(task, person);
  analyses.set(task, { key, analysis });
  return analysis;
}

export type TaskStateOption = { id: number; name: string; color?: string; icon: IconDescriptor };

/** Leaves the general state to the completion rule. */
export const AUTOMATIC_STATE = -1;

/**
 * An id outside the catalogue, such as the 0 for a missing state, gives an empty name and grey.
 */
function stateOption(id: number): TaskStateOption {
  const color = stateColor(id);
  return {
    id,
    name: tasksStateValue[id] ?? '',
    color,
    icon: { type: 'FontAwesome6Pro', name: 'square', color, solid: true },
  };
}

export function getTaskStates(task: TaskRecord, person: Person) {
  const { estadosAlcanzables, estadosAlcanzablesPersona, asignacionUsuario } = taskAnalysis(task, person);
  const general = stateOption(task.estado?.idEstado ?? 0);
  const automatic: TaskStateOption = {
    id: AUTOMATIC_STATE,
    name: t('MSG_estado_automatico_quelva_decide__TAREAS'),
    icon: { type: 'FontAwesome6Pro', name: 'circle', color: '#d81bb9', solid: true },
  };
  // Does not ask for the permission to change it, unlike the options: who may not change the own
  // state still sees it.
  const hasOwnState = asignacionUsuario && general.id !== tasksState.cancelada;
  return {
    generalStateOptions: [automatic, ...estadosAlcanzables.map(stateOption)],
    generalState: task.estado?.manual ? { ...general, name: `${general.name} (${t('MSG_forzado__TAREAS')})` } : general,
    personalStateOptions: estadosAlcanzablesPersona.map(stateOption),
    personalState: hasOwnState ? stateOption(asignacionUsuario.idEstado ?? 0) : undefined,
  };
}
