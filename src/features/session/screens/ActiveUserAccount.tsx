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
      if (!navigation.isFocused()) return;
      const found = outcome.ok ? outcome.data : {};
      if (found.usada || found.caducada) {
        await tellDeadEnd(
          found.usada ? 'La solicitud ya ha sido usada' : 'La solicitud se ha caducado',
          t('MSG_aceptar'),
        );
      } else if (found.persona?.idPersona) {
        return setReminder(found);
      } else {
        await tellDeadEnd('Error obteniendo los datos para la activación de su cuenta. Consulte con el administrador');
      }
      if (navigation.isFocused()) navigation.goBack();
    });
  }, [x, dispatch, navigation]);

  if (!reminder) return <Loading />;
  return (
    <ReminderForm
      heading={
        route.name === 'recoverPassword'
          ? t('MSG_recuperacion_de_contrasena')
          : 'Activación de cuenta de Quelva, por favor, rellene los siguientes datos'
      }
      x={x}
      reminder={reminder}
      onSaved={(account) => {
        if (navigation.isFocused()) navigation.goBack();
        handleDoLoginAfterActiveAccount(account);
      }}
    />
  );
}
