/*
 * Holds the state of the login form and runs the sign-in behind it. A submit checks the entries,
 * opens a session with login, loads the user's record and then enters the app. When the server
 * wants a second factor, the answer is kept as the challenge, and the next submit sends the token
 * along with the same email and password. A session that opened without its record loading is
 * remembered, so a retry can skip the login.
 */
import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { tellFailure } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { watchSession } from '@/core/sessionScope';
import { useAppDispatch } from '@/core/store/hooks';
import { t } from '@/i18n';
import { enterApp } from '../../actions/enterApp';
import { type LoginResult, login, loginGetToken } from '../../actions/signIn';
import { getUserData } from '../../actions/userData';
import { offerBiometricAccess } from '../../gates/biometricAccess';
import { emailError } from './LoginControls';

export type EmailAndPassword = { email: string; password: string };
type Entries = EmailAndPassword & { tokenLogin: string };

/**
 * Also used to reset the form after a refused second step.
 */
const EMPTY: Entries = { email: '', password: '', tokenLogin: '' };

const required = (text: string) => (text ? undefined : t('MVL_campo_requerido'));

export type LoginForm = ReturnType<typeof useLoginForm>;

export function useLoginForm() {
  const dispatch = useAppDispatch();
  const [entries, setEntries] = useState(EMPTY);
  const [errors, setErrors] = useState<Partial<Entries>>({});
  const { busy, whileBusy } = useSubmit();
  /** The answer of a first step that asked for the second factor. */
  const [challenge, setChallenge] = useState<LoginResult>();
  /** The entries that opened a session whose record did not come: their one-time token is spent. */
  const accepted = useRef<Entries>(undefined);

  // Replacing all the entries also drops the challenge, which belongs to the earlier account, and
  // so returns the form to its first step.
  function fill(next: Entries) {
    setEntries(next);
    setErrors({});
    setChallenge(undefined);
  }

  async function openSession(given: Entries, secondStep: boolean) {
    const outcome = await dispatch(
      login({
        email: given.email.trim().toLowerCase(),
        password: given.password.trim(),
        quiet: true,
        ...(secondStep ? { TOKEN_ID: given.tokenLogin, saveData: true } : { saveDataForce: true }),
      }),
    );
    if (!outcome.ok) {
      // A refused second step starts over from empty credentials; other failures leave the entries
      // for another try.
      if (secondStep && outcome.failure.kind === 'refused') fill(EMPTY);
      tellFailure(outcome.failure);
    } else if (outcome.data.necesitaDobleFactor && !secondStep) setChallenge(outcome.data);
    else accepted.current = given;
  }

  async function loadAndEnter() {
    const outcome = await dispatch(getUserData({ quiet: true }));
    if (!outcome.ok) {
      // Without an answer the session may still be good, so the next submit only loads the record
      // again. After any other failure it has to log in anew.
      if (outcome.failure.kind !== 'noAnswer') accepted.current = undefined;
      return tellFailure(outcome.failure);
    }
    // A landing link that arrives while the offer is open ends this session.
    const sameSession = watchSession();
    await offerBiometricAccess();
    if (sameSession()) dispatch(enterApp());
  }

  // The step comes in as an argument because signInWith calls this before its cleared challenge
  // has been rendered.
  async function signIn(given: Entries, secondStep: boolean) {
    const found = secondStep
      ? { tokenLogin: required(given.tokenLogin) }
      : { email: emailError(given.email.trim()), password: required(given.password.trim()) };
    setErrors(found);
    if (Object.values(found).some(Boolean)) return;
    await whileBusy(async () => {
      Keyboard.dismiss();
      // Compares object identity, not text. Typing makes a new entries object, so an edit forces a
      // new login, while an unchanged retry goes straight to loading.
      if (accepted.current !== given) await openSession(given, secondStep);
      if (accepted.current === given) await loadAndEnter();
    });
  }

  return {
    entries,
    errors,
    busy,
    needsToken: !!challenge,
    // Leaves the challenge alone, since typing the token must not throw the person back to the
    // first step.
    type(name: keyof Entries, text: string) {
      setEntries((before) => ({ ...before, [name]: text }));
      setErrors({});
    },
    submit: () => signIn(entries, !!challenge),
    signInWith({ email, password }: EmailAndPassword) {
      // The same object goes into the state and into signIn, so a later submit of the untouched
      // form still matches accepted.
      const given = { ...EMPTY, email, password };
      fill(given);
      void signIn(given, false);
    },
    // Uses the person and token from the first step's answer, so it makes sense only while a
    // challenge is held.
    askForMail: () =>
      whileBusy(async () => {
        Keyboard.dismiss();
        const params = { idPersona: challenge?.idPersona, TOKEN: challenge?.token, enviarEmail: true };
        const outcome = await dispatch(loginGetToken(params));
        if (outcome.ok) void showAlert(t('MSG_se_le_ha_enviado_el_token_a_su_email'));
        else tellFailure(outcome.failure);
      }),
  };
}
