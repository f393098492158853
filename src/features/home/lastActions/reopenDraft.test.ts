import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { generateDraftDataToSave } from '@/features/timeline/drafts/DraftUtils';
import { demoNets } from '../../../../sandbox/features/nets/demoNets';
import { reopenDraft } from './reopenDraft';

const { signIn } = await appOnSandbox();

test('a private draft reopens with its person and identity, and not at all without its group', async () => {
  const { dispatch } = await signIn('manager');
  const values = { idEntidad: 3, idRed: demoNets.oneWay, idGrupo: 2, idIdentidad: 3, idPersonaHiloPrivado: 2 };
  const { publicId, doc } = generateDraftDataToSave(values);
  expect(await dispatch(reopenDraft({ publicId, ...doc }))).toMatchObject({
    data: ['newActivity', { selectedUserNewThread: { idPersona: 2 }, selectedIdentity: { nombre: 'Dirección' } }],
  });
  expect(await dispatch(reopenDraft({ publicId, ...doc, idGrupo: 99 }))).toEqual({ ok: true, data: undefined });
});
