import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Providers } from '@/app/Providers';
import { getStore } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import { STATES_IN_ORDER } from '@/features/tasks/columns';
import { TasksView } from '@/features/tasks/components/TasksView';
import { TaskPages } from '@/features/tasks/editor/TaskPages';
import type { TaskRecord } from '@/features/tasks/records';
import { TasksPanelView } from '@/features/tasks/screens/TasksPanelView';
import { tasksSlice } from '@/features/tasks/tasksSlice';
import type { InAppMeasure } from '../measure';

const ROUNDS = 21;
const { actions } = tasksSlice;
const Stack = createNativeStackNavigator();

const upTo = (length: number) => Array.from({ length }, (_, index) => index + 1);

/** The cards that have been drawn: each reads its task's topic. */
const drawn = new Set<number>();

const task = (id: number, idEstado = 1, followUps = 5): TaskRecord => ({
  idTarea: String(id),
  titulo: `Revisar el plano ${id}`,
  estado: { idEstado },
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
  const pages = STATES_IN_ORDER.map((state) => [state, upTo(perColumn).map((id) => task(state * 10_000 + id, state))]);
  const tasks = { arrayTareasPorEstado: Object.fromEntries(pages) };
  getStore().dispatch(actions.TASKS_GET_TASKS_SUCCESS({ tasks, states: STATES_IN_ORDER }));
  return <TasksPanelView />;
}

const ofActivity = (count: number) => <TasksView counted tasks={upTo(count).map((id) => task(id))} />;
const discussed = (count: number) => <TaskPages given={task(1, 1, count)} close={() => {}} />;

export const measure: InAppMeasure = async () => {
  const frame = document.body.appendChild(document.createElement('div'));
  frame.style.cssText = 'position: fixed; inset: 0; display: flex';
  const root = createRoot(frame);
  const draw = (content: ReactNode) =>
    flushSync(() =>
      root.render(
        <Providers>
          <NavigationContainer>
            <Stack.Navigator>
              <Stack.Screen name="bench">{() => content}</Stack.Screen>
            </Stack.Navigator>
          </NavigationContainer>
        </Providers>,
      ),
    );

  async function time(make: () => ReactNode) {
    draw(null);
    getStore().dispatch({ type: 'TASKS_RESET' });
    const content = make();
    await sleep(150);
    const began = performance.now();
    draw(content);
    frame.getBoundingClientRect();
    return performance.now() - began;
  }
  async function ratio(make: (count: number) => ReactNode, few: number, many: number) {
    // The first drawing also runs the modules.
    await time(() => make(few));
    // Other work on the machine only ever adds time, so the best round is the truest.
    let [small, large] = [Infinity, Infinity];
    for (let round = 0; round < ROUNDS; round++) {
      large = Math.min(large, await time(() => make(many)));
      small = Math.min(small, await time(() => make(few)));
    }
    return large / small;
  }
  /** With the first column scrolled to so many cards before its end, where lists stop drawing ahead. */
  async function mountedCards(count: number) {
    await time(() => panel(count));
    const cards = () => [...frame.querySelectorAll('[data-testid="task-column-1"] [data-testid="task-card"]')];
    const goal = `Revisar el plano ${10_000 + count - 15}`;
    let scroller = cards()[0]?.parentElement;
    while (scroller && getComputedStyle(scroller).overflowY !== 'auto') scroller = scroller.parentElement;
    for (let step = 0; step < 2000 && !cards().some(({ ariaLabel }) => ariaLabel === goal); step++) {
      scroller?.scrollBy(0, 500);
      await sleep(60);
    }
    cards()
      .find(({ ariaLabel }) => ariaLabel === goal)
      ?.scrollIntoView();
    await sleep(1500);
    return cards().length;
  }

  const opening = await ratio(panel, 10, 400);
  const activity = await ratio(ofActivity, 10, 200);
  const discussion = await ratio(discussed, 5, 500);
  const [few, many] = [await mountedCards(40), await mountedCards(500)];

  drawn.clear();
  flushSync(() => getStore().dispatch(actions.TASKS_GET_TASK_SUCCESS({ task: task(10_485) })));

  return [
    { name: 'Task panel: open with 2000 tasks against 50', value: opening, unit: '×', goal: 1.3 },
    { name: 'Task column: cards mounted at 500 against 40', value: many / few, unit: '×', goal: 1.1 },
    { name: 'Task column: redrawn by one change, 500 held', value: drawn.size, unit: '', goal: 1 },
    { name: 'Tasks of an activity: open 200 against 10', value: activity, unit: '×', goal: 1.5 },
    { name: 'Task screen: open 500 follow-ups against 5', value: discussion, unit: '×', goal: 1.3 },
  ];
};
