/*
 * Lays dialogs over a form: a wait message, a data-protection notice and a form that asks who will
 * sign. None of them calls the server; what the person decides goes back through callbacks, and
 * the caller acts on it. The signing form is driven by one table of rows, from which its field
 * names, its inputs and its required checks all follow. Its entries pass from local state through
 * one check on submit, and only a clean check resolves the overlay with a signer.
 */
import { useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, Text } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { FormScroll } from '@/components/ui/form/FormScroll';
import { InputForm } from '@/components/ui/form/InputForm';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import type { OverlayControls } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { type TextKey, t } from '@/i18n';
import type { Signer } from '../actions/forms';
import type { RgpdRecord } from '../records';

/**
 * Given as `onClose` where the dialog must not be closed by the person's own gesture. It then goes
 * only when whoever renders it stops doing so.
 */
const stay = () => {};

/**
 * It has no button, so the caller must take it away on failure as well as on success, or the
 * person stays stuck behind it.
 */
export function ModalInfoMessage({ message }: { message: string }) {
  return (
    <AppModal variant="dialog" label={message} onClose={stay} style={styles.progress}>
      <ActivityIndicator aria-label={message} size="large" color={AppColors.primary} />
      <Text style={styles.message}>{message}</Text>
    </AppModal>
  );
}

/**
 * The person can leave only through the two footer buttons, since `onClose` does nothing and the
 * header gets no close action. Accepting stays disabled until the box is ticked; closing is
 * possible at once.
 */
export function RgpdModal({
  rgpd,
  acceptRgpd,
  cancelRgpd,
}: {
  rgpd: RgpdRecord;
  acceptRgpd: () => void;
  cancelRgpd: () => void;
}) {
  // The tick lives in the dialog, so each new mount starts unticked and consent has to be given
  // again.
  const [read, setRead] = useState(false);
  // Without a list of affected fields the heading is left out too, and the notice and the box
  // still show.
  const affected = rgpd.componentesAfectados ?? [];
  return (
    <AppModal label={t('MSG_informacion')} onClose={stay}>
      <HeaderModal title={t('MSG_informacion')} />
      <ScrollView contentContainerStyle={styles.notice}>
        <HTMLRender text={rgpd.textoRGPD} />
        {affected.length > 0 && (
          <>
            <Text role="heading" style={[styles.text, styles.heading]}>
              {t('MSG_campos_afectados')}
            </Text>
            <Text style={styles.text}>{affected.map((name) => `• ${name}`).join('\n')}</Text>
          </>
        )}
        <CheckBox label={t('MSG_he_leido_y_acepto_los_terminos_y_condiciones')} checked={read} onChange={setRead} />
      </ScrollView>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MSG_cerrar')}
        cancelBtnAction={cancelRgpd}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={acceptRgpd}
        confirmBtnDisabled={!read}
      />
    </AppModal>
  );
}

const EMAIL = { inputMode: 'email', autoCapitalize: 'none', autoCorrect: false } as const;
const PHONE = { inputMode: 'tel' } as const;

/**
 * Each row holds the field's id, its label, its placeholder and its keyboard props, in the order
 * shown on screen. `as const` keeps the ids literal, so that `SignField` can be derived from them;
 * without it that type would widen and a mistyped id would compile.
 */
const SIGN_ROWS = [
  ['userName', 'MSG_nombre_completo_de_la_persona_que_realizara_la_firma', 'MSG_nombre', {}],
  ['email', 'MSG_en_este_email_recibira_el_enlace_para_realizar_la_firma_del_formulario', 'MSG_email', EMAIL],
  ['repeatEmail', 'MSG_por_favor_repita_el_email', 'MSG_email', EMAIL],
  [
    'phone',
    'MSG_telefono_movil_para_mayor_seguridad_en_la_firma_recibira_por_sms_un_codigo_de_confirmacion',
    'MSG_telefono',
    PHONE,
  ],
  ['repeatPhone', 'MSG_por_favor_repita_el_numero_de_telefono_movil', 'MSG_telefono', PHONE],
] as const;

