/*
 * Compares the script time of a search among 5000 persons of a scope with one among 50. Two phones
 * are opened once, with the persons' call answered by generated data, and then take turns at
 * searching. Time is read as the growth of the page's script counter, so that waiting does not
 * count.
 */
import { demoScopes } from '../../sandbox/features/incidences/demoTickets';
import { inTurns, type Measure, ratio, upTo } from '../measure';
import { atHome, calm, processorTime, push, shows, time } from '../phones';

const ROUNDS = 7;

const persons = (count: number) =>
  upTo(count).map((number) => ({
    idPersona: 100_000 + number,
    nombre: number % 2 ? 'Ángela' : 'Óscar',
    apellido1: `Núñez ${number}`,
  }));

export const measure: Measure = async (bench) => {
  async function openScope(size: number) {
    const page = await atHome(bench, bench.sandbox, 'manager');
    const json = { status: 'OK', error: null, data: { arrayPersonas: persons(size) } };
    await page.route('**/incidencias_getPersonas*', (route) => route.fulfill({ json }));
    const scope = { idAmbito: demoScopes.computing, nombre: 'Todos' };
    await time(page, push('incidencesManageScopeUsers', { scope }), shows('Ángela'));
    await calm(page);
    // The search's pause is no part of it.
    return { page, scriptTime: await processorTime(page, 'ScriptDuration') };
  }

  const phones = await Promise.all([openScope(50), openScope(5000)]);
  const searches = await inTurns(ROUNDS, phones, async ({ page, scriptTime }, round) => {
    // The text changes every round because the same one again would find the other name already
    // gone and end at once. An even round searches for oscar and waits until no Ángela is shown.
    const [text, gone] = round % 2 ? ['angela', 'Óscar'] : ['oscar', 'Ángela'];
    const before = await scriptTime();
    await page.getByRole('searchbox').last().fill(text);
    await page.waitForFunction(`!${shows(`${gone} Núñez`)}`);
    return (await scriptTime()) - before;
  });
  return [ratio('Scope: search of 5000 persons against 50', searches, 2)];
};
