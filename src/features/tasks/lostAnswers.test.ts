/*
 * Builds a table of task actions and hands it to `testLostAnswers`, all on one sandbox app. In
 * each row `press` makes the action and `held` reads the outcome from the sandbox's own world, not
 * from the app's store. `openTask` picks the item, the follow-up and the uploaded file that the
 * presses use and keeps them in module variables, so it has to run before them. A last test
 * attaches files by hand while reads and pushes are stopped.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { patience } from '@/service/echoes';
import { storeFile } from '../../../sandbox/features/files/storedFiles';
import { demoTasks } from '../../../sandbox/features/tasks/demoTasks';
import { active, allTasks, type Task } from '../../../sandbox/features/tasks/model';
import * as checklist from './actions/checklist';
import * as followUps from './actions/followUps';
import * as tasks from './actions/tasks';
import { newTaskFields, newValues } from './editor/formValues';

const app = await appOnSandbox();
const MANAGER = 1;
/**
 * The actions take the id as a string, while the sandbox's map is asked with the number, hence
 * `demoTasks.rich` in the lookups below.
 */
const idTarea = String(demoTasks.rich);
const FOLLOWED = '16';

/**
 * A function, so that the world is looked up at each count and not once while the module loads.
 */
const all = () => allTasks(app.sandbox.world);
/**
 * Makes one number of whatever is counted: a size stays as it is, true gives 1 and false 0. A task
 * that is not there gives NaN, which cannot be taken for a count of 0.
 */
const inTask = (count: (task: Task) => unknown) => async () => {
  const task = all().get(demoTasks.rich);
  return Number(task && count(task));
};

/** As it is before the first press. */
let item = { idOpcion: 0, orden: 0 };
/**
 * 0 stands for no follow-up found. Like `item` and `upload` it is replaced by `openTask`, so a
 * press must read it when it runs.
 */
let followUp = 0;
let upload = '';
/**
 * Takes the first item that is neither ticked, deleted nor locked, and a follow-up that the
 * manager wrote. If no item fits, the spread adds nothing and `item` keeps its former values.
 */
const openTask = () => {
  const task = all().get(demoTasks.rich);
  item = { ...item, ...task?.checklist.find(({ checked, eliminada, locked }) => !checked && !eliminada && !locked) };
  followUp = task?.followUps.find(({ idPersona, automatico }) => idPersona === MANAGER && !automatico)?.id ?? 0;
  const file = { idPersona: MANAGER, name: 'a.txt', bytes: Buffer.from('A'), tipoFichero: 1 };
  upload = storeFile(app.sandbox.world, file).serverFileName;
  return [tasks.getTaskById({ idTarea })];
};
/**
 * 1 when the chosen item is in the list and `count` holds for it, otherwise 0. The item is
 * compared at the time of the count, after `openTask` has set it.
 */
const inItem = (count: (held: Task['checklist'][number]) => unknown) =>
  inTask((task) => task.checklist.some((held) => held.idOpcion === item.idOpcion && count(held)));

/**
 * The rows with `makes` measure a number of tasks, follow-ups or checklist items, because
 * something made twice shows there as one more. A yes or no, as for a title, would look the same
 * after a second time.
 */
