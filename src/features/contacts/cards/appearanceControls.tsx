/*
 * Supplies the building blocks of a form for a card's appearance: titled groups, labelled rows,
 * colour squares, a size stepper and a row of gradient colours. None of them keeps state. They
 * show the value in their props and report the wanted one through a callback, so the parent must
 * pass it back for the change to be seen.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { RowGroup } from '@/components/ui/screen/RowGroup';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/**
 * The title serves twice, as a visible heading and as the group's name for screen readers.
 */
export function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View role="group" aria-label={title}>
      <Text role="heading" style={styles.title}>
        {title}
      </Text>
      <RowGroup>{children}</RowGroup>
    </View>
  );
}

/**
 * The label takes all the free width, which pushes the control to the right edge.
 */
export function Setting({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={controlStyles.row}>
      <Text style={controlStyles.label}>{label}</Text>
      {children}
    </View>
  );
}

/** Without a colour it is the square that adds one. */
export function Swatch({ label, color, onPress }: { label: string; color?: string; onPress: () => void }) {
  // The colour is part of the label, so that a screen reader tells the current value and not just
  // the purpose.
  return (
    <Touchable label={color ? `${label}: ${color}` : label} onPress={onPress} style={styles.centred}>
      <View style={[styles.swatch, styles.centred, { backgroundColor: color }]}>
        {!color && <Icon name="plus" size={20} color={AppColors.primary} />}
      </View>
    </Touchable>
  );
}

export function SizeStepper({
  label,
  size,
  onChange,
}: {
  /**
   * Names the row and, with the step added, both arrows, so that several steppers on one screen
   * can be told apart.
   */
  label: string;
  size: number;
  /**
   * Gets the new size, not the step.
   */
  onChange: (size: number) => void;
}) {
  // Sizes must stay above zero, as `readDesign` accepts no others. At size 1 the lower arrow is
  // disabled, because 1 - 1 is 0. There is no upper limit here.
  const step = (by: 1 | -1) => (
    <Touchable
      label={`${label}: ${by > 0 ? '+1' : '-1'}`}
      disabled={size + by <= 0}
      onPress={() => onChange(size + by)}
      style={styles.centred}
    >
      <Icon name={by > 0 ? 'angle-up' : 'angle-down'} size={22} color={AppColors.primary} />
    </Touchable>
  );
  return (
    <Setting label={label}>
      {step(-1)}
      <Text style={styles.size}>{size}</Text>
      {step(1)}
    </Setting>
  );
}

/**
 * `onPick` gives the index of the colour to choose. It equals `colors.length` when a colour is to
 * be added, so the parent must be ready to append. `onChange` is called on removal, with the whole
 * list that remains.
 */
type StopsProps = { colors: string[]; onPick: (index: number) => void; onChange: (colors: string[]) => void };

/** The two or three colours of a gradient. */
export function GradientStops({ colors, onPick, onChange }: StopsProps) {
  // The numbered label is also the key: two stops may have the same colour, so the colour would
  // not do. After the first of three is removed, the others become 1 and 2.
  const stops = colors.map((color, index) => ({ color, index, label: `${t('MSG_color')} ${index + 1}` }));
  // The count stays between two and three. Two colours show no remove buttons, since a gradient
  // needs both, but do show the adding square, which picks index 2. Three show the buttons and no
  // square. The blank label over the square keeps it level with the others.
  return (
    <View style={styles.stops}>
      {stops.map(({ color, index, label }) => (
        <View key={label} style={styles.stop}>
          <Text style={styles.stopLabel}>{label}</Text>
          <Swatch label={label} color={color} onPress={() => onPick(index)} />
          {colors.length > 2 && (
            <IconButton
              icon="circle-minus"
              color={AppColors.error}
              compact
              label={`${t('MSG_eliminar')}: ${label}`}
              onPress={() => onChange(colors.filter((_, other) => other !== index))}
            />
          )}
        </View>
      ))}
      {colors.length < 3 && (
        <View style={styles.stop}>
          <Text style={styles.stopLabel}> </Text>
          <Swatch label={t('MSG_anadir')} onPress={() => onPick(colors.length)} />
        </View>
      )}
    </View>
  );
}

/**
 * Exported so that rows built elsewhere can line up with those of `Setting`.
 */
export const controlStyles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 50, paddingHorizontal: 14 },
  label: { flex: 1, fontSize: 15, color: AppColors.textPrimary },
});

const styles = StyleSheet.create({
  title: { marginBottom: 6, paddingHorizontal: 4, fontSize: 15, fontWeight: '500', color: AppColors.closeIconColor },
  centred: { alignItems: 'center', justifyContent: 'center' },
  swatch: { width: 36, height: 36, borderRadius: 8, borderWidth: 1, borderColor: AppColors.gray },
  size: {
    minWidth: 30,
    fontSize: 16,
    textAlign: 'center',
    fontVariant: ['tabular-nums'],
    color: AppColors.textPrimary,
  },
  stops: { flex: 1, flexDirection: 'row', justifyContent: 'space-evenly' },
  stop: { alignItems: 'center', gap: 2 },
  stopLabel: { fontSize: 13, color: AppColors.closeIconColor },
});
