import type { ComponentProps } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Switch } from '@/components/ui/controls/Switch';
import { AppColors } from '@/components/ui/theme';

/** The one setting of a page: a card that toggles wherever it is pressed. */
export function SettingSwitch(props: Omit<ComponentProps<typeof Switch>, 'children' | 'style'>) {
  return (
    <Switch {...props} style={styles.card}>
      <Text style={styles.label}>{props.label}</Text>
    </Switch>
  );
}

const styles = StyleSheet.create({
  card: { margin: 10, padding: 16, borderRadius: 12, backgroundColor: AppColors.lightGray },
  label: { flex: 1, fontSize: 16, lineHeight: 22, color: AppColors.textPrimary },
});
