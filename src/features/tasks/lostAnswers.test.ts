import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { demoTasks } from '../../../sandbox/features/tasks/demoTasks';
import { allTasks } from '../../../sandbox/features/tasks/model';
import { addChecklistOptionTask } from './actions/checklist';
import { addCommentTask } from './actions/followUps';
import { addTask, getTaskById } from './actions/tasks';
import { newTaskFields, newValues } from './editor/formValues';

const app = await appOnSandbox();
const idTarea = String(demoTasks.rich);

testLostAnswers(app, [
  {
    method: 'tareas_addTarea',
    press: () =>
      addTask({
        ...newTaskFields(newValues('Medir el solar', 'Con la cinta')),
        idRed: 1,
        idGrupo: 4,
        idsPersonasAsignadas: '2',
      }),
    held: async () => [...allTasks(app.sandbox.world).values()],
  },
  {
    method: 'tareas_addSeguimientoTarea',
    open: () => [getTaskById({ idTarea })],
    press: () =>
      addCommentTask({ idTarea, texto: 'Mira esto <mencion>1</mencion> & dime', idsPersonasMencionadas: '1:1' }),
    held: async () => allTasks(app.sandbox.world).get(demoTasks.rich)?.followUps,
  },
  {
    method: 'tareas_addOpcionAChecklist',
    open: () => [getTaskById({ idTarea })],
    press: () => addChecklistOptionTask({ idTarea, texto: 'Pedir & recoger' }),
    held: async () => allTasks(app.sandbox.world).get(demoTasks.rich)?.checklist,
  },
]);
