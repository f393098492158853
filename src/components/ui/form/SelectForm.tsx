/*
 * Draws a select row whose value is one line of text with an optional icon before it. SelectFrame
 * handles the frame, the press and the choice between value and placeholder, and calls back the
 * function given here to draw the resulting text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { type SelectFormProps, SelectFrame } from './SelectFrame';

export function SelectForm<Id extends string>(props: SelectFormProps<Id>) {
  // Reading wins over disabled: a locked row in read mode keeps the primary text colour.
  const { iconValue, disabled, reading } = props;
  // The box is 2 larger than the icon: a size of 24 gives 26, and an icon without a size counts as
  // 18 and gives 20.
  const side = (iconValue?.size ?? 18) + 2;
  return (
    <SelectFrame
      {...props}
      drawValue={(text) => (
        <>
          {iconValue && (
            <View style={[styles.icon, { width: side, height: side }]}>
              <Icon reader="selectForm" icon={iconValue} />
            </View>
          )}
          <Text numberOfLines={1} style={[styles.text, reading ? styles.read : disabled && AppStyles.formItemDisabled]}>
            {text}
          </Text>
        </>
      )}
    />
  );
}

const styles = StyleSheet.create({
  icon: { marginRight: 5, alignItems: 'center', justifyContent: 'center' },
  read: { color: AppColors.textPrimary },
  text: { flexShrink: 1, paddingVertical: 4, fontSize: 14, color: AppColors.link },
});
