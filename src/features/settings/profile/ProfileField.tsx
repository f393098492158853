/*
 * Draws one profile field from its description and the form's state. The form's mode decides
 * between plain reading and an input, and `disabled` can lock the input further.
 */
import { StyleSheet, Text } from 'react-native';
import { floatingLabel } from '@/components/ui/form/FormLabel';
import { InputForm } from '@/components/ui/form/InputForm';
import { AppColors } from '@/components/ui/theme';
import type { Field } from './profileFields';
import type { ProfileForm } from './useProfileForm';

type Props = { field: Field; form: ProfileForm; disabled?: boolean; disabledMotive?: string };

/**
 * Typing is possible only in editing mode and when the field isn't disabled. A mode that is
 * neither reading nor editing gives an input that can't be changed. The note about the lock is
 * left out while reading, where no field can be changed anyway.
 */
export function ProfileField({ field: { key, label, keyboardType, required }, form, disabled, disabledMotive }: Props) {
  const value = form.values[key];
  const isReading = form.mode === 'reading';
  return (
    <>
      <InputForm
        id={key}
        {...floatingLabel(label, value, required)}
        value={value}
        keyboardType={keyboardType}
        editable={form.mode === 'editing' && !disabled}
        reading={isReading}
        onChangeText={form.change}
      />
      {!isReading && !!disabledMotive && <Text style={styles.note}>{disabledMotive}</Text>}
    </>
  );
}

/**
 * The negative margin pulls the note up to the input it explains.
 */
const styles = StyleSheet.create({
  note: { marginTop: -12, marginBottom: 16, paddingHorizontal: 10, fontSize: 13, color: AppColors.closeIconColor },
});
