/*
 * Opens the task screens on named demo tasks, each fetched by id when its stop is about to open.
 * taskOf does the lookup, and withTask wraps it for rows that need nothing but the task.
 */
import type { ActivityRecord } from '@/features/activities/records';
import type { TaskRecord } from '@/features/tasks/records';
import { demoTasks } from '../../../sandbox/features/tasks/demoTasks';
import type { Rows, Scene } from '../row';

async function taskOf({ ask }: Scene, name: keyof typeof demoTasks) {
  const { arrayTareas } = await ask<{ arrayTareas: [TaskRecord] }>('tareas_getTareas', {
    version: 4,
    idsTareas: demoTasks[name],
  });
  return arrayTareas[0];
}

/**
 * Takes the name now and the scene later, so a row can be declared before there is a sandbox to
 * ask.
 */
const withTask = (name: keyof typeof demoTasks) => async (scene: Scene) => ({ task: await taskOf(scene, name) });

export const tasks = {
  tasks: {
    // Goes from the rich task to the activity that holds it, so the list and its activity belong
    // together.
    async params(scene) {
      const { idActividad } = await taskOf(scene, 'rich');
      const [activity] = await scene.ask<[ActivityRecord]>('actividades_getActividadesDeIdsActividades', {
        idsActividades: idActividad,
        cerradas: true,
      });
      return { activity, tasks: activity.tareas };
    },
  },
  newTask: [
    { params: withTask('rich') },
    { variant: 'subtask', params: withTask('subtask') },
    { variant: 'new' },
    { variant: 'duplicate', params: async (scene) => ({ duplicateTask: { task: await taskOf(scene, 'rich') } }) },
  ],
  tasksPanel: {},
  taskInfo: [{ params: withTask('rich') }, { variant: 'seven', params: withTask('seven') }],
} satisfies Rows;
