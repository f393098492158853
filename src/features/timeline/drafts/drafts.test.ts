/*
 * Runs the draft actions against a sandboxed server to check which version of a draft wins when
 * phone and server disagree. The first two tests rest on timestamps, which decide both what
 * `mergeDrafts` shows and what `forgetDraft` may delete. The last one needs no server and looks at
 * the ids alone.
 */
import { accounts, appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { forgetDraft, getCopies, getDrafts, keepDraft, saveDraft } from './actions';
import { type DraftRecord, generateDraftDataToSave, getIdDraft, mergeDrafts } from './DraftUtils';

const { sandbox, signIn } = await appOnSandbox();

const copies = () => getCopies(accounts.manager.idPersona);

test('a change that the server missed outlives its older draft there, until it is synchronised', async () => {
  const { dispatch, getState } = await signIn('manager');
  const shown = () => mergeDrafts(getState().drafts.drafts, copies()).drafts;
  await dispatch(getDrafts());
  const count = shown().length;
  const lift = sandbox.cut('borradores_saveBorrador');
  // The last draft shown is the oldest. Saving stamps it with the current time, so it has to move
  // to the front, where the checks below look for it.
  await dispatch(keepDraft(generateDraftDataToSave({ ...(shown().at(-1) as DraftRecord), texto: 'Nuevo' })));
  // `keepDraft` succeeds as soon as the copy is written and does not wait for the server, so the
  // failed call has to be awaited separately.
  await expect.poll(() => sandbox.calls('borradores_saveBorrador')).not.toHaveLength(0);
  await dispatch(getDrafts());
  expect(shown()).toHaveLength(count);
  expect(shown()[0]).toMatchObject({ texto: 'Nuevo', noSync: true });

  lift();
  await dispatch(saveDraft(generateDraftDataToSave(shown()[0] as DraftRecord)));
  expect([copies(), shown()[0]?.texto, shown()[0]?.noSync]).toEqual([[], 'Nuevo', undefined]);
});

test('a draft that another phone has changed since outlives the publication of what it said', async () => {
  const { dispatch, getState } = await signIn('manager');
  await dispatch(getDrafts());
  const [opened, other] = getState().drafts.drafts as [DraftRecord, DraftRecord];
  // One millisecond later than the opened version is enough for `forgetDraft` to leave the draft
  // alone.
  const doc = { ...opened, texto: 'Más nuevo', timestamp: opened.timestamp + 1 };
  await sandbox.callAs('manager', 'borradores_saveBorrador', { id: opened.publicId, doc });
  await expect.poll(() => getState().drafts.drafts.map(({ texto }) => texto)).toContain('Más nuevo');
  for (const draft of [opened, other]) await dispatch(forgetDraft(draft));
  await dispatch(getDrafts());
  expect(getState().drafts.drafts.map(({ publicId }) => publicId)).toContain(opened.publicId);
  expect(getState().drafts.drafts.map(({ publicId }) => publicId)).not.toContain(other.publicId);
});

test('a second answer to the same thread is a draft of its own', () => {
  // Only the starting time differs, 1 against 2, so nothing else could tell the two ids apart.
  const answer = { idEntidad: 4, idRed: 1, idGrupo: 2, idActividad: 3 };
  expect(getIdDraft(answer, 1)).not.toBe(getIdDraft(answer, 2));
});
