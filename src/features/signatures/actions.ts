/*
 * Builds the server calls for signing documents and forms, for the stored signature image and for
 * certificates. What changes a document or form runs through `changeDocument`, which sets a mark
 * where one is given, makes the call and has the activity read again. When an answer is lost, the
 * look-up given with a call decides whether it took effect. Image and certificate calls put their
 * results into their own slices instead.
 */
import type { Action } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { foundCommentFiles } from '@/features/activities/actions/foundComment';
import { rereadActivity } from '@/features/activities/actions/reads';
import { getFilesById } from '@/features/files/getFilesById';
import type { FileRecord, SignatureState } from '@/features/files/records';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { hasReason } from '@/service/errors/errorTexts';
import { found, newSince } from '@/service/found';
import { afterReading } from '@/service/soon';
import { CERTIFICATE_CHANGES, certificatesSlice } from './certificatesSlice';
import type { CertificateRecord, SignatureText, Signer } from './records';
import type { Placement } from './SignaturesUtils';
import { IMAGE_CHANGES, type Mark, signatureSlice } from './signatureSlice';

const { actions } = signatureSlice;

const ALL_PAGES = 0;
/**
 * Sent for both form ids when the signing app has signed a file, as no form is involved there.
 */
const NO_FORM = -1;

/** For a call whose screen tells every failure in its own words. */
const toldByScreen = { quiet: hasReason, tellsEveryFailure: false };

/**
 * `idActividad` may be absent; then no activity is read again and the mark holds null. `firma` is
 * the state before the call, against which `foundInState` judges whether the wanted state would be
 * new.
 */
type Document = Pick<FileRecord, 'idFichero' | 'idActividad' | 'firma'>;

/** Only the activity, read again, tells a file's new state; and after a lost answer whether there is one. */
const changeDocument =
  <Result>(
    { idActividad }: Pick<Document, 'idActividad'>,
    call: ServerAction<Result>,
    mark?: (mark: Mark) => Action,
  ): ServerAction<Result> =>
  async (dispatch) => {
    // Set before the call, because the push about the activity may arrive earlier than the answer.
    // After a success it is left in place.
    if (mark) dispatch(mark({ idActividad: idActividad ?? null }));
    const outcome = await dispatch(call);
    // A mark left behind would swallow the activity's next real deletion.
    if (mark && !outcome.ok) dispatch(mark({ idActividad: null }));
    // Not awaited, so the caller gets the outcome at once and the store catches up later. A plain
    // refusal changes nothing on the server and causes no reading.
    if (idActividad && (outcome.ok || outcome.failure.kind === 'noAnswer')) void dispatch(rereadActivity(idActividad));
    return outcome;
  };

/** Others may take a document out of the inbox too, so only its own state tells, if that is new. */
const foundInState = (file: Document, estado: SignatureState) =>
  heard(
    undefined,
    file.firma?.estado === estado ? undefined : found(getFilesById(file), (held) => held?.firma?.estado === estado),
  );

/** The document passes through the nets in their order. */
export const sendDocumentsToSign = (file: Document, nets: readonly { idRed: number }[], text: SignatureText) =>
  changeDocument(
    file,
    saveOnServer(
      'firma_enviarDocumentosAFirmar',
      {
        ...text,
        idsFicheros: file.idFichero,
        idRedFirma: nets.map(({ idRed }) => idRed).join(','),
      },
      { ...toldByScreen, lookUp: foundInState(file, 'ENVIADO') },
    ),
  );

/**
 * Takes a mark as signing does, unlike `sendDocumentsToSign`. After a lost answer it counts as
 * done if the file's state reads 'RECHAZADO'.
 */
export const rejectSignature = (file: Document, text: SignatureText) =>
  changeDocument(
    file,
    saveOnServer(
      'firma_rechazarDocumentos',
      { ...text, idsFicheros: file.idFichero },
      { ...toldByScreen, lookUp: foundInState(file, 'RECHAZADO') },
    ),
    actions.SIGNATURE_REJECT_DOCUMENT_TO_SIGN_IS_REJECTING,
  );

/**
 * Signs with a certificate. If the answer is lost, the file is read and its state 'FIRMADO'
 * settles the matter; a file that was already 'FIRMADO' before gets no such look-up, since its
 * state would prove nothing about this call. The file's id and the page are spread last, so
 * `params` can't override them.
 */
export const signDocument = (
  file: Document,
  params: SignatureText & Placement & { idCertificado: number; password: string; tipoFirma: string },
) =>
  changeDocument(
    file,
    saveOnServer(
      'firma_firmarDocumentos',
      { ...params, idsFicheros: file.idFichero, numPagina: ALL_PAGES },
      { ...toldByScreen, lookUp: foundInState(file, 'FIRMADO') },
    ),
    actions.SIGNATURE_SIGN_DOCUMENT_IS_SIGNING,
  );

/**
 * Needs no certificate or password, but the signer's data and the size of the box. It looks for a
 * state of its own, 'GRAFOMÉTRICA', so a certificate signature made meanwhile doesn't pass for
 * this one.
 */
