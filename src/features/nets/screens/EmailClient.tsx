/*
 * Shows a net's mail client inside a web frame. `openWebMail` first obtains the props for the
 * frame, then the frame loads its page, and each stage has its own loading sign. If no client
 * comes, an empty state takes the frame's place, and an alert offers the way back unless the token
 * was invalid.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Loading } from '@/components/ui/Loading';
import { openOutside } from '@/components/ui/outside/openOutside';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { useLoadOnce } from '@/components/ui/screen/useLoad';
import { AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { t } from '@/i18n';
import { WebFrame } from '@/platform/WebFrame';
import { canOpenClientEmail } from '../NetUtils';
import { openWebMail } from '../webMail';

const FAILURE = 'MSG_se_ha_producido_un_error_al_obtener_los_datos_del_email';

export function EmailClient({ route, navigation }: ScreenProps<'emailClient'>) {
  const { net } = route.params;
  const allowed = canOpenClientEmail(net);
  // A net that may not open the client gets no loader, so `openWebMail` isn't called for it.
  const {
    data: client,
    loading,
    failure,
    retry,
  } = useLoadOnce(allowed ? openWebMail : undefined, { idRed: net.idRed });
  const [pageLoaded, setPageLoaded] = useState(false);

  // A half-written mail would be lost.
  useLeaveGuard(true, () =>
    confirm(t('MSG_atencion'), t('MSG_desea_cerrar_el_cliente_de_correo'), {
      cancelText: t('MSG_cancelar'),
      cancelable: false,
    }),
  );

  // An invalid token raises no alert here, though the empty state below still appears.
  const failed = !loading && !client && !isInvalidTokenError(failure);
  useEffect(() => {
    if (!failed) return;
    // The focus check keeps a late press from going back when another screen is in front.
    const buttons = [{ text: t('MSG_aceptar'), onPress: () => navigation.isFocused() && navigation.goBack() }];
    void showAlert(t('MSG_atencion'), t(FAILURE), buttons, { cancelable: false });
  }, [failed, navigation]);

  if (loading) return <Loading />;
  if (!client) {
    return (
      <EmptyState
        icon="at"
        title={t(FAILURE)}
        action={allowed ? { label: t('MVL_volver_a_intentar'), onPress: retry } : undefined}
      />
    );
  }
  // The loading sign is drawn beside the frame, not in its place: the frame must be mounted to
  // load its page and call `onLoadEnd`.
  return (
    <View style={AppStyles.container}>
      <WebFrame
        {...client}
        title={t('MSG_cliente_de_correo')}
        onNavigation={openOutside}
        onLoadEnd={() => setPageLoaded(true)}
      />
      {!pageLoaded && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
}
