/*
 * Lets a person choose a new password and complete their names, starting from the reminder record
 * that the server gave. Confirming checks the password against the server's rule and then saves in
 * two steps, password first and names second. What has already been saved, or may have been,
 * decides which fields remain, whether they can be edited and which hint is shown. After a full
 * save the caller receives the email and the new password.
 */
import { useState } from 'react';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { cleanName } from '@/core/utils/person/names';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { choosePassword, completeNames, type ReminderRecord } from '../../actions/password';
import { checkNewPassword, requirementsText } from '../../password/checkNewPassword';
import { NewPasswordFields } from '../../password/NewPasswordFields';
import type { EmailAndPassword } from '../login/useLoginForm';
import { LandingFrame } from './LandingFrame';
import { NameFields } from './NameFields';
import { PolicyLinks } from './PolicyLinks';
import { useRegistration } from './registration';

type Props = { heading: string; x: string; reminder: ReminderRecord; onSaved: (account: EmailAndPassword) => void };

export function ReminderForm({ heading, x, reminder, onSaved }: Props) {
  // A reminder without a person gives empty fields instead of an error. The address is taken out
  // here so that `names` holds only the rest of the record.
  const { idPersona, email: address, ...names } = reminder.persona ?? {};
  const email = decodeEntities(address);
  const rule = { regexp: reminder.regexp, description: reminder.formatoPassword };
  const { entries, complete, type } = useRegistration({
    nombre: cleanName(names.nombre),
    apellido1: cleanName(names.apellido1),
    apellido2: cleanName(names.apellido2),
  });
  // The box only ever sets this to true, so pressing it again does not withdraw the consent.
  const [consent, setConsent] = useState(false);
  const { busy, failure, submit } = useSubmit();
  /** What may be saved already can only be sent again as it was: the request takes nothing else any more. */
  const editable = !failure?.mayBeDone;
  /** Saving the password uses the request up, so it is neither sent nor changed again. */
  const [passwordSaved, setPasswordSaved] = useState(false);

  const save: ServerAction = async (dispatch) => {
    const { nombre, apellido1, apellido2, newPassword: password } = entries;
    // If the password was saved but the names failed, the next confirm skips this step and sends
    // only the names.
    if (!passwordSaved) {
      const outcome = await dispatch(choosePassword({ x, idPersona, password }));
      if (!outcome.ok) return outcome;
      // This must be set before the names are sent, or a failure there would make the next attempt
      // use the spent request again.
      setPasswordSaved(true);
    }
    return dispatch(completeNames({ x, idPersona, nombre, apellido1, apellido2 }));
  };

  // An uncertain save is told first, since it also locks the fields. Next comes the missing name
  // once the password is saved, and otherwise the password rule: the server's description or, if
  // that is empty, the general requirements.
  function hint() {
    if (!editable) return t('MVL_puede_que_ya_este_guardado');
    return passwordSaved ? t('MVL_contrasena_guardada_falta_el_nombre') : rule.description || requirementsText();
  }

  function confirm() {
    // The check runs on a retry too. The password fields are hidden by then, but `entries` still
    // holds the password, which both the check and `onSaved` need.
    if (checkNewPassword(entries, rule)) void submit(save, () => onSaved({ email, password: entries.newPassword }));
  }

  return (
    <LandingFrame
      ready={complete && consent}
      busy={busy}
      onConfirm={confirm}
      consents={
        <>
          <CheckBox
            label={t('MVL_reconozco_haber_leido_y_aceptado')}
            checked={consent}
            onChange={() => setConsent(true)}
          />
          <PolicyLinks />
        </>
      }
    >
      <InfoTextBox title={heading} />
      <NameFields email={email} editable={editable} values={entries} onChange={type} />
      <InfoTextBox message={hint()} />
      {!passwordSaved && <NewPasswordFields editable={editable} values={entries} onChange={type} />}
    </LandingFrame>
  );
}
