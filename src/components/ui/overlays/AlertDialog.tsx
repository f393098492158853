/*
 * Shows a title, a message and a row of buttons in a modal card. An empty title or message is left
 * out, and the spoken label falls back to the message when there is no title. The texts scroll
 * while the buttons stay outside the scroll area, so a long message cannot push them out of reach.
 */
import { ScrollView, StyleSheet, Text } from 'react-native';
import { AppColors, AppFonts } from '@/components/ui/theme';
import { type DialogButton, DialogButtons } from './DialogButtons';
import { DialogCard } from './DialogCard';
import { ModalLayer } from './ModalLayer';

type Props = {
  title: string;
  message?: string;
  buttons: readonly DialogButton[];
  onDismiss?: () => void;
  aboveLock?: boolean;
};

export function AlertDialog({ title, message, buttons, onDismiss, aboveLock }: Props) {
  // Without `onDismiss`, back and a tap outside do nothing, which leaves the buttons as the way
  // out. The end of the session does not close it either, because of `outlivesSession`.
  return (
    <ModalLayer label={title || message} outlivesSession aboveLock={aboveLock} onClose={() => onDismiss?.()}>
      <DialogCard role="alertdialog" aria-label={title || message} onPressOutside={onDismiss} style={styles.card}>
        <ScrollView contentContainerStyle={styles.texts}>
          {title ? (
            <Text role="heading" style={styles.title}>
              {title}
            </Text>
          ) : null}
          {message ? <Text style={styles.message}>{message}</Text> : null}
        </ScrollView>
        <DialogButtons buttons={buttons} />
      </DialogCard>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  card: { maxWidth: 340 },
  texts: { gap: 10, paddingHorizontal: 24, paddingTop: 22, paddingBottom: 6 },
  title: { ...AppFonts.b, fontSize: 19, lineHeight: 25, color: AppColors.textPrimary },
  message: { ...AppFonts.base, fontSize: 15, lineHeight: 21, color: AppColors.formTextColor },
});
