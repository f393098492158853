import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Providers } from '@/app/Providers';
import { getStore } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import { activitiesSlice } from '@/features/activities/activitiesSlice';
import { ActivitiesList } from '@/features/activities/list/ActivitiesList';
import { useActivitiesTools } from '@/features/activities/list/useActivitiesTools';
import type { ActivityRecord } from '@/features/activities/records';
import { type InAppMeasure, median } from '../measure';

const ROUNDS = 7;
const SETTLED = 700;
const { actions } = activitiesSlice;

/** The posts that have been drawn: a card reads its author's job each time. */
const drawn = new Set<string>();

const post = (id: string, idNotificacion: string | null) => ({
  textoApps: '<p>Hemos movido la cocina a la fachada este para ganar <b>luz</b> por la mañana.</p>',
  idNotificacion,
  persona: {
    nombre: 'Ana',
    get ocupacion() {
      drawn.add(id);
      return { cargo: 'Arquitecta' };
    },
  },
});

const thread = (idActividad: number, comments: number): ActivityRecord => ({
  idActividad,
  red: { idRed: 1, nombre: 'Casa del Lago' },
  ...post(`${idActividad}`, 'nuevo'),
  comentarios: Array.from({ length: comments }, (_, index) => ({
    idComentario: `${idActividad}:${index}`,
    ...post(`${idActividad}:${index}`, null),
  })),
});

const threads = (count: number) => Array.from({ length: count }, (_, index) => thread(index + 1, 2));

const nothing = async () => {};

function Cards({ ids }: { ids: number[] }) {
  const pages = { ids, hasMore: false, reload: nothing, more: nothing, retry: nothing };
  return <ActivitiesList pages={pages} ids={ids} shared={useActivitiesTools()} empty="" />;
}

function time(change: () => unknown) {
  const began = performance.now();
  flushSync(change);
  document.body.getBoundingClientRect();
  return performance.now() - began;
}

export const measure: InAppMeasure = async () => {
  const { dispatch } = getStore();
  const frame = document.body.appendChild(document.createElement('div'));
  frame.style.cssText = 'position: fixed; inset: 0; display: flex';
  const root = createRoot(frame);

  async function show(activities: ActivityRecord[]) {
    flushSync(() => root.render(null));
    dispatch({ type: 'ACTIVITIES_RESET' });
    dispatch(actions.ACTIVITIES_GET_SUCCESS({ view: 'net-1', owner: 'bench', first: true, activities }));
    root.render(
      <Providers>
        <Cards ids={activities.map(({ idActividad }) => idActividad)} />
      </Providers>,
    );
    const count = () => frame.querySelectorAll('*').length;
    let before = -1;
    while (before !== count()) {
      before = count();
      await sleep(SETTLED);
    }
    return before;
  }

  async function ratio(run: (size: number) => Promise<number>, few: number, many: number) {
    const ratios: number[] = [];
    for (let round = 0; round < ROUNDS; round++) ratios.push((await run(many)) / (await run(few)));
    return median(ratios);
  }

  const nodes = (await show(threads(2000))) / (await show(threads(20)));

  await show(threads(500));
  drawn.clear();
  time(() => dispatch(actions.ACTIVITIES_LIKE_SUCCESS({ idActividad: 1, like: true, user: { idPersona: 1 } })));
  const redrawn = drawn.size;

  async function markRead(size: number) {
    await show(threads(size));
    return time(() => dispatch(actions.ACTIVITIES_DELETE_NOTIFICATIONS_NET_GROUP_SUCCESS({ idNet: 1 })));
  }
  async function unfold(comments: number) {
    await show([thread(1, comments), ...threads(20).slice(1)]);
    return time(() => frame.querySelector<HTMLElement>('[aria-expanded]')?.click());
  }

  return [
    { name: 'Cards: nodes, 2000 held against 20', value: nodes, unit: '×', goal: 1.1 },
    { name: 'Cards: redrawn by one like, 500 held', value: redrawn, unit: '', goal: 1 },
    { name: 'Cards: mark a net read, 2000 against 20', value: await ratio(markRead, 20, 2000), unit: '×', goal: 20 },
    { name: 'Cards: unfold 1000 comments against 20', value: await ratio(unfold, 20, 1000), unit: '×', goal: 1.5 },
  ];
};
