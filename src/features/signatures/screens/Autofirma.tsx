/*
 * Signs a PDF with an external app and publishes the result. The document is downloaded as base64
 * and handed to a hidden web page, which asks for the signing app to be opened and reports back by
 * message. A promise joins the two halves: `sign` mounts the frame and waits until its `onEnd` is
 * called. The signed PDF is kept in a ref until publishing has a definite result, so pressing
 * again can repeat the publishing without the signing.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { maybeOpenURL } from '@/components/ui/outside/openApps';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppStyles } from '@/components/ui/theme';
import { AppConfig } from '@/core/AppConfig';
import { getStackRoutes, goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch } from '@/core/store/hooks';
import { uniqueID } from '@/core/utils/uniqueID';
import { downloadTo } from '@/features/files/download/downloads';
import { getURLFile } from '@/features/files/FilesUtils';
import type { FileRecord } from '@/features/files/records';
import { openEntity } from '@/features/links/decodeLink';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { WebFrame, type WebFrameHandle } from '@/platform/WebFrame';
import { signWithAutofirma } from '../actions';
import { PageMarker } from '../components/placement/PageMarker';
import { PagePreview } from '../components/placement/PagePreview';
import {
  type SigningMessage,
  type SigningOrder,
  signatureParams,
  signingAppAddress,
  signingPage,
} from '../signingPage';
import { explainSigningFailure } from '../tellOutcome';
import { SignaturePicture } from './SignatureImagePosition';

/**
 * How many screens at the top of the stack `leave` closes, this one included.
 */
const STEPS = 3;

const tell = (text: string) => showAlert(t('MSG_atencion'), text);

/**
 * Gives the document as base64, or undefined when the download or the reading fails; it does not
 * throw. The unique name keeps two downloads from sharing a file.
 */
async function readDocument(file: FileRecord) {
  const to = `${files.cache}/downloading/${uniqueID('to-sign-')}`;
  try {
    // The `await` before the read matters: without it `finally` would delete the file while it was
    // still being read, and a failed read would escape the `catch`.
    return (await downloadTo({ url: getURLFile({ file }), to })).ok ? await files.read(to, 'base64') : undefined;
  } catch {
    return undefined;
  } finally {
    // A failed deletion is swallowed, since an error thrown from `finally` would replace the
    // document that was read.
    await files.delete(to).catch(() => {});
  }
}

/** `onEnd` gets the signed document, or nothing once the person has been told why there is none. */
type Signing = { order: SigningOrder; onEnd: (pdf?: string) => void };

/** Exists only for one signing, so nothing that the page says before or after can pass for a signature. */
export function SigningFrame({ order, onEnd }: Signing) {
  // Passed as an initializer, so the page is built once per mount and a new render does not hand
  // the frame a different one.
  const [page] = useState(signingPage);
  const frame = useRef<WebFrameHandle>(null);
  // Posts after mounting, when the ref is set, and again if `order` becomes another object. The
  // parent keeps the order in state, so its own renders do not post it twice.
  useEffect(() => frame.current?.post(order), [order]);

  function fail() {
    void tell(t('MVL_error_al_realizar_firma'));
    onEnd();
  }

  // Messages of other types are ignored and the signing goes on waiting. A success with a missing
  // or empty `pdf` counts as a failure, because an empty string would look like no signature to
  // the caller.
  function receive(message: unknown) {
    const { type, data } = (message ?? {}) as SigningMessage;
    if (type === 'success-signature' && typeof data?.pdf === 'string' && data.pdf) return onEnd(data.pdf);
    if (type === 'success-signature' || type === 'error-signature') fail();
  }

  // An address that yields no url is ignored and the signing continues. If the app does not open,
  // the signing ends without a call to `fail`, as `maybeOpenURL` has been given its own alert
  // text.
  async function openApp(address: string) {
    const url = signingAppAddress(address);
    const config = { appName: 'autofirma', ...AppConfig.signingApp };
    const alertMessage = { title: t('MSG_atencion'), body: t('MVL_autofirma_no_instalada') };
    if (url && (await maybeOpenURL({ url, config, alertMessage })) !== 'opened') onEnd();
  }

  return (
    <View aria-hidden style={styles.hidden}>
      <WebFrame ref={frame} page={page} title="Autofirma" onMessage={receive} onNavigation={openApp} onLost={fail} />
    </View>
  );
}

