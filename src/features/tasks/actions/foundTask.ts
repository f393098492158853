import dayjs from 'dayjs';
import { sameId } from '@/core/utils/sameId';
import { CLOCK_SLACK_MS, wordsOf } from '@/features/activities/actions/lookUps';
import type { ServerAction } from '@/service/callServer';
import { found, newSince } from '@/service/found';
import { STATES_IN_ORDER } from '../columns';
import type { NewTaskFields, TaskPanelAnswerRecord } from '../records';
import { readColumns } from './panel';

const getOwnLatest =
  (titulo: string): ServerAction<TaskPanelAnswerRecord> =>
  (dispatch, getState) => {
    const filtros = {
      idPersonaAsigna: getState().user.idPersona,
      titulo,
      fechaDesde: dayjs().subtract(1, 'day').format('DD/MM/YYYY'),
    };
    return dispatch(readColumns({ idsEstados: STATES_IN_ORDER, filtros, orden: STATES_IN_ORDER.map(() => '-fecha') }));
  };

/** The person's new task in a group, which gives its id. */
export const foundTask = ({ titulo, texto, idGrupo }: NewTaskFields) =>
  found(
    getOwnLatest(titulo),
    ({ arrayTareasPorEstado = {} }, { before, since, isMe }) =>
      newSince(
        Object.values(before.tasks.tasks).flatMap((held) => held ?? []),
        Object.values(arrayTareasPorEstado).flatMap((latest) => latest ?? []),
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
