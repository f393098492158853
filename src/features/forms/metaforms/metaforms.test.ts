/*
 * Checks how answers are put into conditions, how a paged metaform run behaves and how a deletion
 * changes the stored list. The first test calls a pure function, while the others sign in to an
 * app on one shared sandbox. Runs go on in the background after they are started, so their tests
 * poll the latest report before they look at the outcome.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { demoMetaforms } from '../../../../sandbox/features/forms/metaforms';
import { DEMO_NET_KEY } from '../../../../sandbox/features/nets/demoNets';
import { deleteMetaForm, getMetaForms } from '../actions/metaforms';
import { ASKED, withAnswers } from './conditions';
import { type MetaformResults, runMetaform } from './runMetaform';

const { sandbox, signIn } = await appOnSandbox();

/**
 * The name under which the sandbox both lists the page requests and makes them fail.
 */
const RUN = 'metaformularios_ejecutarMetaformulario';

/**
 * The run reports once before its first request, so last() has a result as soon as this resolves.
 * Fields in the request argument replace the default empty filters.
 */
async function start(idMetaformulario: number, request = {}) {
  const { dispatch } = await signIn('manager');
  const reports: MetaformResults[] = [];
  const pause = runMetaform(dispatch, { _id: '', idMetaformulario }, { filtros: [], ...request }, (results) =>
    reports.push(results),
  );
  return { pause, last: () => reports.at(-1) };
}

// The first two conditions share the key "7:801", yet the fixed one must keep its text. The third
// has the key "8:801", for which there is no answer, so it stays asked. A null counts as an
// answer, unlike undefined.
test('an answer fills the asked condition, and not a fixed one that is like it', () => {
  const condition = { idComponente: 7, idCondicional: '801' };
  const groups = [
    [{ ...condition, valor: ASKED }],
    [
      { ...condition, valor: 'León' },
      { ...condition, idComponente: 8, valor: ASKED },
    ],
  ];
  expect(
    withAnswers(groups, { '7:801': null })
      .flat()
      .map(({ valor }) => valor),
  ).toEqual([null, 'León', ASKED]);
});

test('all pages share one run, and only the first carries the password', async () => {
  const { last } = await start(demoMetaforms.many, { passwordDeCifrado: DEMO_NET_KEY });
  await expect.poll(() => last()?.status).toBe('finished');
  const pages = sandbox.calls(RUN).map(({ params }) => params);
  expect(last()?.metaFormData.size).toBeGreaterThanOrEqual(640);
  expect(last()?.metaFormTotal).toBe(last()?.metaFormData.size);
  expect(new Set(pages.map((page) => page.idEjecucionMetaformulario)).size).toBe(1);
  expect(pages.filter((page) => page.passwordDeCifrado)).toEqual([pages[0]]);
});

// The first request carries no offset and succeeds, which leaves its 50 answers in the total when
// the second one fails.
test('a failed page counts as a pause and keeps what came before', async () => {
  sandbox.fail(RUN, { http: 502, error: null, when: (params) => !!params.idActividadOffset });
  const { last } = await start(demoMetaforms.many);
  await expect.poll(last).toMatchObject({ status: 'paused', metaFormTotal: 50 });
});

test('a deleted metaform leaves the list, whichever id the answer names', async () => {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(getMetaForms());
  await dispatch(deleteMetaForm({ idMetaformulario: `mf-${demoMetaforms.twelve}` }));
  expect(getState().metaForms.metaForms.map(({ idMetaformulario }) => idMetaformulario)).not.toContain(
    demoMetaforms.twelve,
  );
});