const rows: LostAnswer[] = [
  {
    method: 'tareas_addTarea',
    makes: true,
    who: 'regular',
    // Takes the place of `openTask`, since a new task needs neither a loaded task nor an item.
    open: () => [],
    press: () =>
      tasks.addTask({
        ...newTaskFields(newValues('Medir el solar', 'Con la cinta')),
        idRed: 1,
        idGrupo: 4,
        idsPersonasAsignadas: '2',
      }),
    // Counts the whole world, as `inTask` would look only into the demo task.
    held: async () => all().size,
  },
  {
    method: 'tareas_editTarea',
    // `held` compares the title with its bare ampersand, so one that arrived escaped would count
    // as 0.
    press: () =>
      tasks.editTask({
        idTarea,
        titulo: 'Medir & anotar',
        texto: 'Con la cinta.\nY el <láser>',
        publica: false,
        idPrioridad: 5,
        idTemaTarea: 2,
        idUnidadTiempoEstimado: 2,
        unidadesTiempoEstimado: 7,
        fechaInicio: '03/02/2027',
        fechaFin: '05/02/2027',
        progreso: '40',
        addIdsPersonasAsignadas: '14',
        delIdsPersonasAsignadas: '2',
      }),
    held: inTask(({ titulo }) => titulo === 'Medir & anotar'),
  },
  {
    method: 'tareas_editTarea',
    name: 'tag',
    press: () => tasks.editTask({ idTarea, addTags: 'solar' }),
    held: inTask(({ tags }) => tags.size),
  },
  {
    method: 'tareas_editTarea',
    name: 'in charge',
    // The change names no person: `held` expects the one who is signed in.
    press: () => tasks.editTask({ idTarea, setYoMeEncargo: 1 }),
    held: inTask(({ inCharge }) => inCharge === MANAGER),
  },
  {
    method: 'tareas_editTarea',
    name: 'off the task',
    who: 'regular',
    press: () => tasks.editTask({ idTarea, delIdsPersonasAsignadas: '2' }),
    held: inTask((task) => active(task).length),
  },
  {
    method: 'tareas_changeEstadoTarea',
    name: 'closed, with the reason',
    makes: true,
    // The reason is what adds a follow-up, so these are counted and not the state.
    press: () => tasks.changeStateTask({ idTarea, idNuevoEstado: 4, motivacion: 'Ya está' }),
    held: inTask((task) => task.followUps.length),
  },
  {
    method: 'tareas_changeEstadoTarea',
    name: 'cancelled',
    press: () => tasks.changeStateTask({ idTarea, idNuevoEstado: 5 }),
    held: inTask(({ idEstado }) => idEstado === 5),
  },
  {
    method: 'tareas_changeEstadoTarea',
    name: 'own state',
    // Sets the state in the person's assignment, so `held` looks there and not at the task's
    // `idEstado`.
    press: () => tasks.changeStateTask({ idTarea, idNuevoEstadoPersona: 4 }),
    held: inTask((task) => task.assignments.some((own) => own.idPersona === MANAGER && own.idEstado === 4)),
  },
  {
    method: 'tareas_changeEstadoTarea',
    name: 'deleted',
    // Deletion is a state as well: the task has to stay in the map for `held` to find it with 6.
    press: () => tasks.changeStateTask({ idTarea, idNuevoEstado: 6 }),
    held: inTask(({ idEstado }) => idEstado === 6),
  },
  {
    method: 'tareas_aplazar',
    press: () => tasks.postponeTask({ idTarea, dias: -1 }),
    held: inTask(({ postponed }) => postponed.get(MANAGER) === -1),
  },
  {
    method: 'tareas_addFollowers',
    press: () => tasks.followerTask({ idTarea, idsPersonasFollowers: MANAGER, addFollower: true }),
    held: inTask(({ followers }) => followers.size),
  },
  {
    method: 'tareas_delFollowers',
    name: 'of a private task',
    who: 'developer',
    // Works on another task than the rest, so it loads that one, and `held` below goes to the map
    // itself instead of through `inTask`.
    open: () => [tasks.getTaskById({ idTarea: FOLLOWED })],
    press: () => tasks.followerTask({ idTarea: FOLLOWED, idsPersonasFollowers: 6, addFollower: false }),
    held: async () => all().get(Number(FOLLOWED))?.followers.size,
  },
  {
    method: 'tareas_addSeguimientoTarea',
    makes: true,
    press: () =>
      followUps.addCommentTask({
        idTarea,
        texto: 'Mira esto <mencion>2</mencion> & dime',
        idsPersonasMencionadas: '2:1',
      }),
    held: inTask((task) => task.followUps.length),
  },
  {
    method: 'tareas_addSeguimientoTarea',
    makes: true,
    name: 'file',
    press: () => followUps.addTaskFile(idTarea, { nombreFichero: 'Acta', nombreFicheroServer: upload }),
    held: inTask((task) => task.followUps.length),
  },
  {
    method: 'tareas_editSeguimientoTarea',
    press: () => followUps.editCommentTask(followUp, { idTarea, texto: 'Mejor así' }),
    held: inTask((task) => task.followUps.some(({ texto }) => texto === 'Mejor así')),
  },
  {
    method: 'tareas_deleteSeguimientoTarea',
    press: () => followUps.deleteCommentTask({ idTarea, idSeguimiento: followUp }),
    held: inTask((task) => task.followUps.length),
  },
  {
    method: 'tareas_addOpcionAChecklist',
    makes: true,
    press: () => checklist.addChecklistOptionTask({ idTarea, texto: 'Pedir & recoger' }),
    held: inTask((task) => task.checklist.length),
  },
  {
    method: 'tareas_editOpcionAChecklist',
    press: () => checklist.editChecklistOptionTask({ idTarea, item }, { texto: 'Pedir & recoger' }),
    held: inItem(({ texto }) => texto === 'Pedir & recoger'),
  },
  {
    method: 'tareas_deleteOpcionAChecklist',
    press: () => checklist.deleteChecklistOptionTask({ idTarea, item }),
    held: inItem(({ eliminada }) => eliminada),
  },
  {
    method: 'tareas_reordenarChecklist',
    // A fraction fits between whole positions: 0.5 sorts after 0 and before 1 without renumbering
    // the others.
    press: () => checklist.sortChecklist({ idTarea, item }, 0.5),
    held: inItem(({ orden }) => orden === 0.5),
  },
  {
    method: 'tareas_moverItemsChecklist',
    // `toSorted` orders a copy, so that looking does not rearrange the sandbox's own list.
    press: () => checklist.moveItemsChecklist(idTarea, { idsOpciones: [item.idOpcion], alInicio: true }),
    held: inTask((task) => task.checklist.toSorted((a, b) => a.orden - b.orden)[0]?.idOpcion === item.idOpcion),
  },
];

// The row is spread last, so its own `who` and `open` win over the manager and `openTask`.
testLostAnswers(
  app,
  rows.map((row) => ({ who: 'manager', open: openTask, ...row })),
);

// The first two files must succeed although the task cannot be read back. Reading is restored
// before the third call is cut, so Croquis, the last one that arrived, must not be taken for
// Plano.
test('while nobody can read the task a second file leaves too, and one that got lost does not pass for the last', async () => {
  const { sandbox, signIn } = app;
  const { dispatch } = await signIn('manager');
  for (const load of openTask()) await dispatch(load);
  // The three share one upload, so only `nombreFichero` tells them apart.
  const attach = (nombreFichero: string) =>
    dispatch(followUps.addTaskFile(idTarea, { nombreFichero, nombreFicheroServer: upload }));
  patience.ms = 50;
  sandbox.mutePushes();
  const lift = sandbox.cut('tareas_getTareas');
  expect(await attach('Acta')).toMatchObject({ ok: true });
  expect(await attach('Croquis')).toMatchObject({ ok: true });
  lift();
  sandbox.cut('tareas_addSeguimientoTarea', { times: 1 });
  expect(await attach('Plano')).toMatchObject({ ok: false });
});
