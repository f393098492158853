/*
 * Draws a side panel row as a labelled switch; it keeps no state, so the caller must feed the
 * value given to `handleToggle` back through `isActive`.
 */
import { StyleSheet, Text } from 'react-native';
import { Switch } from '../controls/Switch';
import { AppColors, AppStyles } from '../theme';

interface Props {
  text: string;
  isActive?: boolean;
  handleToggle: (value: boolean) => void;
}

export function SidebarItemSwitch({ text, isActive, handleToggle }: Props) {
  return (
    <Switch label={text} value={isActive} onValueChange={handleToggle} style={AppStyles.sidebarItem}>
      <Text style={styles.label}>{text}</Text>
    </Switch>
  );
}

const styles = StyleSheet.create({ label: { flex: 1, marginLeft: 3, fontSize: 15, color: AppColors.textPrimary } });
