/*
 * Describes to a shared test helper how the signature actions behave when the server's answer is
 * lost, and adds one case of its own for a document sent twice. The cases run against a sandbox
 * server whose state can be read directly. Opening a document stores its ids in the shared `file`,
 * which the actions and some of the readings use later, so `open` has to run before `press` in
 * those cases.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getActividad } from '@/features/activities/actions/reads';
import { patience } from '@/service/echoes';
import { allActivities } from '../../../sandbox/features/activities/model';
import { demoFileNamed } from '../../../sandbox/features/files/demoFiles';
import { netById } from '../../../sandbox/features/nets/access';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import { DEMO_CERTIFICATE_PASSWORD } from '../../../sandbox/features/signatures/certificates';
import * as signatures from './actions';
import type { CertificateRecord } from './records';

/**
 * One app and one sandbox serve the whole module, and the helpers below read that same world.
 */
const app = await appOnSandbox();
const { callAs } = app.sandbox;

/**
 * Asks the sandbox itself and not the app's store, so the result shows what the server holds
 * whether or not the app got its answer.
 */
const certificates = async () =>
  (await callAs<{ arrayCertificados: CertificateRecord[] }>('manager', 'certificados_getCertificadosDePersona'))
    .arrayCertificados;
const sent = { texto: 'Conforme', idsPersonasEntornosMencionadas: '' };
const placed = { posicionX: 0, posicionY: 782, orientacion: 0 };

/** The place that the document had when the screen was opened. */
let file: { idFichero: number; idActividad?: number };
/**
 * Returns a function, so the document is looked up when a case opens and not while the table is
 * being built. The result is the list of reads that the screen would make, here the activity in
 * which the document lies.
 */
const openFile = (name: string) => () => {
  const { idFichero, place } = demoFileNamed(app.sandbox.world, name);
  file = { idFichero, idActividad: place?.idActividad };
  return [getActividad({ idActividad: file.idActividad ?? 0 })];
};
const openInbox = openFile('Certificación 04.pdf');
/**
 * Being signed, rejected or sent shows in the group where an activity lies, so these cases are
 * checked by listing the activities of one group of the signature net.
 */
const inGroup = (name: string) => async () => {
  const net = netById(app.sandbox.world, demoNets.signature);
  const group = net.groups.find(({ nombre }) => nombre === name);
  return [...allActivities(app.sandbox.world).values()].filter(
    ({ idRed, idGrupo }) => idRed === net.idRed && idGrupo === group?.idGrupo,
  );
};

// Each entry names a server method, the action that calls it, and in `held` a reading of the data
// which that action changes. `press` is a function, because the ids in `file` are known only after
// `open`.
testLostAnswers(app, [
  {
    method: 'certificados_createCertificado',
    makes: true,
    who: 'manager',
    open: () => [signatures.getCertificates()],
    press: () => signatures.addCertificate('Una.clave.2026'),
    held: certificates,
  },
  {
    method: 'certificados_eliminarCertificado',
    who: 'manager',
    open: () => [signatures.getCertificates()],
    press: () => signatures.deleteCertificate({ idCertificado: 1 }),
    held: certificates,
  },
  {
    method: 'firma_addImagenFirma',
    press: () => signatures.addSignatureImage('data:image/jpeg;base64,AAAA'),
    // There is a single image rather than a list, so its presence is turned into a number: 0
    // without an image, 1 with one.
    held: async () => Number(!!(await callAs<{ firmaBase64?: string }>('regular', 'firma_getImagenFirma')).firmaBase64),
  },
  {
    method: 'firma_firmarDocumentos',
    who: 'manager',
    open: openInbox,
    press: () =>
      signatures.signDocument(file, {
        ...sent,
        ...placed,
        idCertificado: 1,
        password: DEMO_CERTIFICATE_PASSWORD,
        tipoFirma: 'qr',
      }),
    held: inGroup('Firmados'),
  },
  {
    method: 'firma_rechazarDocumentos',
    who: 'manager',
    open: openInbox,
    press: () => signatures.rejectSignature(file, sent),
    held: inGroup('Rechazados'),
  },
  {
    method: 'firma_enviarDocumentosAFirmar',
    who: 'manager',
    open: openFile('Acabados.pdf'),
    press: () => signatures.sendDocumentsToSign(file, [{ idRed: demoNets.signature }], sent),
    held: inGroup('Pendientes de firma'),
  },
  {
    method: 'firma_firmarConAutofirma',
    makes: true,
    who: 'manager',
    open: openInbox,
    press: () => signatures.signWithAutofirma(file, { pdf: btoa('%PDF-1.7'), imagenFirma: 'AAAA' }),
    // Here the trace is looked for in the comments of the document's activity, and not in a group
    // as with the other ways of signing.
    held: async () => allActivities(app.sandbox.world).get(file.idActividad ?? 0)?.comments,
  },
]);

// The document already carries the state ENVIADO before the action starts, so that state proves
// nothing about this attempt. With the answer lost, the outcome must stay a failure that may have
// been done.
test('a document that was sent to sign before is not taken for sent again', async () => {
  const { dispatch } = await app.signIn('manager');
  openInbox();
  // Shortens the wait so that the test ends quickly. The value belongs to the imported module and
  // is not put back here.
  patience.ms = 50;
  // Has to be set before the dispatch below, which is the call meant to meet the 502.
  app.sandbox.fail('firma_enviarDocumentosAFirmar', { http: 502, error: null });
  const again = { ...file, firma: { estado: 'ENVIADO' as const } };
  const sending = signatures.sendDocumentsToSign(again, [{ idRed: demoNets.signature }], sent);
  expect(await dispatch(sending)).toMatchObject({ ok: false, failure: { mayBeDone: true } });
});
