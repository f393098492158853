/*
 * Centres a large activity indicator in a container, with a translated label for screen readers.
 */
import { ActivityIndicator, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { t } from '@/i18n';
import { AppColors, AppStyles } from './theme';

interface Props {
  /** `AppStyles.loadingWrapper` lays it over the whole screen. */
  styleWrapper?: StyleProp<ViewStyle>;
  styleContent?: StyleProp<ViewStyle>;
  color?: string;
}

/**
 * The wrapper style comes last in the list, so it overrides the container's own look. A caller's
 * style replaces the transparent default instead of adding to it, and must bring its own
 * background if it wants one.
 */
export function Loading({ styleWrapper = styles.transparent, styleContent, color = AppColors.primary }: Props) {
  return (
    <View style={[AppStyles.container, AppStyles.containerCentered, styleWrapper]}>
      <ActivityIndicator
        size="large"
        color={color}
        aria-label={t('MVL_cargando')}
        style={[styles.indicator, styleContent]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  transparent: { backgroundColor: 'transparent' },
  indicator: { padding: 8 },
});
