/*
 * Draws two pills that share a base style: a banner that can be pressed as a whole, and a notice
 * of active filters where just the trash button acts. Neither keeps state; what a press does comes
 * from the parent as a callback, and the parent also decides when a pill is mounted.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { playSound } from '@/core/utils/playSound';
import { t } from '@/i18n';

const ORANGE = '#ffa500';

export function NewContentIndicator({ onPress }: { onPress: () => void }) {
  // The empty dependency list plays the sound once per mount, so re-renders stay silent and a
  // banner mounted again sounds again. Whatever playSound returns becomes React's cleanup for the
  // effect.
  useEffect(() => playSound({ url: 'src/sounds/sound_in.wav' }), []);
  const text = t('MSG_hay_nuevo_contenido_disponible');
  return (
    <Touchable label={text} onPress={() => onPress()} style={[styles.pill, styles.banner]}>
      <Icon name="arrow-up" solid size={16} color={AppColors.white} />
      <Text style={styles.bannerText}>{text}</Text>
    </Touchable>
  );
}

export function FiltersActivitiesIndicator({ reset }: { reset: () => void }) {
  return (
    <View style={[styles.pill, styles.filters]}>
      <Icon name="filter" solid size={14} color={ORANGE} />
      <Text style={styles.filtersText}>{t('MSG_filtros_activos')}</Text>
      <IconButton
        icon="trash-alt"
        size={16}
        color={ORANGE}
        label={t('MVL_quitar_los_filtros')}
        onPress={reset}
        style={styles.trash}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: 8,
    minHeight: 34,
    marginVertical: 5,
    paddingLeft: 16,
    borderRadius: 20,
  },
  banner: { paddingRight: 16, backgroundColor: AppColors.highlight },
  bannerText: { fontSize: 14, fontWeight: '500', color: AppColors.white },
  filters: { backgroundColor: `${AppColors.warning}26` },
  filtersText: { fontSize: 14, fontWeight: '500', color: ORANGE },
  trash: { minHeight: 34 },
});
