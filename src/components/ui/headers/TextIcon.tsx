/*
 * Draws a header button as one line of text, which is also its spoken label; without a handler a
 * press does nothing.
 */
import { StyleSheet, Text } from 'react-native';
import { Touchable } from '../Touchable';
import { AppColors } from '../theme';

interface Props {
  name: string;
  onPress?: () => void;
}

export function TextIcon({ name, onPress }: Props) {
  return (
    <Touchable label={name} onPress={() => onPress?.()}>
      <Text numberOfLines={1} style={styles.text}>
        {name}
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({ text: { paddingHorizontal: 8, fontSize: 18, color: AppColors.link } });