export function Autofirma({ navigation, route: { params } }: ScreenProps<'autofirmaSign'>) {
  const { file, signatureImage, marker, signPage } = params;
  const dispatch = useAppDispatch();
  const { busy, whileBusy } = useSubmit();
  const [signing, setSigning] = useState<Signing>();
  /** Kept after a lost answer: signed anew it would be another document, and come twice. */
  const signed = useRef<string>(undefined);
  // Taken at the first render, when this screen is on top, and not on leaving, when the person may
  // already be elsewhere.
  const [steps] = useState(() => getStackRoutes().slice(-STEPS));

  /** Whoever went back a step meanwhile would else be invited to sign once more. */
  function leave() {
    // Looks at the top of the stack before each step, so screens outside `steps` stay. If one of
    // the three has been closed already, two passes go back and the third finds a foreign key and
    // does nothing. This relies on `goBack` changing the stack at once.
    for (const _ of steps) if (steps.some(({ key }) => key === getStackRoutes().at(-1)?.key)) goBack();
  }

  async function sign() {
    const original = await readDocument(file);
    // The person may have left during the download; then nothing is signed and no alert appears on
    // another screen.
    if (!navigation.isFocused()) return undefined;
    if (!original) return void tell(t('MVL_error_al_obtener_el_fichero'));

    // Setting the state mounts the frame, and the promise settles with the first `onEnd`; later
    // calls have no effect. Clearing the state afterwards unmounts the page.
    const pdf = await new Promise<string | undefined>((onEnd) =>
      setSigning({ order: { pdf: original, params: signatureParams(params) }, onEnd }),
    );
    setSigning(undefined);
    return pdf;
  }

  async function publish() {
    // Signs only when no signed document is left from an earlier attempt. If `sign` gives nothing,
    // the person has left or been told, so publishing stops silently.
    signed.current ??= await sign();
    if (!signed.current) return;

    const outcome = await dispatch(signWithAutofirma(file, { pdf: signed.current, imagenFirma: signatureImage }));
    if (outcome.ok) return void tellSigned(outcome.data[0]);
    const { kind } = outcome.failure;
    // Without an answer the document may have been published, so the same PDF is kept for the next
    // press. After other failures it is dropped and the next press signs anew. A cancelled call
    // shows no message.
    if (kind !== 'noAnswer') signed.current = undefined;
    if (kind !== 'cancelled')
      void tell(
        kind === 'noAnswer' ? explainSigningFailure(outcome.failure) : t('MVL_error_publicando_el_documento_firmado'),
      );
  }

  async function tellSigned(published?: FileRecord) {
    const buttons = [{ text: t('MSG_aceptar') }, { text: t('MSG_ver_fichero') }];
    // The answer is the index of the button: 0 accepts, 1 asks to see the file.
    const wantsToSee =
      (await showAlert(t('MVL_firma_realizada_correctamente'), undefined, buttons, { cancelable: false })) === 1;
    // Must come before the file is opened. With the file's screen on top, `leave` would find a key
    // that is not among its steps and close nothing.
    leave();
    if (wantsToSee)
      await (published
        ? dispatch(openEntity({ tipo: 'fichero', idFichero: published.idFichero }))
        : tell(t('MSG_no_se_ha_podido_obtener_el_fichero')));
  }

  // The preview needs a real page, so a `signPage` of 0, which means all pages, is shown on page
  // 1. The frame exists only while `signing` is set.
  return (
    <View style={AppStyles.container}>
      <InfoTextBox title={t('MVL_paso_3')} message={t('MVL_resumen_el_documento_que_se_muestra')} style={styles.step} />
      <PagePreview file={file} page={signPage || 1}>
        {(layout) => (
          <PageMarker layout={layout} marker={marker}>
            <SignaturePicture uri={signatureImage} />
          </PageMarker>
        )}
      </PagePreview>
      <FooterScreen
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={leave}
        confirmBtnText={t('MVL_firmar_con_autofirma_2')}
        confirmBtnAction={() => whileBusy(publish)}
      />
      {signing && <SigningFrame {...signing} />}
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({
  step: { marginBottom: 10 },
  hidden: { position: 'absolute', width: 1, height: 1, opacity: 0 },
});
