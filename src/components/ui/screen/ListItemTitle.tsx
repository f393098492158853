import { StyleSheet, Text, type TextProps } from 'react-native';
import { AppColors } from '../theme';

/** The title line of a list row, or with `subtitle` its second line. */
export function ListItemTitle({ subtitle, style, ...text }: TextProps & { subtitle?: boolean }) {
  return <Text {...text} style={[subtitle ? styles.subtitle : styles.title, style]} />;
}

/** What a row says under its title, each text cut to one line. */
export function DetailLines({ lines }: { lines: readonly string[] }) {
  return lines.map((line) => (
    <ListItemTitle key={line} subtitle numberOfLines={1}>
      {line}
    </ListItemTitle>
  ));
}

const styles = StyleSheet.create({
  title: { fontSize: 16, color: AppColors.textPrimary },
  subtitle: { fontSize: 14, color: AppColors.textSecondary },
});
