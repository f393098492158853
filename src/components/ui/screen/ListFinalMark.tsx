/*
 * Draws the bookmark that ends a list. `List` recognises this very function as its footer and
 * drops it under an empty state; a wrapper would not match.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '@/i18n';
import { Icon } from '../icons/Icon';
import { AppColors } from '../theme';

export function ListFinalMark() {
  return (
    <View style={styles.mark}>
      <Icon name="bookmark" solid size={30} color={AppColors.primary} label={t('MVL_fin_de_la_lista')} />
    </View>
  );
}

const styles = StyleSheet.create({ mark: { alignItems: 'center', paddingTop: 15, paddingBottom: 5 } });
