import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { FieldMessage } from './FieldMessage';
import { FormLabel } from './FormLabel';
import { type FormIcon, IconItemForm } from './IconItemForm';

export type FrameProps = {
  label?: ReactNode;
  icon?: FormIcon;
  /** Puts the icon beside the field, for a row whose label comes only with its text. */
  iconOnField?: boolean;
  /** Label and field on one line. */
  horizontal?: boolean;
  /** Leaves the icon's room empty, to line the row up with those that have one. */
  reserveIconSize?: boolean;
  errorMessage?: string | false | null;
  /** The form is in read mode: the value keeps its full colour and its line fades. */
  reading?: boolean;
};

type Props = FrameProps & { focused?: boolean; children: ReactNode };

/** The frame of every form row: icon, label, the field on its line, and the error. */
export function ItemForm({
  label,
  icon,
  iconOnField,
  horizontal,
  reserveIconSize,
  errorMessage,
  reading,
  focused,
  children,
}: Props) {
  const line = [styles.line, reading && styles.reading, focused && styles.focused, !!errorMessage && styles.wrong];
  return (
    <View style={styles.row}>
      {(icon || (horizontal && reserveIconSize)) && (
        <View style={horizontal ? styles.iconOnLine : iconOnField && styles.iconOnField}>
          <IconItemForm icon={icon} reserveIconSize={reserveIconSize} />
        </View>
      )}
      <View style={styles.column}>
        {horizontal ? (
          <View style={[line, styles.horizontal]}>
            <View style={styles.labelOnLine}>
              <FormLabel label={label} />
            </View>
            <View style={styles.fieldOnLine}>{children}</View>
          </View>
        ) : (
          <>
            <FormLabel label={label} />
            <View style={line}>{children}</View>
          </>
        )}
        <FieldMessage text={errorMessage} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 10, paddingBottom: 20 },
  column: { flex: 1 },
  line: {
    minHeight: TOUCH_TARGET + 2,
    alignItems: 'flex-start',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderBottomColor: AppColors.borderInputColor,
  },
  reading: { borderBottomColor: AppColors.lightGray },
  focused: { borderBottomColor: AppColors.primary },
  wrong: { borderBottomColor: AppColors.error },
  horizontal: { flexDirection: 'row', alignItems: 'center' },
  iconOnLine: { paddingTop: 8 },
  iconOnField: { paddingTop: 26 },
  labelOnLine: { flexShrink: 1, marginRight: 15, paddingVertical: 4 },
  fieldOnLine: { flex: 1, minWidth: 72, alignItems: 'flex-end' },
});
