/*
 * Draws one row of a choice list: a check icon, an optional picture, a title and its detail lines.
 * The whole row is the touch target, and it reports the tap without changing `checked` itself.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { DetailLines, ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { pickerStyles } from './PickerList';

export type RowLook = { picture?: ReactNode; title: string; lines?: readonly string[] };

type Props = RowLook & {
  checked: boolean;
  onPress: () => void;
  /** One choice among several. */
  single?: boolean;
  /**
   * A checked row keeps its check mark but loses the highlight colour.
   */
  disabled?: boolean;
  height?: number;
  titleColor?: string;
};

/**
 * The label joins the title and the lines with commas, so a title "A" with the lines "B" and "C"
 * is announced as "A, B, C".
 */
export function CheckRow({
  picture,
  title,
  lines = [],
  checked,
  onPress,
  single,
  disabled,
  height = 56,
  titleColor,
}: Props) {
  return (
    <Touchable
      role={single ? 'radio' : 'checkbox'}
      aria-checked={checked}
      label={[title, ...lines].join(', ')}
      disabled={disabled}
      onPress={() => onPress()}
      style={[pickerStyles.row, { height }]}
    >
      <Icon
        name={checked ? 'check-square' : 'square'}
        solid={checked}
        size={24}
        color={checked && !disabled ? AppColors.primary : AppColors.labelFormColor}
      />
      {picture}
      <View style={pickerStyles.texts}>
        <ListItemTitle numberOfLines={1} style={!!titleColor && { color: titleColor }}>
          {title}
        </ListItemTitle>
        <DetailLines lines={lines} />
      </View>
    </Touchable>
  );
}
