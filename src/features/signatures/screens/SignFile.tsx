/*
 * Shows the form for one of three ways to answer a document: signing with a certificate, signing
 * by hand or rejecting. The route's type picks the component, and formOf turns the route's
 * parameters into the props that all three give to SignatureForm. The two ways of signing send
 * nothing from here: they hand the file, the text and the certificate or signer to
 * signatureSelector. A rejection is confirmed, sent and reported on this screen.
 */
import { useState } from 'react';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { push, replace } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { isEmail } from '@/core/utils/addresses';
import { type TextKey, t } from '@/i18n';
import { getCertificates, rejectSignature } from '../actions';
import { SignatureForm } from '../components/request/SignatureForm';
import { OUTSIDER, useSignerFields } from '../components/request/SignerFields';
import type { SignatureText, SignatureWay } from '../records';
import { tellOutcome } from '../tellOutcome';

/**
 * The Record type makes the compiler ask for both texts as soon as SignatureWay gains another
 * value.
 */
const TEXTS: Record<SignatureWay, { initial: TextKey; button: TextKey }> = {
  certificado: { initial: 'MSG_documento_firmado', button: 'MSG_firma_con_certificado' },
  grafometrica: { initial: 'MSG_por_favor_firme_este_documento', button: 'MSG_firma_grafometrica' },
  rechazar: { initial: 'MSG_firma_rechazada_FIRMA_DIGITAL', button: 'MSG_rechazar_FIRMA_DIGITAL' },
};

type Props = ScreenProps<'signFile'>;

/** A file from the explorer or a link comes without its activity, and knows its place itself. */
function formOf({ type, file, activity }: Props['route']['params']) {
  // One source serves for all three fields. When there is an activity, its idActividad also
  // overwrites the one in the file, and that is the id which tellOutcome later reads.
  const { red, grupo, idActividad } = activity ?? file;
  const { initial, button } = TEXTS[type];
  return {
    file: { ...file, idActividad },
    nets: red ? [red] : [],
    idGrupo: grupo?.idGrupo,
    initialText: t(initial),
    confirmText: t(button),
    busy: false,
  };
}

function WithCertificate({ route }: Props) {
  const form = formOf(route.params);
  const load = useLoad(getCertificates);
  const certificates = useAppSelector((state) => state.certificates.certificates);
  const [chosenId, setChosenId] = useState<number>();
  // A single certificate counts as chosen without a press. With several, the search finds nothing
  // until chosenId is set, so the form stays incomplete; with none, or before the list is there,
  // it stays incomplete too.
  const certificate =
    certificates?.length === 1
      ? certificates[0]
      : certificates?.find(({ idCertificado }) => idCertificado === chosenId);

  async function choose() {
    const chosen = await chooseOption(
      certificates?.map(({ idCertificado, nombre }) => ({ id: idCertificado, name: nombre })),
    );
    // Closing the sheet without a choice keeps the earlier certificate.
    if (chosen) setChosenId(chosen.id);
  }

  return (
    <SignatureForm
      {...form}
      isComplete={!!certificate}
      onConfirm={(text, allowLeaving) => {
        if (!certificate) return;
        allowLeaving();
        // The selector takes the place of this form instead of lying on top of it. After a success
        // tellOutcome pops two screens, which must be the selector and the list of files; a form
        // left between them would throw that count off.
        replace('signatureSelector', { type: 'certificado', file: form.file, text, certificate });
      }}
    >
      <SelectForm
        id="certificate"
        label={t('MSG_certificado_FIRMA_DIGITAL')}
        selectedItemValue={certificate?.nombre}
        handleOpenSelect={certificates?.length === 0 ? () => push('certificates') : choose}
      />
      <LoadHint loads={[load]} />
    </SignatureForm>
  );
}

function ByHand({ route }: Props) {
  const form = formOf(route.params);
  const { fields, signer } = useSignerFields();

  function goOn(text: SignatureText, allowLeaving: () => void) {
    if (!signer) return;
    // The address is checked only for an outsider. Any other signer goes on whatever the address
    // holds, and a bad one keeps the user on the form with the text intact.
    if (signer.idPersonaQueFirma === OUTSIDER && !isEmail(signer.emailPersonaQueFirma))
      return void showAlert('', t('MSG_debe_introducir_un_email_valido'));
    allowLeaving();
    replace('signatureSelector', { type: 'grafometrica', file: form.file, text, signer });
  }

  return (
    <SignatureForm {...form} isComplete={!!signer} onConfirm={goOn}>
      {fields}
    </SignatureForm>
  );
}

function Rejection({ navigation, route }: Props) {
  const form = formOf(route.params);
  const dispatch = useAppDispatch();
  const { busy, submit } = useSubmit();
  // A double press would ask twice and send twice.
  const asking = useSubmit();

  // Asks first and sends only after a yes. The outcome, good or bad, goes to tellOutcome, which
  // also does the popping.
  async function reject(text: SignatureText, allowLeaving: () => void) {
    const buttons = {
      acceptText: t('MSG_rechazar_FIRMA_DIGITAL'),
      cancelText: t('MSG_cancelar'),
      destructive: true,
      cancelable: false,
    };
    if (!(await confirm('', t('MSG_esta_seguro_de_que_quiere_rechazar_la_firma_del_documento_PREGUNTA'), buttons)))
      return;
    const outcome = await submit(rejectSignature(form.file, text));
    // Leaving is allowed only after a success, and before tellOutcome pops the screen. After a
    // failure the form stays as it was, so the text can be sent again.
    if (outcome?.ok) allowLeaving();
    const titles = { done: t('MSG_firma_rechazada'), failed: t('MSG_error') };
    await dispatch(tellOutcome(outcome, navigation, form.file, titles));
  }

  // The form shows busy only while the request runs, whereas asking covers the whole of reject,
  // the question included.
  return <SignatureForm {...form} busy={busy} onConfirm={(...answer) => asking.whileBusy(() => reject(...answer))} />;
}

const WAYS = { certificado: WithCertificate, grafometrica: ByHand, rechazar: Rejection };

/** The first step of answering a document that waits for a signature. */
export function SignFile(props: Props) {
  // Each way calls different hooks, so each is a component of its own. Branching inside one
  // component would change the order of hooks between types, which React forbids.
  const Way = WAYS[props.route.params.type];
  return <Way {...props} />;
}
