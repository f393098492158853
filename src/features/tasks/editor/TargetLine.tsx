/*
 * Draws a one-line notice with a cross, for a text that is directed at something in particular.
 */
import { StyleSheet, Text } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/** Tells what the text under it is aimed at. A press takes that back. */
export function TargetLine({ text, onCancel }: { text: string; onCancel: () => void }) {
  // The whole line is the button and the cross merely a sign, so the label joins the word for
  // cancelling with the text.
  return (
    <Touchable label={`${t('MSG_cancelar')}: ${text}`} onPress={onCancel} style={styles.line}>
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
      <Icon name="xmark" size={18} color={AppColors.error} />
    </Touchable>
  );
}

/**
 * flexShrink lets a long text be cut short instead of pushing the cross out of the line.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-start', gap: 8 },
  text: { flexShrink: 1, fontSize: 14, color: AppColors.link },
});
