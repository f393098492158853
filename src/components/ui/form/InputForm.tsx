/*
 * Draws one text row of a form: a BareInput inside the frame of ItemForm, which adds the label,
 * icon, line and error. The reading flag sets the defaults for growing, multiline and editing, and
 * the one piece of state here, focus, colours the frame's line. Text and focus events go on to the
 * caller's handlers, the text together with the row's id.
 */
import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { BareInput, type BareInputProps } from '@/components/ui/controls/BareInput';
import { AppStyles } from '@/components/ui/theme';
import { growsWithText } from '@/platform/growsWithText';
import { spokenLabel } from './FormLabel';
import { type FrameProps, ItemForm } from './ItemForm';

export type InputFormProps<Id extends string = string> = Pick<
  FrameProps,
  'label' | 'icon' | 'iconOnField' | 'errorMessage' | 'reading'
> &
  Omit<BareInputProps, 'id' | 'onChangeText' | 'style'> & {
    id: Id;
    onChangeText?: (id: Id, text: string) => void;
    inputStyle?: StyleProp<TextStyle>;
    autoGrow?: boolean;
  };

/**
 * The defaults taken from reading apply when a prop is undefined, so an explicit value wins. With
 * editable false and reading unset, the input is locked and drawn in the disabled style; with
 * reading alone it is locked but keeps its colour.
 */
export function InputForm<Id extends string>({
  id,
  onChangeText,
  label,
  icon,
  iconOnField,
  errorMessage,
  inputStyle,
  reading,
  autoGrow = reading,
  multiline = reading,
  editable = !reading,
  onFocus,
  onBlur,
  ...input
}: InputFormProps<Id>) {
  // On the web a read-only input can still take focus, so the frame is told of it only together
  // with editable.
  const [focused, setFocused] = useState(false);
  return (
    // The blank keeps the label's line, so that a label that comes with the first letter moves nothing.
    <ItemForm
      label={label || ' '}
      icon={icon}
      iconOnField={iconOnField}
      errorMessage={errorMessage}
      reading={reading}
      focused={focused && editable}
    >
      <View style={[styles.field, input.canShowPassword && styles.withEye]}>
        <BareInput
          aria-label={spokenLabel(label) || input.placeholder}
          aria-invalid={!!errorMessage}
          aria-disabled={!editable}
          readOnly={!editable}
          multiline={multiline}
          {...input}
          style={[
            AppStyles.formInputStyle,
            inputStyle,
            multiline && styles.multiline,
            autoGrow && growsWithText,
            !editable && !reading && AppStyles.formItemDisabled,
          ]}
          onChangeText={(text) => onChangeText?.(id, text)}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
        />
      </View>
    </ItemForm>
  );
}

const styles = StyleSheet.create({
  field: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center' },
  withEye: { paddingRight: 10 },
  multiline: { paddingTop: 13 },
});
