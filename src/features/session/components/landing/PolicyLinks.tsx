/*
 * Lists the policies as links that open outside the app. The links come back as a bare array
 * without a container, so the parent decides how they are stacked; each address serves as the
 * React key and must be unique.
 */
import { StyleSheet, Text } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { openOutside } from '@/components/ui/outside/openOutside';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { POLICIES } from './policies';

export function PolicyLinks() {
  return POLICIES.map(({ label, url }) => (
    <Touchable key={url} role="link" label={label} onPress={() => openOutside(url)} style={styles.link}>
      <Icon name="external-link" size={18} color={AppColors.link} />
      <Text style={styles.label}>{label}</Text>
    </Touchable>
  ));
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', gap: 10, marginLeft: 34 },
  label: { flexShrink: 1, fontSize: 14, color: AppColors.link },
});
