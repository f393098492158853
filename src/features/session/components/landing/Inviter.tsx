/*
 * Tells who sent a chat invitation, to which organisation and how long ago, from the invitation
 * record alone. Absent parts of the record leave their place in the sentence empty instead of
 * breaking the render.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { ChatInvitationRecord } from '../../actions/invitation';

/**
 * The picture arrives as bare base64 data, so the PNG data prefix is added here; without a picture
 * only the name is shown. The image is hidden from screen readers because the name stands beside
 * it as text.
 */
export function Inviter({ invitation: { persona, entorno, antiguedad } }: { invitation: ChatInvitationRecord }) {
  return (
    <View style={styles.inviter}>
      <View style={styles.person}>
        {!!persona?.imagen && (
          <Image aria-hidden source={{ uri: `data:image/png;base64,${persona.imagen}` }} style={styles.picture} />
        )}
        <Text style={[styles.text, styles.bold]}>{persona?.nombreCompleto}</Text>
      </View>
      <Text style={styles.text}>
        {t('MVL_te_ha_invitado_al_entorno')} <Text style={styles.bold}>{entorno?.nombre}</Text> {t('MVL_en_quelva')}{' '}
        <Text style={styles.bold}>{antiguedad?.toLowerCase()}</Text>
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  inviter: { alignItems: 'center', gap: 8, marginVertical: 6 },
  person: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  picture: { width: 40, height: 40, borderRadius: 20, backgroundColor: AppColors.white },
  text: { flexShrink: 1, fontSize: 16, lineHeight: 22, textAlign: 'center', color: AppColors.secondary },
  bold: { fontWeight: 'bold' },
});
