/*
 * Renders one open session as a row: a checkbox, the session's name with an icon for its system,
 * its last use, its IP address and a close button. The row keeps no state of its own. Ticks and
 * presses go up to the parent through `onCheck` and `onClose`. The current session gets neither
 * control, so it can be neither selected nor closed from its row.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { Icon } from '@/components/ui/icons/Icon';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { SessionRecord } from '../../sessionsSlice';

type Props = { session: SessionRecord; checked: boolean; onCheck: (checked: boolean) => void; onClose: () => void };

/**
 * A record without an address fills the template with an empty string instead of undefined. The
 * row and its checkbox take this text as their label, so two sessions of the same name still sound
 * different when their addresses differ.
 */
export const nameWithAddress = ({ nombre, ip = '' }: SessionRecord) => t('TEMPLATE_NOMBRE_con_ip_IP', { nombre, ip });

function systemGlyph({ ua }: SessionRecord) {
  // Lower case makes "Android" and "iOS" match the tests below. A record without a user agent
  // becomes an empty string, which matches neither and ends at the globe.
  const family = ua?.os?.family?.toLowerCase() ?? '';
  if (family.includes('android')) return { name: 'android', color: '#3ddc84', solid: true } as const;
  if (family.includes('ios')) return { name: 'apple', color: '#333', solid: true } as const;
  return { name: 'globe', color: AppColors.link } as const;
}

export function SessionRow({ session, checked, onCheck, onClose }: Props) {
  const label = nameWithAddress(session);
  return (
    <View role="group" aria-label={label} style={styles.row}>
      <View style={styles.box}>
        {!session.actual && <CheckBox hideLabel label={label} checked={checked} onChange={onCheck} />}
      </View>
      <View style={styles.texts}>
        <View style={styles.titleRow}>
          <Text numberOfLines={1} style={styles.title}>
            {session.nombre}
          </Text>
          <Icon {...systemGlyph(session)} size={18} label={session.ua?.os?.family} />
        </View>
        <Text style={styles.detail}>
          {t('MSG_ultimo_uso')}: {session.fechaUltimoAcceso}
        </Text>
        <Text style={styles.detail}>
          {t('MSG_direccion_ip')}: {session.ip}
        </Text>
      </View>
      {session.actual ? (
        <Text style={styles.current}>{t('MSG_sesion_actual')}</Text>
      ) : (
        <Button type="outline" title={t('MSG_cerrar')} onPress={onClose} />
      )}
    </View>
  );
}

/**
 * `box` keeps its width even when the current session leaves it empty, so the texts of all rows
 * start at the same edge.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingVertical: 12,
    paddingLeft: 6,
    paddingRight: 14,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
  },
  box: { width: TOUCH_TARGET },
  texts: { flex: 1, gap: 2 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1, fontSize: 16, fontWeight: '500', color: AppColors.textPrimary },
  detail: { fontSize: 13, color: AppColors.closeIconColor },
  current: { maxWidth: 100, fontSize: 14, fontWeight: 'bold', textAlign: 'center', color: AppColors.primary },
});
