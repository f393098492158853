/*
 * Runs in the page and measures the timeline's cards with activities made up here and put straight
 * into the app's store. A list is drawn whole through show, then one change is made, and nodes,
 * milliseconds or the ids of redrawn posts are read. The store and the set of drawn ids are
 * shared, so the steps must run one after another.
 */
import { getStore } from '@/core/store/store';
import { activitiesSlice } from '@/features/activities/activitiesSlice';
import type { ActivityRecord } from '@/features/activities/records';
import { ActivitiesList } from '@/features/timeline/list/ActivitiesList';
import { useActivitiesTools } from '@/features/timeline/list/useActivitiesTools';
import { count, type InAppMeasure, pick, ratio } from '../measure';
import { nodes, openWhole, time, timesOf, wholePages } from '../stage';

const { actions } = activitiesSlice;
const { dispatch } = getStore();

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

/**
 * Spreading a post copies the reference to persona and leaves its getter unread; a getter at the
 * top level would run here and leave a plain value.
 */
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

function Cards({ ids }: { ids: number[] }) {
  return <ActivitiesList pages={wholePages(ids)} ids={ids} shared={useActivitiesTools()} empty="" />;
}

const show = (activities: ActivityRecord[]) =>
  openWhole(() => {
    // This callback runs once the screen is emptied, so no list still on show reacts while the
    // store is refilled.
    dispatch({ type: 'ACTIVITIES_RESET' });
    dispatch(actions.ACTIVITIES_GET_SUCCESS({ view: 'net-1', owner: 'bench', first: true, activities }));
    return <Cards ids={activities.map(({ idActividad }) => idActividad)} />;
  });

async function markRead(size: number) {
  await show(threads(size));
  const mounted = nodes();
  return { mounted, ms: time(() => dispatch(actions.ACTIVITIES_DELETE_NOTIFICATIONS_NET_GROUP_SUCCESS({ idNet: 1 }))) };
}

async function unfold(comments: number) {
  // Both sizes hold 20 threads and differ only in the first one's comments, so the list's length
  // has no part in the ratio.
  await show([thread(1, comments), ...threads(20).slice(1)]);
  return time(() => document.querySelector<HTMLElement>('[aria-expanded]')?.click());
}

export const measure: InAppMeasure = async () => {
  await show(threads(500));
  drawn.clear();
  time(() => dispatch(actions.ACTIVITIES_LIKE_SUCCESS({ idActividad: 1, like: true, user: { idPersona: 1 } })));
  // Read before markRead draws other lists, whose posts would join the set.
  const redrawn = drawn.size;
  const marking = await timesOf([20, 2000], markRead, 3);

  return [
    ratio(
      'Cards: nodes, 2000 held against 20',
      pick(marking, ({ mounted }) => mounted),
      1.1,
      'nodes',
    ),
    count('Cards: redrawn by one like, 500 held', redrawn, 1),
    ratio(
      'Cards: mark a net read, 2000 against 20',
      pick(marking, ({ ms }) => ms),
      20,
    ),
    ratio('Cards: unfold 1000 comments against 20', await timesOf([20, 1000], unfold, 7), 1.5),
  ];
};
