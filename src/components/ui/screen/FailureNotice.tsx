import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '../icons/Icon';
import { AppColors } from '../theme';

const INK = '#8C1D18';

/** A band across a form whose saving failed. Unlike a toast it stays until the form takes it away. */
export function FailureNotice({ text }: { text?: string | false }) {
  if (!text) return null;
  return (
    <View role="alert" style={styles.band}>
      <Icon name="exclamation-circle" size={22} color={INK} />
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    paddingHorizontal: 16,
    paddingVertical: 12,
    backgroundColor: `${AppColors.error}22`,
  },
  text: { flexShrink: 1, fontSize: 15, color: INK },
});
