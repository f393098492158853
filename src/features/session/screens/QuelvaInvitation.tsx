/*
 * Loads a chat invitation by `idB64`, collects names, a password and consents, and registers the
 * guest with them. Only an invitation that is found and not yet accepted opens the form; otherwise
 * an alert explains and the screen goes back. `useRegistration` holds the entries and this
 * component the consents, and both must be complete before confirming. After a success the email
 * and the new password go to the callback from the route params.
 */
import { useEffect, useState } from 'react';
import { Loading } from '@/components/ui/Loading';
import { explainFailure, unlessMayBeDone } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch } from '@/core/store/hooks';
import { t } from '@/i18n';
import { acceptInvitationChat, type ChatInvitationRecord, getChatInvitation } from '../actions/invitation';
import { CONSENTS, type Consent, GuestConsents } from '../components/landing/GuestConsents';
import { Inviter } from '../components/landing/Inviter';
import { LandingFrame } from '../components/landing/LandingFrame';
import { NameFields } from '../components/landing/NameFields';
import { tellDeadEnd, useRegistration } from '../components/landing/registration';
import type { LandingParams } from '../components/login/useLandingRequest';
import { checkNewPassword, requirementsText } from '../password/checkNewPassword';
import { NewPasswordFields } from '../password/NewPasswordFields';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    quelvaInvitation: LandingParams & { idB64: string };
  }
}

/** Somebody from outside, invited to a chat, registers as a guest. */
export function QuelvaInvitation({ navigation, route }: ScreenProps<'quelvaInvitation'>) {
  const dispatch = useAppDispatch();
  const { idB64, handleDoLoginAfterActiveAccount } = route.params;
  const [invitation, setInvitation] = useState<ChatInvitationRecord>();
  const { entries, complete, type } = useRegistration();
  // Only grows: a consent can be given here but not taken back.
  const [consents, setConsents] = useState<Consent[]>([]);
  const { busy, failure, submit } = useSubmit();

  useEffect(() => {
    void dispatch(getChatInvitation({ idB64 })).then(async (outcome) => {
      if (!navigation.isFocused()) return;
      // An empty answer counts as no invitation, just like an accepted one.
      if (outcome.ok && outcome.data && !outcome.data.aceptada) return setInvitation(outcome.data);
      // A refusal is an answer too, so it gets the message about the invitation. After any other
      // failure nothing is known about the invitation, and the failure itself is explained.
      const answered = outcome.ok || outcome.failure.kind === 'refused';
      await tellDeadEnd(answered ? t('MVL_la_invitacion_no_existe_o_ya_ha_sido') : explainFailure(outcome.failure));
      if (navigation.isFocused()) navigation.goBack();
    });
  }, [idB64, dispatch, navigation]);

  // Hooks must stay above this return, since React needs the same ones in each render.
  if (!invitation) return <Loading />;
  const { email } = invitation;
  // When a failed attempt may have been stored all the same, the fields are locked, so that
  // another attempt sends the same data.
  const editable = !failure?.mayBeDone;

  async function register() {
    // It shows its own alert when it refuses. No rule is passed, so the fixed one applies,
    // matching the requirements text shown in the form.
    if (!checkNewPassword(entries)) return;
    const { nombre, apellido1, apellido2, newPassword: password } = entries;
    // The trim is for an empty `apellido2`: 'Sol' and '' give 'Sol' without a blank at the end.
    const apellidos = `${apellido1} ${apellido2}`.trim();
    const outcome = await submit(acceptInvitationChat({ idB64, email, nombre, apellidos, password }));
    if (!outcome) return;
    if (!outcome.ok) {
      const text = unlessMayBeDone(outcome.failure, t('MVL_se_ha_producido_un_error'));
      return void showAlert(t('MSG_atencion'), text);
    }
    if (navigation.isFocused()) navigation.goBack();
    handleDoLoginAfterActiveAccount({ email, password });
  }

  return (
    <LandingFrame
      ready={complete && CONSENTS.every((consent) => consents.includes(consent))}
      busy={busy}
      onConfirm={register}
      consents={<GuestConsents given={consents} onGive={(consent) => setConsents((before) => [...before, consent])} />}
    >
      <InfoTextBox title={t('MVL_invitacion_a_quelva')} component={<Inviter invitation={invitation} />} />
      <NameFields email={email} editable={editable} values={entries} onChange={type} />
      <InfoTextBox message={editable ? requirementsText() : t('MVL_puede_que_ya_este_guardado')} />
      <NewPasswordFields editable={editable} values={entries} onChange={type} />
    </LandingFrame>
  );
}
