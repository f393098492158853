/*
 * Shows a centred, translated "read more" link that runs the given callback.
 */
import { StyleSheet, Text } from 'react-native';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/**
 * The callback is called without the press event, as its type promises.
 */
export function ReadMore({ handlePressComponent }: { handlePressComponent: () => void }) {
  return (
    <Touchable label={t('MVL_leer_mas')} onPress={() => handlePressComponent()} style={styles.link}>
      <Text style={styles.text}>{t('MVL_leer_mas')}</Text>
    </Touchable>
  );
}

/**
 * The height of 36 overrides the 44 that Touchable sets by default.
 */
const styles = StyleSheet.create({
  link: { alignSelf: 'center', minHeight: 36, paddingHorizontal: 24 },
  text: { fontSize: 16, fontWeight: 'bold', color: AppColors.primary },
});
