/*
 * Asks for the password of a net in an overlay, either an existing one that the server checks or a
 * new one checked here against rules. Each modal reports through `handleGetPassword`, which is the
 * overlay's `resolve`, so a good password closes the question with its encrypted form as the
 * result. After a wrong or unfit one the modal stays open for another try. Closing it dismisses
 * the overlay without a password.
 */
import { useState } from 'react';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { getStore } from '@/core/store/store';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import type { Id } from '@/core/utils/sameId';
import { NewPasswordFields } from '@/features/session/password/NewPasswordFields';
import {
  CurrentPasswordField,
  PasswordFrame,
  type PasswordFrameProps,
} from '@/features/session/password/PasswordFrame';
import { t } from '@/i18n';
import { checkNetEncryptedPassword } from '../actions/netServices';
import { getEncryptedPassword, isValidPassword, setDesencryptNetPassword } from '../passwords';

type Props = PasswordFrameProps & { handleGetPassword: (travellingForm: string) => void };

function PasswordEncryptionModal({ idRed, handleGetPassword, ...frame }: Props & { idRed: Id }) {
  const [typed, setTyped] = useState('');
  const { busy, submit } = useSubmit();

  async function check() {
    // The field's own submit also calls this, so the `ready` flag of the frame does not suffice to
    // stop empty input.
    if (!typed) return;
    const passwordDeCifrado = getEncryptedPassword(typed);
    // A wrong password is a successful request with a false answer, so it is handled in this
    // callback and not as a failure below.
    const outcome = await submit(checkNetEncryptedPassword({ idRed, passwordDeCifrado }), (isRight) =>
      isRight
        ? handleGetPassword(passwordDeCifrado)
        : showAlert(t('MSG_atencion'), t('MSG_la_contrasena_es_incorrecta')),
    );
    // A cancelled request and an invalid token get no message here. Other failures do, and the
    // modal stays open with the typed text.
    if (outcome?.ok === false && outcome.failure.kind !== 'cancelled' && !isInvalidTokenError(outcome.failure)) {
      void showAlert(t('MSG_atencion'), t('MSG_se_ha_producido_un_error'));
    }
  }

  return (
    <PasswordFrame {...frame} ready={!!typed} busy={busy} onAccept={check}>
      <CurrentPasswordField value={typed} onChange={setTyped} onSubmit={check} />
    </PasswordFrame>
  );
}

/**
 * With `signal` the caller can pass an abort signal on to the overlay. `infoText` replaces the
 * default explanation.
 */
type Question = { idRed: Id; idActividad?: Id; infoText?: string; signal?: AbortSignal };

/** Asks for a net's password until the server finds it right. Gives its travelling form, or nothing when the person gives up. */
export const askNetPasswordOnce = ({ idRed, infoText, signal }: Question) =>
  openOverlay<string>(
    ({ resolve, dismiss }) => (
      <PasswordEncryptionModal
        idRed={idRed}
        infoText={infoText ?? t('MSG_esta_red_esta_protegida_con_contrasena')}
        handleGetPassword={resolve}
        onCloseModal={dismiss}
      />
    ),
    { signal },
  );

/** Also remembers the password: for that one activity when one is named, else for the net. */
export async function askNetPassword(question: Question) {
  const { idRed, idActividad } = question;
  const password = await askNetPasswordOnce(question);
  // Dispatched on the store directly, since no component or hook is at hand here. When the person
  // gives up there is no password, and whatever was remembered before stays untouched.
  if (password) getStore().dispatch(setDesencryptNetPassword({ idRed, idActividad, password }));
  return password;
}

const RULES = [
  'MSG_8_o_mas_caracteres',
  'MSG_al_menos_una_letra_minuscula_y_una_mayuscula',
  'MSG_al_menos_un_numero',
  'MSG_al_menos_un_simbolo_punto_coma_etc',
] as const;

/**
 * Gives five lines: a heading and one bullet for each entry of `RULES`. The texts are translated
 * at the call, so they follow the language in use then. The rules themselves are enforced by
 * `isValidPassword`, so a change there must be matched in `RULES`.
 */
export const passwordRules = () =>
  [`${t('MSG_la_contrasena_debe_cumplir_los_siguientes_requisitos')}:`, ...RULES.map((rule) => `• ${t(rule)}`)].join(
    '\n',
  );

/**
 * Sends no request: both checks run on the device. The fields must match before the rules are
 * tried, so a person sees one message at a time.
 */
function NewPasswordEncryptionNetModal({ handleGetPassword, ...frame }: Props) {
  const [values, setValues] = useState({ newPassword: '', repeatPassword: '' });
  const { newPassword, repeatPassword } = values;
  const ready = !!newPassword && !!repeatPassword;

  function check() {
    if (!ready) return;
    if (newPassword.trim() !== repeatPassword.trim()) {
      void showAlert(t('MSG_las_contrasenas_introducidas_deben_coincidir'));
    } else if (isValidPassword(newPassword)) {
      handleGetPassword(getEncryptedPassword(newPassword));
    } else {
      void showAlert('', passwordRules());
    }
  }

  return (
    <PasswordFrame {...frame} ready={ready} onAccept={check}>
      <NewPasswordFields
        values={values}
        onChange={(name, text) => setValues((before) => ({ ...before, [name]: text }))}
        onSubmit={check}
      />
    </PasswordFrame>
  );
}

/** Has the person choose a password for an encrypted net that they are joining. Gives its travelling form. */
export const askNewNetPassword = () =>
  openOverlay<string>(({ resolve, dismiss }) => (
    <NewPasswordEncryptionNetModal
      infoText={`${t('MSG_para_aceptar_la_invitacion_a_una_red_cifrada_debe_crear_una')} ${t('MSG_contrasena_de_acceso_a_la_red')}`}
      handleGetPassword={resolve}
      onCloseModal={dismiss}
    />
  ));
