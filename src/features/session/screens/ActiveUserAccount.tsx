/*
 * Looks up the reminder behind `x`, then shows either the form or a notice that ends the visit. A
 * used or expired request, a failed lookup and an answer without a person each lead to an alert
 * and then back. After a save the account goes to the callback from the route params.
 */
import { useEffect, useState } from 'react';
import { Loading } from '@/components/ui/Loading';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getUserDataResetPassword, type ReminderRecord } from '../actions/password';
import { ReminderForm } from '../components/landing/ReminderForm';
import { tellDeadEnd } from '../components/landing/registration';
import type { LandingParams } from '../components/login/useLandingRequest';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    activeUserAccount: LandingParams & { x: string; y: string };
    recoverPassword: LandingParams & { x: string };
  }
}

/** An account's activation and a password's recovery: the same form under two headings. */
export function ActiveUserAccount({
  navigation,
  route,
}: ScreenProps<'activeUserAccount'> | ScreenProps<'recoverPassword'>) {
  const dispatch = useAppDispatch();
  const { x, handleDoLoginAfterActiveAccount } = route.params;
  const [reminder, setReminder] = useState<ReminderRecord>();

  useEffect(() => {
    void dispatch(getUserDataResetPassword({ x })).then(async (outcome) => {
      // The answer can come after the person has left; an alert or a step back would then hit
      // another screen.
      if (!navigation.isFocused()) return;
      // A failure becomes an empty record, so it falls through to the last branch and its general
      // message.
      const found = outcome.ok ? outcome.data : {};
      if (found.usada || found.caducada) {
        await tellDeadEnd(
          found.usada ? t('MVL_la_solicitud_ya_ha_sido_usada') : t('MVL_la_solicitud_se_ha_caducado'),
          t('MSG_aceptar'),
        );
      } else if (found.persona?.idPersona) {
        return setReminder(found);
      } else {
        await tellDeadEnd(t('MVL_error_obteniendo_los_datos_para'));
      }
      // Checked again, because the alert was awaited and the focus may have changed meanwhile.
      if (navigation.isFocused()) navigation.goBack();
    });
  }, [x, dispatch, navigation]);

  // Also stays behind the alert of a dead end, as no reminder has been set then.
  if (!reminder) return <Loading />;
  return (
    <ReminderForm
      heading={
        route.name === 'recoverPassword' ? t('MSG_recuperacion_de_contrasena') : t('MVL_activacion_de_cuenta_de_quelva')
      }
      x={x}
      reminder={reminder}
      onSaved={(account) => {
        // Only the step back depends on the focus; the callback runs either way.
        if (navigation.isFocused()) navigation.goBack();
        handleDoLoginAfterActiveAccount(account);
      }}
    />
  );
}
