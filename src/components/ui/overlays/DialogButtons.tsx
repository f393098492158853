/*
 * Lays out a dialog's buttons and colours each text by its style. A button only reports its press
 * through `onPress`; closing the dialog is up to whoever supplied it. One without `onPress` can be
 * pressed to no effect.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppFonts } from '@/components/ui/theme';

export type DialogButton = {
  text: string;
  style?: 'cancel' | 'destructive' | 'default';
  disabled?: boolean;
  onPress?: () => unknown;
};

/**
 * Needs an entry for each `style` that `DialogButton` allows. A disabled button is gray whatever
 * its style.
 */
const colors = { cancel: AppColors.buttonCancel, destructive: AppColors.buttonRed, default: AppColors.primary };

/** The text buttons at the foot of a dialog; they wrap when they do not fit one line. */
export function DialogButtons({ buttons }: { buttons: readonly DialogButton[] }) {
  // One or two buttons share a row, and three or more go in a column. The text serves as the key,
  // so no two buttons of a dialog may have the same one.
  return (
    <View style={[styles.buttons, buttons.length > 2 && styles.stacked]}>
      {buttons.map(({ text, style = 'default', disabled, onPress }) => (
        <Touchable
          key={text}
          label={text}
          plain={disabled}
          disabled={disabled}
          onPress={() => onPress?.()}
          style={styles.button}
        >
          <Text style={[styles.text, { color: disabled ? AppColors.darkGray : colors[style] }]}>{text}</Text>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: 4, padding: 10 },
  stacked: { flexDirection: 'column', flexWrap: 'nowrap', alignItems: 'flex-end' },
  button: {
    minHeight: 44,
    minWidth: 64,
    maxWidth: '100%',
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: 22,
  },
  text: { ...AppFonts.b, fontSize: 15, lineHeight: 20, textAlign: 'center' },
});
