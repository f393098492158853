/*
 * Checks that many changes in quick succession cause few reads. Each case slows the answers of one
 * method, pushes the same event twenty times to a signed-in manager and counts the calls that
 * follow. The cases run one after the other on the same sandbox.
 */
import { setTimeout as sleep } from 'node:timers/promises';
import { demoActivities } from '../../sandbox/features/activities/demoActivities';
import { demoTickets } from '../../sandbox/features/incidences/demoTickets';
import { count, type Measure, upTo } from '../measure';
import { atHome } from '../phones';

/** As long as a real server takes to answer, and so longer than the burst. */
const ANSWER_MS = 300;

export const measure: Measure = async (bench) => {
  const { sandbox } = bench;
  await atHome(bench, sandbox, 'manager');

  async function readsAfter(method: string, event: Parameters<typeof sandbox.push>[1]) {
    sandbox.delay(method, ANSWER_MS);
    // Earlier calls stay in the list, so only the difference belongs to the burst.
    const before = sandbox.calls(method).length;
    for (const _ of upTo(20)) sandbox.push('manager', event);
    const reads = () => sandbox.calls(method).length - before;
    // Starting from -1 guarantees one pass. The loop ends once a wait of 900 ms, three answer
    // times, brings no further call, so a read that starts after a slow answer is still counted.
    for (let seen = -1; seen !== reads(); await sleep(3 * ANSWER_MS)) seen = reads();
    return reads();
  }
  const ticket = { tipo: 'incidencias', subtipo: 'updateTicket', data: { idTicket: demoTickets.printer } };
  const activity = { tipo: 'actividad', subtipo: 'actualizar', data: { idActividad: demoActivities.two } };

  return [
    count('Ticket: reads after a burst of 20 changes', await readsAfter('incidencias_getTickets', ticket), 2),
    count(
      'Activity: reads after a burst of 20 changes',
      await readsAfter('actividades_getActividadesDeIdsActividades', activity),
      2,
    ),
  ];
};
