/*
 * Opens the activity routes, with a lookup, also used by other rows, that gets a demo activity by
 * name through the server.
 */
import type { ActivityRecord } from '@/features/activities/records';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import type { Rows, Scene } from '../row';
import { netOf, variants } from './nets';

export async function activityOf({ ask }: Scene, name: keyof typeof demoActivities) {
  const params = { idsActividades: demoActivities[name], cerradas: true };
  // The tuple type only asserts that one comes back: an empty answer leaves `activity` undefined
  // without an error here.
  const [activity] = await ask<[ActivityRecord]>('actividades_getActividadesDeIdsActividades', params);
  return activity;
}

export const activities = {
  listElements: {
    params: async (scene) => ({
      typeElement: 'likes',
      options: (await activityOf(scene, 'broadcast')).personasMeGusta,
    }),
  },
  pollNet: [{ params: netOf('runningPoll') }, ...variants('pendingPoll', 'finishedPoll')],
} satisfies Rows;
