/*
 * Lists the devices linked for the second factor, each with a bin that unlinks it after a
 * question. The list comes from the parent and no copy is kept here, so an unlinked device leaves
 * the screen only when the parent passes a new list. Each row tracks its own request, which is why
 * one row can show its spinner while the others stay usable.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { confirm } from '@/components/ui/overlays/confirm';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { TOUCH_TARGET, Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { t } from '@/i18n';
import { unlinkDoubleFactorDevice } from '../../actions/doubleFactor';
import type { DoubleFactorDeviceRecord } from '../../records';

const NONE_YET =
  'MSG_aun_no_ha_vinculado_ningun_dispositivo_vincule_un_dispositivo_para_activar_el_doble_factor_de_autentificacion';

/**
 * An empty list shows an explanation in place of the column headings, and the map below then draws
 * nothing.
 */
export function LinkedDevices({ devices }: { devices: DoubleFactorDeviceRecord[] }) {
  return (
    <View style={styles.area}>
      <Text role="heading" style={[AppStyles.h3, styles.subtitle]}>
        {t('MSG_dispositivos_vinculados')}
      </Text>
      {devices.length === 0 ? (
        <Text style={styles.none}>{t(NONE_YET)}</Text>
      ) : (
        <View style={[styles.row, styles.header]}>
          <Text style={[styles.description, styles.heading]}>{t('MSG_descripcion')}</Text>
          <Text style={[styles.lastSeen, styles.heading]}>{t('MSG_ultima_conexion')}</Text>
        </View>
      )}
      {devices.map((device) => (
        <DeviceRow key={device.idDobleFactorDevice} device={device} />
      ))}
    </View>
  );
}

function DeviceRow({ device }: { device: DoubleFactorDeviceRecord }) {
  // Called per row and not in the list, so busy disables and animates only the bin that was
  // pressed.
  const { busy, submit } = useSubmit();
  // Serves both as the question to confirm and as the label of the bin, so the label tells which
  // device it removes. A device called Pixel gives the verb followed by "Pixel"; one without a
  // description gives empty quotes instead of the word null.
  const question = `${t('MSG_desvincular')} "${device.descripcion ?? ''}"`;

  async function unlink() {
    // Nothing is sent unless the person agrees.
    if (await confirm('', question, { cancelable: false })) await submit(unlinkDoubleFactorDevice(device));
  }

  return (
    <View style={styles.row}>
      <Text numberOfLines={1} style={styles.description}>
        - {device.descripcion}
      </Text>
      <Text style={styles.lastSeen}>{device.ultimaConexionStr}</Text>
      <Touchable label={question} disabled={busy} onPress={unlink} style={styles.bin}>
        {busy ? (
          <ActivityIndicator color={AppColors.error} />
        ) : (
          <Icon name="trash-alt" size={20} color={AppColors.error} />
        )}
      </Touchable>
    </View>
  );
}

/**
 * The heading line has no bin, so its right padding reserves TOUCH_TARGET for it; with the fixed
 * 132 of the last column, headings and values line up. Changing the width of the bin means
 * changing that padding too.
 */
const styles = StyleSheet.create({
  area: { padding: 10, paddingTop: 16 },
  subtitle: { color: AppColors.secondary },
  none: { padding: 24, fontSize: 15, lineHeight: 21, textAlign: 'center', color: AppColors.closeIconColor },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 4,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
  },
  header: { paddingVertical: 10, paddingRight: TOUCH_TARGET },
  heading: { fontSize: 14, fontWeight: 'bold', color: AppColors.textPrimary },
  description: { flex: 1, marginRight: 10, fontSize: 15, color: AppColors.textPrimary },
  lastSeen: { width: 132, fontSize: 13, color: AppColors.closeIconColor },
  bin: { alignItems: 'center' },
});
