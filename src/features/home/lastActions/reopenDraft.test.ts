/*
 * Runs reopenDraft in the sandbox app, signed in as a manager, for a draft whose references can
 * all be found and for one whose group cannot.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { generateDraftDataToSave } from '@/features/timeline/drafts/DraftUtils';
import { demoNets } from '../../../../sandbox/features/nets/demoNets';
import { reopenDraft } from './reopenDraft';

const { signIn } = await appOnSandbox();

test('a draft reopens with its person, identity and form, and not at all without its group', async () => {
  const { dispatch } = await signIn('manager');
  const values = {
    idEntidad: 3,
    idRed: demoNets.oneWay,
    idGrupo: 2,
    idIdentidad: 3,
    idPersonaHiloPrivado: 2,
    idFormularioPlantilla: 1,
  };
  // The values pass through the function that prepares a draft for saving, so what is reopened has
  // the stored form.
  const { publicId, doc } = generateDraftDataToSave(values);
  expect(await dispatch(reopenDraft({ publicId, ...doc }))).toMatchObject({
    data: [
      'newActivity',
      {
        selectedUserNewThread: { idPersona: 2 },
        selectedIdentity: { nombre: 'Dirección' },
        selectedFormTemplate: { nombre: 'Parte de obra' },
      },
    ],
  });
  // Group 99 is not found in the net, so toActivity stops before the person is read. That counts
  // as success without a destination, not as a failure.
  expect(await dispatch(reopenDraft({ publicId, ...doc, idGrupo: 99 }))).toEqual({ ok: true, data: undefined });
});
