import type { ActivityRecord } from '@/features/activities/records';
import type { NetRecord } from '@/features/nets/records';
import { accounts } from '../../../sandbox/directory/accounts';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import type { Rows, Scene } from '../row';

async function activityOf({ ask }: Scene, name: keyof typeof demoActivities) {
  const params = { idsActividades: demoActivities[name], cerradas: true };
  const [activity] = await ask<[ActivityRecord]>('actividades_getActividadesDeIdsActividades', params);
  return activity;
}

async function lake({ ask }: Scene) {
  const [net] = await ask<[NetRecord]>('redes_getRedesDeIdsRedes', { idsRedes: demoNets.lake });
  return net;
}

const thread = (variant: keyof typeof demoActivities) => ({
  variant,
  as: 'regular' as const,
  params: () => ({ idActivity: demoActivities[variant] }),
});

export const activities: Rows = {
  timeline: [
    {},
    {
      variant: 'net',
      params: async (scene) => ({ net: await lake(scene), title: 'Casa del Lago', isTimelineNet: true }),
    },
  ],
  activities: [
    ...(['six', 'edited', 'toRate', 'encrypted', 'formOnly', 'acknowledged'] as const).map(thread),
    { variant: 'person', params: () => ({ idPerson: accounts.regular.idPersona }) },
  ],
  activityNote: {
    params: async (scene) => ({
      activity: await activityOf(scene, 'two'),
      hasMyNote: { texto: 'Avisar a la propiedad.', fecha: '2026-11-03T09:30:00Z' },
    }),
  },
  activityReadedNotification: { params: () => ({ idActividad: demoActivities.two }) },
};
