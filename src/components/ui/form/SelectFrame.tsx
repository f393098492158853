/*
 * Turns a selected value into a pressable line inside an ItemForm. The value becomes text, with
 * the placeholder standing in when there is none. That text goes into the screen reader's label
 * and to the caller's drawValue, except that a colour is drawn here as a bar. A press hands the
 * row's id to handleOpenSelect.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { spokenLabel } from './FormLabel';
import { type FrameProps, ItemForm } from './ItemForm';

export type SelectFormProps<Id extends string = string> = FrameProps & {
  id: Id;
  handleOpenSelect?: (id: Id) => void;
  selectedItemValue?: string | number | null;
  placeholder?: string;
  disabled?: boolean;
  iconValue?: IconDescriptor | null;
  /** The value is a colour, shown as a bar. */
  isColorSelector?: boolean;
};

type Props<Id extends string> = SelectFormProps<Id> & { drawValue: (text: string) => ReactNode };

/** The pressable line that both select rows share. */
export function SelectFrame<Id extends string>({
  id,
  handleOpenSelect,
  selectedItemValue,
  placeholder = t('MVL_seleccionar'),
  disabled,
  isColorSelector,
  drawValue,
  ...frame
}: Props<Id>) {
  // Null and undefined become an empty string and so show the placeholder, while the number 0
  // becomes the text 0, which is truthy as a string and is shown as a value.
  const value = String(selectedItemValue ?? '');
  // A colour row without a value has nothing to paint, so it too shows the placeholder through
  // drawValue.
  const text = value || placeholder;
  return (
    <ItemForm {...frame}>
      <Touchable
        label={[spokenLabel(frame.label), text].filter(Boolean).join(': ')}
        disabled={disabled}
        plain={disabled}
        onPress={() => handleOpenSelect?.(id)}
        style={[styles.line, frame.horizontal && styles.atEnd]}
      >
        {isColorSelector && value ? <View style={[styles.color, { backgroundColor: value }]} /> : drawValue(text)}
      </Touchable>
    </ItemForm>
  );
}

const styles = StyleSheet.create({
  line: { alignSelf: 'stretch', flexDirection: 'row' },
  atEnd: { justifyContent: 'flex-end' },
  color: { width: '80%', height: 25, borderRadius: 4, borderWidth: 1, borderColor: AppColors.actionButtonOpacity },
});
