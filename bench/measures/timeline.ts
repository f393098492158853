/*
 * Times the first activity card of one net's timeline, on phones whose platform holds 20
 * activities and on others with 2000.
 */
import { growActivities } from '../../sandbox/features/activities/demoActivities';
import { demoNets } from '../../sandbox/features/nets/demoNets';
import { type Measure, ratio } from '../measure';
import { has, phonesOfTwoSizes, push, time } from '../phones';

const place = { idRed: demoNets.register, idGrupo: 1 };

export const measure: Measure = async (bench) => {
  const phones = await phonesOfTwoSizes(bench, {
    who: 'regular',
    sizes: [20, 2000],
    rounds: 7,
    // Runs once per platform, before its phones start; the net it returns becomes the params of
    // the timeline route.
    async grow(sandbox, size) {
      growActivities(sandbox.world, size, 1000, sandbox.world.createdAt, place);
      const [net] = await sandbox.callAs<object[]>('regular', 'redes_getRedesDeIdsRedes', { idsRedes: place.idRed });
      return { net };
    },
  });
  const opening = await phones.inTurns((page, { grown }) =>
    time(page, push('timeline', grown), has('[data-testid^=activity-]')),
  );
  return [ratio('Net: first card, 2000 activities against 20', opening, 1.3)];
};
