/*
 * Runs the signing actions against a sandbox server, mostly for the cases where the answer is a
 * refusal, gets lost or contradicts the document's state. Each test starts with `inInbox`, which
 * signs in, reads the activity and gives a `sign` helper bound to one document.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test, vi } from 'vitest';
import { getActividad } from '@/features/activities/actions/reads';
import { t } from '@/i18n';
import { DONE } from '@/service/callServer';
import { demoFileNamed } from '../../../sandbox/features/files/demoFiles';
import { DEMO_CERTIFICATE_PASSWORD } from '../../../sandbox/features/signatures/certificates';
import { signDocument } from './actions';
import { explainSigningFailure, tellOutcome } from './tellOutcome';

vi.mock('@/components/ui/overlays/showAlert', () => ({ showAlert: vi.fn() }));

/**
 * One sandbox serves all the tests here, while each test signs in for itself.
 */
const { sandbox, signIn } = await appOnSandbox();

/**
 * The activity has to be in the store before signing, since `isShown` tells by its presence there
 * whether it has left the inbox.
 */
async function inInbox() {
  const { dispatch, getState } = await signIn('manager');
  const { idFichero, place } = demoFileNamed(sandbox.world, 'Certificación 04.pdf');
  const idActividad = place?.idActividad ?? 0;
  await dispatch(getActividad({ idActividad }));
  const signature = {
    texto: 'Conforme',
    idsPersonasEntornosMencionadas: '',
    idCertificado: 1,
    tipoFirma: 'qr',
    posicionX: 0,
    posicionY: 782,
    orientacion: 0,
  };
  return {
    idActividad,
    idFichero,
    dispatch,
    async sign(password = DEMO_CERTIFICATE_PASSWORD) {
      // Gives `true` on success and otherwise the text a user would read, so a test can compare
      // both with one `expect`.
      const outcome = await dispatch(signDocument({ idFichero, idActividad }, { ...signature, password }));
      return outcome.ok || explainSigningFailure(outcome.failure);
    },
    isShown: () => !!getState().activities.activities?.[idActividad],
    getState,
  };
}

// The failed call must take its mark back. If the mark stayed, the pushed deletion would be
// ignored and the activity would remain shown.
test('a wrong password is told in plain words, and the activity’s next deletion is not swallowed', async () => {
  const { idActividad, sign, isShown } = await inInbox();
  expect(await sign('wrong')).toBe(t('MSG_no_se_pudo_verificar_el_certificado_contrasena_invalida_PREGUNTA'));
  sandbox.push('manager', { tipo: 'actividad', subtipo: 'eliminar', data: { idActividad } });
  await expect.poll(isShown).toBe(false);
});

// All three sources are taken away: the push, the answer and the reading of the file. Once
// `readable()` has run, signing again gives true.
test('the outcome is called unknown only when the document can not be read either', async () => {
  const { sign } = await inInbox();
  sandbox.mutePushes();
  sandbox.loseAnswer('firma_firmarDocumentos');
  const readable = sandbox.cut('ficheros_getFicherosDeIdsFicheros');
  expect(await sign()).toBe(t('MVL_no_se_sabe_si_se_ha_firmado_DESC'));
  readable();
  expect(await sign()).toBe(true);
});

// After the failed call the document can be read, but its state is a rejection and not the one
// that signing looks for.
test('a document that was rejected elsewhere never passes for signed', async () => {
  const { sign, idFichero } = await inInbox();
  const rejection = { idsFicheros: idFichero, texto: 'Falta una hoja', idsPersonasEntornosMencionadas: '' };
  await sandbox.callAs('manager', 'firma_rechazarDocumentos', rejection);
  sandbox.fail('firma_firmarDocumentos', { http: 502, error: null });
  expect(await sign()).not.toBe(true);
});

// `changeDocument` doesn't wait for the activity to be read again, so the poll does. The second
// attempt is refused, and that refusal must reach the caller alone and not the global error.
test('a signature that holds raises no error over the activity that has left the inbox', async () => {
  const { sign, getState } = await inInbox();
  expect(await sign()).toBe(true);
  await expect.poll(() => sandbox.calls('actividades_getActividadesDeIdsActividades').length).toBeGreaterThan(1);
  expect(await sign()).toBe('El documento ya no está pendiente de firma');
  expect(getState().errors.globalError).toBeFalsy();
});

// The check inside `pop` pins the order: the activity is still in the store while a screen closes,
// and is gone once `tellOutcome` has finished.
test('a signed document leaves its inbox once the screens that show it have closed', async () => {
  const { idActividad, dispatch, sign, isShown } = await inInbox();
  expect(await sign()).toBe(true);
  expect(isShown()).toBe(true);
  const screens = { isFocused: () => true, pop: () => expect(isShown()).toBe(true) };
  await dispatch(tellOutcome(DONE, screens, { idActividad }, { done: 'Firmado', failed: 'Error' }));
  expect(isShown()).toBe(false);
});
