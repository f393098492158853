/*
 * Shows the given text as an alert beside two buttons, which pass the press on to `retry` or
 * `discard`; it keeps no state.
 */
import { StyleSheet, Text, View } from 'react-native';
import { t } from '@/i18n';
import { Button } from '../controls/Button';
import { AppColors } from '../theme';

/** Says what has not reached the server, and offers another try. */
export function NotSent({ text, retry, discard }: { text: string; retry: () => void; discard: () => void }) {
  // `as const` keeps `type` the literal 'clear' instead of widening it to any string.
  const looks = { type: 'clear', style: styles.button, titleStyle: styles.title } as const;
  return (
    <View style={styles.line}>
      <Text role="alert" numberOfLines={2} style={styles.text}>
        {text}
      </Text>
      <Button {...looks} title={t('MVL_volver_a_intentar')} onPress={retry} />
      <Button {...looks} title={t('MSG_eliminar')} color={AppColors.buttonCancel} onPress={discard} />
    </View>
  );
}

/**
 * `flexShrink` lets a long text wrap, up to its two lines, before it pushes the buttons off the
 * row.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', paddingHorizontal: 6 },
  text: { flexShrink: 1, marginRight: 4, fontSize: 13, fontWeight: '500', color: AppColors.buttonRed },
  button: { paddingHorizontal: 8 },
  title: { fontSize: 13 },
});
