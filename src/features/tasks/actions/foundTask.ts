import dayjs from 'dayjs';
import { sameId } from '@/core/utils/sameId';
import { CLOCK_SLACK_MS, wordsOf } from '@/features/activities/actions/lookUps';
import type { ServerAction } from '@/service/callServer';
import { found, newSince } from '@/service/found';
import { STATES_IN_ORDER } from '../columns';
import type { NewTaskFields, TaskPanelAnswerRecord, TaskRecord } from '../records';
import { readTasks } from './taskCall';

const getOwnLatest =
  (titulo: string): ServerAction<TaskRecord[]> =>
  (dispatch, getState) => {
    const filtros = {
      idPersonaAsigna: getState().user.idPersona,
      titulo,
      fechaDesde: dayjs().subtract(1, 'day').format('DD/MM/YYYY'),
    };
    const params = {
      idsEstados: STATES_IN_ORDER.join(','),
      filtros: JSON.stringify(filtros),
      soloTotales: 0,
      orden: STATES_IN_ORDER.map(() => '-fecha').join(','),
      numTareas: 20,
    };
    return dispatch(
      readTasks('tareas_getTareasDeIdPersona', params, {
        pick: (answer?: TaskPanelAnswerRecord | null) =>
          Object.values(answer?.arrayTareasPorEstado ?? {}).flatMap((tasks) => tasks ?? []),
      }),
    );
  };

/** The person's new task in a group, which gives its id. */
export const foundTask = ({ titulo, texto, idGrupo }: NewTaskFields) =>
  found(
    getOwnLatest(titulo),
    (latest, { before, since, isMe }) =>
      newSince(
        Object.values(before.tasks.tasks).flatMap((held) => held ?? []),
        latest,
        'idTarea',
      ).find(
        (task) =>
          isMe(task.personaAsigna) &&
          !(Date.parse(task.fecha ?? '') < since - CLOCK_SLACK_MS) &&
          task.titulo === titulo &&
          wordsOf(task.texto) === wordsOf(texto ?? '') &&
          (!idGrupo || sameId(task.grupo?.idGrupo, idGrupo)),
      )?.idTarea,
  );
