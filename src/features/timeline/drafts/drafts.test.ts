import { accounts, appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getDrafts as getCopies } from '@/core/LocalStore';
import { getDrafts, keepDraft, saveDraft } from './actions';
import { type DraftRecord, generateDraftDataToSave, mergeDrafts } from './DraftUtils';

const { sandbox, signIn } = await appOnSandbox();

const copies = () => getCopies<DraftRecord>(accounts.manager);

test('a change that the server missed outlives its older draft there, until it is synchronised', async () => {
  const { dispatch, getState } = await signIn('manager');
  const shown = () => mergeDrafts(getState().drafts.drafts, copies()).drafts;
  await dispatch(getDrafts());
  const count = shown().length;
  const lift = sandbox.cut('borradores_saveBorrador');
  await dispatch(keepDraft({ ...(shown().at(-1) as DraftRecord), texto: 'Nuevo' }));
  await expect.poll(() => sandbox.calls('borradores_saveBorrador')).not.toHaveLength(0);
  await dispatch(getDrafts());
  expect(shown()).toHaveLength(count);
  expect(shown()[0]).toMatchObject({ texto: 'Nuevo', noSync: true });

  lift();
  await dispatch(saveDraft(generateDraftDataToSave(shown()[0] as DraftRecord)));
  expect([copies(), shown()[0]?.texto, shown()[0]?.noSync]).toEqual([[], 'Nuevo', undefined]);
});