type SignField = (typeof SIGN_ROWS)[number][0];
/**
 * Serves both for the texts entered and for the error messages, since both are looked up by the
 * same field ids.
 */
type Entered = Partial<Record<SignField, string>>;

/** What the form already holds of the signer is shown, and not asked again. */
export function ModalSignForm({ given, resolve, dismiss, busy }: OverlayControls<Signer> & { given: Entered }) {
  // Starts from the given values, so a locked field still takes part in the check and in the
  // result.
  const [entered, setEntered] = useState(given);
  const [errors, setErrors] = useState<Entered>({});
  // An email the form already holds can't be edited, so there is nothing to repeat. An empty
  // `given.email` counts as not held, and both email rows are then shown.
  const rows = SIGN_ROWS.filter(([id]) => id !== 'repeatEmail' || !given.email);
  const title = t('MSG_configurar_firma_formulario');

  // Sets every error at once instead of stopping at the first, and resolves only when there are
  // none.
  function submit() {
    const { userName = '', email = '', repeatEmail, phone = '', repeatPhone } = entered;
    // Reports nothing while either text is empty, because the required check below speaks for that
    // case. With '600' and '601' it gives the message; with '600' and '' it gives undefined.
    const differs = (first: string, second: string | undefined, key: TextKey) =>
      first && second && first !== second ? t(key) : undefined;
    const found: Entered = {
      repeatEmail: differs(email, repeatEmail, 'MSG_los_emails_no_son_iguales'),
      repeatPhone: differs(phone, repeatPhone, 'MSG_los_numeros_de_telefono_no_son_iguales'),
    };
    // Goes over the visible rows only. Were it to use `SIGN_ROWS`, a hidden `repeatEmail` would be
    // found empty and the form could never be sent.
    for (const [id] of rows) if (!entered[id]) found[id] = t('MVL_campo_requerido');
    setErrors(found);
    // The two comparison keys exist even when their value is undefined, so the values are tested
    // and not the number of keys.
    if (!Object.values(found).some(Boolean)) resolve({ nombre: userName, email, telefono: phone });
  }

  function change(id: SignField, text: string) {
    setEntered((before) => ({ ...before, [id]: text }));
    // A mismatch concerns two fields, so a change in one may settle the error shown at the other.
    // All marks go until the next submit.
    setErrors({});
  }

  // The wait message is drawn beside the form and not in its place, so the form stays mounted and
  // keeps what was typed while `busy` lasts.
  return (
    <>
      <AppModal label={title} onClose={dismiss}>
        <HeaderModal title={title} onCloseModal={dismiss} />
        <FormScroll contentContainerStyle={styles.rows}>
          {rows.map(([id, label, placeholder, keyboard]) => (
            <InputForm
              key={id}
              id={id}
              {...keyboard}
              label={requiredLabel(t(label))}
              placeholder={t(placeholder)}
              value={entered[id] ?? ''}
              editable={!given[id]}
              errorMessage={errors[id]}
              onChangeText={change}
            />
          ))}
        </FormScroll>
        <FooterScreen
          addMarginBottom
          cancelBtnText={t('MSG_cerrar')}
          cancelBtnAction={dismiss}
          confirmBtnText={t('MSG_aceptar')}
          confirmBtnAction={submit}
        />
      </AppModal>
      {busy && <ModalInfoMessage message={t('MSG_enviando_a_la_firma_TRESPUNTOS')} />}
    </>
  );
}

const styles = StyleSheet.create({
  progress: { width: 200, alignItems: 'center', gap: 14, padding: 24 },
  message: { fontSize: 15, textAlign: 'center', color: AppColors.textPrimary },
  notice: { ...pageColumn, gap: 10, padding: 16 },
  rows: { ...pageColumn, padding: 10, paddingTop: 16 },
  text: { fontSize: 15, lineHeight: 22, color: AppColors.textPrimary },
  heading: { fontWeight: 'bold' },
});
