/*
 * Measures the task panel, the tasks of an activity and the task screen, each with many entries
 * against few, and checks that the panel neither mounts nor redraws more cards as it grows.
 * Openings are timed from a store that has been reset. The tasks note in a shared set when they
 * are drawn, which is how the redraws are counted. That count comes last, on the panel that the
 * mounting check leaves open.
 */
import type { ReactNode } from 'react';
import { getStore } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import { STATES_IN_ORDER } from '@/features/tasks/columns';
import { TasksView } from '@/features/tasks/components/TasksView';
import { TaskPages } from '@/features/tasks/editor/TaskPages';
import type { TaskRecord } from '@/features/tasks/records';
import { TasksPanelView } from '@/features/tasks/screens/TasksPanelView';
import { tasksSlice } from '@/features/tasks/tasksSlice';
import { type Both, count, type InAppMeasure, inTurns, ratio, upTo } from '../measure';
import { open, openWhole, time, timesOf } from '../stage';

const { actions } = tasksSlice;

/** The cards that have been drawn: each reads its task's topic. */
const drawn = new Set<number>();

const task = (id: number, idEstado = 1, followUps = 5): TaskRecord => ({
  idTarea: String(id),
  titulo: `Revisar el plano ${id}`,
  estado: { idEstado },
  // A getter, because a plain field could not tell that it was read. The set holds ids, so a card
  // that is drawn twice counts once.
  get temaTarea() {
    drawn.add(id);
    return { idTemaTarea: 1, nombre: 'Diseño' };
  },
  red: { idRed: 1, nombre: 'Casa del Lago' },
  grupo: { idGrupo: 1, nombre: 'Planos' },
  personasAsignadas: upTo(3).map((idPersona) => ({ idPersona, idEstado })),
  seguimientos: upTo(followUps).map((idSeguimiento) => ({ idSeguimiento, texto: '<p>Falta la <b>sección</b>.</p>' })),
  fechaInicio: '2026-01-10',
  fechaFin: '2026-02-10',
  permisos: { puedeEditar: true, puedePonerTags: true },
});

/** Every task is held, as after scrolling through all the pages. */
function panel(perColumn: number) {
  // The state's multiple of 10,000 keeps ids apart between columns: card 485 of state 1 is task
  // 10485, and that of state 2 is 20485.
  const pages = STATES_IN_ORDER.map((state) => [state, upTo(perColumn).map((id) => task(state * 10_000 + id, state))]);
  const tasks = { arrayTareasPorEstado: Object.fromEntries(pages) };
  getStore().dispatch(actions.TASKS_GET_TASKS_SUCCESS({ tasks, states: STATES_IN_ORDER }));
  return <TasksPanelView />;
}

const ofActivity = (count: number) => <TasksView counted tasks={upTo(count).map((id) => task(id))} />;
const discussed = (count: number) => <TaskPages given={task(1, 1, count)} close={() => {}} />;

/**
 * Returns a function, so that the reset and the filling of the store happen at each opening and
 * not when the measure is set up. Without the reset, an opening would start with the tasks of the
 * one before.
 */
const anew = (make: (count: number) => ReactNode, count: number) => () => {
  getStore().dispatch({ type: 'TASKS_RESET' });
  return make(count);
};

const openings = (make: (count: number) => ReactNode, sizes: Both<number>) =>
  timesOf(sizes, (count) => open(anew(make, count)), 15);

/** With the first column scrolled to so many cards before its end, where lists stop drawing ahead. */
async function mountedCards(count: number) {
  await openWhole(anew(panel, count));
  const cards = () => [...document.querySelectorAll('[data-testid="task-column-1"] [data-testid="task-card"]')];
  // Fifteen before the end: card 10025 in a column of 40, and 10485 in one of 500.
  const goal = () => cards().find(({ ariaLabel }) => ariaLabel === `Revisar el plano ${10_000 + count - 15}`);
  // Cards are mounted as the list scrolls, so the goal may not exist yet. Each step scrolls to the
  // last mounted card and gives the list 60 ms to add more; after 2000 steps, about two minutes,
  // it gives up.
  for (let step = 0; step < 2000 && !goal(); step++) {
    cards().at(-1)?.scrollIntoView();
    await sleep(60);
  }
  goal()?.scrollIntoView();
  await probe.calm();
  await probe.calm();
  return cards().length;
}

export const measure: InAppMeasure = async () => {
  const opening = await openings(panel, [10, 400]);
  const activity = await openings(ofActivity, [10, 200]);
  const discussion = await openings(discussed, [5, 500]);
  const mounted = await inTurns(1, [40, 500], mountedCards);

  // Forgets the cards drawn while opening and scrolling, so that the set holds just those drawn by
  // the change below.
  drawn.clear();
  // Replaces the very card that the column of 500 was scrolled to, 10000 + 500 - 15. A card that
  // is not mounted would not be redrawn, and the count would miss it.
  time(() => getStore().dispatch(actions.TASKS_GET_TASK_SUCCESS({ task: task(10_485) })));

  // The panel's sizes above are per column, while this name gives the total over all columns.
  return [
    ratio('Task panel: open with 2000 tasks against 50', opening, 1.3),
    ratio('Task column: cards mounted at 500 against 40', mounted, 1.1, 'cards'),
    count('Task column: redrawn by one change, 500 held', drawn.size, 1),
    ratio('Tasks of an activity: open 200 against 10', activity, 1.5),
    ratio('Task screen: open 500 follow-ups against 5', discussion, 1.3),
  ];
};
