/*
 * Reads a login token from a QR code and hands its text to whoever opened the screen. The camera
 * and the viewfinder appear only once permission is granted; a denial leads to an alert, then back
 * and, if chosen, to the system settings. Reads go through `take`, which accepts a single code.
 * The instructions show in either case.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { AppColors } from '@/components/ui/theme';
import { webHost } from '@/core/hosts';
import type { ScreenProps } from '@/core/navigation/params';
import { isIpad } from '@/core/utils/deviceInfo';
import { checkCameraPermission } from '@/core/utils/permissions';
import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { QrCamera } from '@/platform/QrCamera';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /**
     * The text travels through this callback, as `goBack` carries no result.
     */
    scanner: { setQRCode: (text: string) => void };
  }
}

export function Scanner({ navigation, route }: ScreenProps<'scanner'>) {
  // False while permission is being checked as well as after a denial, so no camera is mounted in
  // either case.
  const [permitted, setPermitted] = useState(false);
  // A ref changes at once, whereas state would let a second report through before the next render.
  const taken = useRef(false);

  useEffect(() => {
    void checkCameraPermission().then(async (permission) => {
      if (permission === 'granted') return setPermitted(true);
      const pressed = await showAlert(
        t('MSG_atencion'),
        t('MSG_no_tiene_permiso_para_acceder_a_la_camara'),
        [{ text: t('MVL_abrir_ajustes') }, { text: t('MSG_volver') }],
        { cancelable: false },
      );
      // Leaves before the settings open, so the person returns to the earlier screen, and a new
      // visit checks the permission again.
      if (navigation.isFocused()) navigation.goBack();
      // 0 is the position of the settings button in the list above. A failure to open them is
      // ignored, since the screen has already been left.
      if (pressed === 0) await linking.openSettings().catch(() => {});
    });
  }, [navigation]);

  /** The camera goes on reporting the code while the screen slides away. */
  function take(text: string) {
    // An empty read does not use up the one take.
    if (!text || taken.current) return;
    taken.current = true;
    navigation.goBack();
    route.params.setQRCode(text);
  }

  // Shared by the instructions and the empty panel below the viewfinder. Being a minimum, it lets
  // longer text grow the panel.
  const panel = [styles.panel, { minHeight: isIpad() ? 120 : 150 }];
  return (
    <View style={styles.screen}>
      {permitted && <QrCamera onRead={take} />}
      <View style={panel}>
        <Text role="heading" style={[styles.line, styles.title]}>
          {t('MSG_token_para_el_login')}
        </Text>
        <Text style={styles.line}>
          {t('MSG_ve_a')} <Text style={styles.bold}>{webHost()}</Text> {t('MSG_desde_tu_computadora')}
        </Text>
        <Text style={styles.line}>{t('MSG_acceda_con_sus_credenciales_usuario_y_contrasena')}</Text>
        <Text style={styles.line}>{t('MSG_ve_al_icono_del_perfil__configuracion__seguridad__token')}</Text>
        <Text style={styles.line}>{t('MSG_pulsa_sobre_generar_token')}</Text>
      </View>
      {permitted && <View testID="viewfinder" style={styles.viewfinder} />}
      <View style={panel} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, justifyContent: 'space-between', backgroundColor: AppColors.secondary },
  panel: { justifyContent: 'center', gap: 4, padding: 12, backgroundColor: 'rgba(0, 0, 0, 0.65)' },
  line: { fontSize: 14, lineHeight: 19, textAlign: 'center', color: AppColors.white },
  title: { marginBottom: 2, fontSize: 17, lineHeight: 22, fontWeight: 'bold' },
  bold: { fontWeight: 'bold' },
  viewfinder: {
    alignSelf: 'center',
    flexShrink: 1,
    width: 240,
    height: 240,
    borderWidth: 3,
    borderRadius: 24,
    borderColor: AppColors.white,
  },
});
