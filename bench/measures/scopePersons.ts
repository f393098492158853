import { storeSession } from '../../e2e/support/session';
import { openRoute } from '../../e2e/support/walk';
import { demoScopes } from '../../sandbox/features/incidences/demoTickets';
import { type Measure, median } from '../measure';

const ROUNDS = 7;

const persons = (length: number) =>
  Array.from({ length }, (_, index) => ({
    idPersona: 100_000 + index,
    nombre: index % 2 ? 'Ángela' : 'Óscar',
    apellido1: `Núñez ${index}`,
  }));

/** Milliseconds of script that the page has run. The search's pause is no part of them. */
const scriptTime = ({ metrics }: { metrics: { name: string; value: number }[] }) =>
  1000 * (metrics.find(({ name }) => name === 'ScriptDuration')?.value ?? NaN);

export const measure: Measure = async ({ sandbox, onPhone }) => {
  const search = (size: number) =>
    onPhone(async (page) => {
      await storeSession(page, sandbox, 'manager');
      const json = { status: 'OK', error: null, data: { arrayPersonas: persons(size) } };
      await page.route('**/incidencias_getPersonas*', (route) => route.fulfill({ json }));
      await page.goto('/');
      await page.getByTestId('home').waitFor();
      await openRoute(page, 'incidencesManageScopeUsers', {
        scope: { idAmbito: demoScopes.computing, nombre: 'Todos' },
      });
      await page.getByText('Ángela').first().waitFor();
      const tools = await page.context().newCDPSession(page);
      await tools.send('Performance.enable');
      const times: number[] = [];
      for (let round = 0; round < ROUNDS; round++) {
        const [text, gone] = round % 2 ? ['angela', 'Óscar'] : ['oscar', 'Ángela'];
        const before = scriptTime(await tools.send('Performance.getMetrics'));
        await page.getByRole('searchbox').last().fill(text);
        await page.getByText(gone).first().waitFor({ state: 'hidden' });
        times.push(scriptTime(await tools.send('Performance.getMetrics')) - before);
      }
      return median(times);
    });
  const [few, many] = [await search(50), await search(5000)];
  return [{ name: 'Scope: search of 5000 persons against 50', value: many / few, unit: '×', goal: 2 }];
};
