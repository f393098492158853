import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { setLikeMe } from './actions/marks';
import { getActividad } from './actions/reads';
import type { ActivityRecord } from './records';

const app = await appOnSandbox();

const idActividad = demoActivities.none;

async function activity() {
  const params = { idsActividades: idActividad, cerradas: true };
  const [found] = await app.sandbox.callAs<ActivityRecord[]>(
    'regular',
    'actividades_getActividadesDeIdsActividades',
    params,
  );
  return found;
}

testLostAnswers(app, [
  {
    method: 'actividades_setMeGustaActividad',
    open: () => [getActividad({ idActividad })],
    press: () => setLikeMe({ idActividad, like: true }),
    held: async () => (await activity())?.personasMeGusta,
  },
]);
