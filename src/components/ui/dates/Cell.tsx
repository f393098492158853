/*
 * Draws one choice of a date or time grid as a radio button: a touch area that fills its share of
 * the row, with a smaller rounded mark inside that shows the state. The grids decide what is
 * selected, current or disabled and handle the press. They also share the row styles and the cell
 * height exported here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppFonts } from '@/components/ui/theme';

/**
 * `YearGrid` computes its scroll offset from this height, so rows must really be this tall.
 */
export const CELL_HEIGHT = 44;

type Props = {
  text: string;
  /**
   * Needed where the text alone says too little: a day shows "5" but is spoken as a full date.
   */
  label?: string;
  selected?: boolean;
  /** Today, or this year. */
  current?: boolean;
  disabled?: boolean;
  onPress: () => void;
};

/** A day, a year, an hour or a minute in its grid. */
export function Cell({ text, label = text, selected, current, disabled, onPress }: Props) {
  return (
    <Touchable
      role="radio"
      label={label}
      aria-checked={!!selected}
      disabled={disabled}
      onPress={onPress}
      style={styles.cell}
    >
      <View
        style={[styles.mark, text.length > 2 && styles.wide, current && styles.current, selected && styles.selected]}
      >
        <Text maxFontSizeMultiplier={1.3} style={[styles.text, selected && styles.selectedText]}>
          {text}
        </Text>
      </View>
    </Touchable>
  );
}

export const gridStyles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  gap: { flex: 1, height: CELL_HEIGHT },
  caption: { ...AppFonts.b, fontSize: 13, color: AppColors.closeIconColor },
});

const styles = StyleSheet.create({
  cell: { flex: 1, minWidth: 0, height: CELL_HEIGHT, alignItems: 'center' },
  mark: { width: 38, height: 38, alignItems: 'center', justifyContent: 'center', borderRadius: 19 },
  wide: { width: 68 },
  current: { borderWidth: 1, borderColor: AppColors.primary },
  selected: { backgroundColor: AppColors.primary },
  text: { ...AppFonts.base, fontSize: 15, lineHeight: 20, color: AppColors.textPrimary },
  selectedText: { fontWeight: '700', color: AppColors.white },
});
