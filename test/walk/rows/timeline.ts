/*
 * Prepares the timeline, activity and template screens from the demo activities and the lake net.
 * Some rows pass ids straight from the demo constants, while others first fetch the whole record
 * through ask or activityOf.
 */
import type { NetRecord } from '@/features/nets/records';
import type { ReadyTemplate } from '@/features/timeline/templates/records';
import { accounts } from '../../../sandbox/directory/accounts';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { demoGroups, demoNets } from '../../../sandbox/features/nets/demoNets';
import type { Rows, Scene } from '../row';
import { activityOf } from './activities';

async function lake({ ask }: Scene) {
  const [net] = await ask<[NetRecord]>('redes_getRedesDeIdsRedes', { idsRedes: demoNets.lake });
  return net;
}

/**
 * The activity's key doubles as the variant: thread('six') becomes the stop activities-six, opened
 * as the regular account with the id of that activity.
 */
const thread = (variant: keyof typeof demoActivities) => ({
  variant,
  as: 'regular' as const,
  params: () => ({ idActivity: demoActivities[variant] }),
});

export const timeline = {
  timeline: [
    {},
    {
      variant: 'net',
      params: async (scene) => ({ net: await lake(scene), title: 'Casa del Lago', isTimelineNet: true }),
    },
  ],
  activities: [
    ...(['six', 'edited', 'toRate', 'encrypted', 'formOnly', 'withFiles'] as const).map(thread),
    { variant: 'person', params: () => ({ idPerson: accounts.regular.idPersona }) },
  ],
  activityNote: {
    params: async (scene) => ({
      activity: await activityOf(scene, 'two'),
      hasMyNote: { texto: 'Avisar a la propiedad.', fecha: '2026-11-03T09:30:00Z' },
    }),
  },
  listFilesActivity: {
    as: 'regular',
    // The stop named in over is opened first, by the same person. It comes from the thread list
    // above, so dropping withFiles there would make stepsTo throw.
    params: async (scene) => ({ activity: await activityOf(scene, 'withFiles') }),
    over: 'activities-withFiles',
  },
  newActivityConfiguration: [
    {},
    {
      variant: 'identity',
      // The activity's red and grupo are handed on under the names net and group.
      params: (scene) => activityOf(scene, 'identity').then(({ red, grupo }) => ({ net: red, group: grupo })),
    },
    { variant: 'close', params: async (scene) => ({ activity: await activityOf(scene, 'two'), close: true }) },
  ],
  newActivity: {
    async params(scene) {
      const net = await lake(scene);
      // Looks the group up by id in the net just fetched. If it is not there, a bare group with id
      // 1 takes its place; that one has no identidadesGrupo, so selectedIdentity below is
      // undefined.
      const selectedGroup = net.grupos?.find(({ idGrupo }) => idGrupo === demoGroups.lakeIdentity.idGrupo) ?? {
        idGrupo: 1,
      };
      return { selectedNet: net, selectedGroup, selectedIdentity: selectedGroup.identidadesGrupo?.[0] };
    },
  },
  templates: {
    params: () => ({
      requestParams: { idEntidad: 3, idRed: demoNets.lake, idGrupo: 1, idIdentidad: 0 },
      idPlantilla: 2,
      handleSelectedTemplate() {},
    }),
  },
  newActivityTemplateVariables: {
    params: async ({ ask }) => ({
      template: await ask<ReadyTemplate>('plantillas_prepararPlantilla', { version: 2, idPlantilla: 1 }),
      continueToNewActivity() {},
    }),
  },
  templatePreview: { params: () => ({ title: 'Acta de visita', html: '<p>Visita del <b>lunes</b>.</p>' }) },
  activityReadedNotification: { params: () => ({ idActividad: demoActivities.two }) },
} satisfies Rows;
