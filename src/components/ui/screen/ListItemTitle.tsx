import { StyleSheet, Text, type TextProps } from 'react-native';
import { AppColors } from '../theme';

/** The title line of a list row, or with `subtitle` its second line. */
export function ListItemTitle({ subtitle, style, ...text }: TextProps & { subtitle?: boolean }) {
  return <Text {...text} style={[subtitle ? styles.subtitle : styles.title, style]} />;
}

const styles = StyleSheet.create({
  title: { fontSize: 16, color: AppColors.textPrimary },
  subtitle: { fontSize: 14, color: AppColors.textSecondary },
});