export const signGraphometricDocument = (
  file: Document,
  params: Pick<SignatureText, 'texto'> & Signer & Placement & { ancho: number; alto: number },
) =>
  changeDocument(
    file,
    saveOnServer(
      'firma_firmarGrafometricaDeDocumento',
      { ...params, idFichero: file.idFichero, numPagina: ALL_PAGES },
      { ...toldByScreen, lookUp: foundInState(file, 'GRAFOMÉTRICA') },
    ),
    actions.SIGNATURE_SIGN_GRAPHOMETRIC_DOCUMENT_IS_SIGNING,
  );

/**
 * `idActividad` is taken out of what is sent and serves only to read the activity again. There is
 * no file whose state could be looked up, so a lost answer remains a failure, though the activity
 * is still read.
 */
export const signForm = ({
  idActividad,
  ...params
}: {
  idActividad: number;
  idActividadFormulario: Id;
  idsRedes: string;
  passwordDeCifrado?: string;
}) => changeDocument({ idActividad }, saveOnServer('firma_firmarFirmaCertificadoFormulario', params, toldByScreen));

/** Publishes a document that the signing app has signed. It gives the new files. */
export const signWithAutofirma = (file: Document, signed: { pdf: string; imagenFirma: string }) =>
  changeDocument(
    file,
    saveOnServer(
      'firma_firmarConAutofirma',
      {
        ...signed,
        idFichero: file.idFichero,
        idActividadFormulario: NO_FORM,
        idActividadFormularioComponente: NO_FORM,
      },
      {
        ...toldByScreen,
        // An answer without files gives an empty list, so callers can loop over it. After a lost
        // answer the files are sought in the activity's comments, which takes an activity to look
        // in.
        pick: (data?: { ficherosComentarios?: FileRecord[] }) => data?.ficherosComentarios ?? [],
        lookUp: file.idActividad ? foundCommentFiles(file.idActividad) : undefined,
      },
    ),
  );

type StoredImage = { firmaBase64?: string };

/**
 * A missing image and an empty one both become null, so the slice never receives undefined or an
 * empty text.
 */
export const getSignatureImage = () =>
  callServer(
    'firma_getImagenFirma',
    {},
    {
      keepPushed: IMAGE_CHANGES,
      pick: (data?: StoredImage) => ({ firmaBase64: data?.firmaBase64 || null }),
      store: actions.SIGNATURE_GET_SIGNATURE_IMAGE,
    },
  );

export const addSignatureImage = (firmaBase64: string) =>
  saveOnServer(
    'firma_addImagenFirma',
    { firmaBase64 },
    {
      // The server may answer without the image; then the one that was sent is stored.
      pick: (data?: StoredImage) => ({ firmaBase64: data?.firmaBase64 || firmaBase64 }),
      repeatable: true,
      store: actions.SIGNATURE_ADD_SIGNATURE_IMAGE,
    },
  );

/**
 * `addCertificate` uses this call in three places: to have a list before it starts, to refresh the
 * list afterwards, and to look for a new `idCertificado` when the answer is lost. Without the
 * earlier list, an old certificate could be taken for the new one.
 */
export const getCertificates = () =>
  callServer(
    'certificados_getCertificadosDePersona',
    {},
    {
      keepPushed: CERTIFICATE_CHANGES,
      // Somebody without certificates gets an empty list and not undefined. The look-ups call
      // `some` on it or compare it, so they rely on an array.
      pick: (data?: { arrayCertificados?: CertificateRecord[] }) => data?.arrayCertificados ?? [],
      store: (certificates) => certificatesSlice.actions.CERTIFICATES_GET_CERTIFICATES({ certificates }),
    },
  );

/** The server issues a new certificate, guarded by that password. */
export const addCertificate = (password: string) =>
  afterReading(
    ({ certificates }) => !!certificates.certificates,
    getCertificates(),
    saveOnServer(
      'certificados_createCertificado',
      { password },
      {
        quiet: hasReason,
        store: getCertificates,
        lookUp: found(
          getCertificates(),
          (certificates, { before }) =>
            newSince(before.certificates.certificates, certificates, 'idCertificado').length > 0,
        ),
      },
    ),
  );

/**
 * Takes the certificate out of the slice without reading the list again. After a lost answer the
 * list is read, and the deletion holds if the id is no longer in it.
 */
export const deleteCertificate = ({ idCertificado }: CertificateRecord) =>
  saveOnServer(
    'certificados_eliminarCertificado',
    { idCertificado },
    {
      store: () => certificatesSlice.actions.CERTIFICATES_DELETE_CERTIFICATE({ idCertificado }),
      repeatable: true,
      lookUp: found(getCertificates(), (held) => !held.some((one) => one.idCertificado === idCertificado)),
    },
  );

/**
 * The order of the options matters: `tellsEveryFailure: true` follows the spread and overrides the
 * false in `toldByScreen`, while `quiet` stays as it is there. Nothing is stored, so the data
 * reaches the caller only through the outcome.
 */
export const getCertificateData = (params: { idCertificado: number; password: string }) =>
  callServer('ficheros_getDatosCertificado', params, {
    ...toldByScreen,
    type: 'files',
    tellsEveryFailure: true,
    pick: (data?: { datosCertificado?: Record<string, unknown> }) => data?.datosCertificado ?? {},
  });
