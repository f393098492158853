/*
 * Reads pages of tasks for the columns of the panel and puts them in the store. `readColumns`
 * prepares the call, joining state ids and orders with commas and sending the filters as JSON,
 * while `getTasksByPerson` adds the choice of action that stores the answer. A missing answer is
 * picked as an empty record.
 */
import type { CallOptions } from '@/service/callServer';
import { STATES_IN_ORDER } from '../columns';
import type { TaskPanelAnswerRecord } from '../records';
import { TASK_CHANGES, tasksSlice } from '../tasksSlice';
import { readTasks } from './taskCall';

const { actions } = tasksSlice;

export const { TASKS_PANEL_RESET: resetTaskPanel, TASKS_SET_CURRENT_TASKS_PANEL: setCurrentTasksPanel } = actions;

type Query = {
  idsEstados: readonly number[];
  filtros: Record<string, unknown>;
  /** One for each column, or that of the one column asked for. */
  orden: readonly string[];
  soloFollower?: true;
  /** The next page of the one column asked for. */
  idOffset?: string;
};

/** A page of each of these columns. */
export const readColumns = (
  { idsEstados, filtros, orden, ...more }: Query,
  options?: Omit<CallOptions<TaskPanelAnswerRecord>, 'pick'>,
) =>
  readTasks(
    'tareas_getTareasDeIdPersona',
    {
      ...more,
      idsEstados: idsEstados.join(','),
      filtros: JSON.stringify(filtros),
      soloTotales: 0,
      orden: orden.join(','),
      numTareas: 20,
    },
    { ...options, pick: (answer: TaskPanelAnswerRecord = {}) => answer },
  );

export type PanelRequest = Query & { gettingOneColumn?: boolean };

export const getTasksByPerson = (
  { gettingOneColumn, ...query }: PanelRequest,
  options?: Pick<CallOptions<unknown>, 'stillWanted'>,
) =>
  readColumns(query, {
    ...options,
    keepPushed: TASK_CHANGES,
    // An `idOffset` means a further page of one column, so only the first state id counts: `[4]`
    // gives `idState` 4. Otherwise `states` is the query's own list for a single column, or the
    // five of `STATES_IN_ORDER`.
    store: (tasks) =>
      query.idOffset
        ? actions.TASKS_GET_TASKS_WITH_OFFSET_SUCCESS({ tasks, idState: query.idsEstados[0] ?? 0 })
        : actions.TASKS_GET_TASKS_SUCCESS({ tasks, states: gettingOneColumn ? query.idsEstados : STATES_IN_ORDER }),
  });
