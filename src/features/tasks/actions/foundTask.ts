/*
 * Finds the id of a task the person has just created by reading their own tasks and comparing
 * title, text and group. The assigner and date must also pass `isFresh`, so an older task with the
 * same words is not taken.
 */
import type { ServerAction } from '@/service/callServer';
import { found, holds } from '@/service/found';
import { STATES_IN_ORDER } from '../columns';
import type { NewTaskFields, TaskPanelAnswerRecord } from '../records';
import { readColumns } from './panel';

/**
 * Asks for all the states, since the new task may be in any, with one `-fecha` order for each.
 */
const getOwnLatest = (): ServerAction<TaskPanelAnswerRecord> => (dispatch, getState) =>
  dispatch(
    readColumns({
      idsEstados: STATES_IN_ORDER,
      filtros: { idPersonaAsigna: getState().user.idPersona },
      orden: STATES_IN_ORDER.map(() => '-fecha'),
    }),
  );

/** The person's new task, which gives its id. */
export const foundTask = ({ titulo, texto, idGrupo }: NewTaskFields) =>
  found(
    getOwnLatest(),
    ({ arrayTareasPorEstado = {} }, { isFresh }) =>
      Object.values(arrayTareasPorEstado)
        .flatMap((latest) => latest ?? [])
        .find(
          ({ personaAsigna, fecha, grupo, ...task }) =>
            isFresh(personaAsigna, fecha) && holds({ ...task, idGrupo: grupo?.idGrupo }, { titulo, texto, idGrupo }),
        )?.idTarea,
  );
