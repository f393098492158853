/*
 * Gives form fields a common frame and a shared set of styles for their boxes. FieldFrame decides
 * nothing itself: the field tells it whether it is required and whether it is in error.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FieldMessage } from '@/components/ui/form/FieldMessage';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

type Props = { isRequired?: boolean; hasError?: boolean; children: ReactNode };

/** The required mark beside a field, and the line under one that was left empty. */
export function FieldFrame({ isRequired, hasError, children }: Props) {
  // The mark is hidden from screen readers, so the field inside has to tell its own state.
  return (
    <View style={styles.frame}>
      <View style={styles.row}>
        {isRequired && (
          <Text aria-hidden style={styles.required}>
            *
          </Text>
        )}
        {children}
      </View>
      <FieldMessage text={hasError && t('MVL_campo_requerido')} />
    </View>
  );
}

/**
 * The styles readOnly and wrong replace parts of box, so they must come after it in a style array.
 */
export const fieldStyles = StyleSheet.create({
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 45,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: AppColors.borderInputColor,
  },
  readOnly: { backgroundColor: AppColors.lightGray },
  wrong: { borderColor: AppColors.error },
  text: { flex: 1, fontSize: 16, color: AppColors.formTextColor },
  link: { color: AppColors.link },
  placeholder: { color: AppColors.textSecondary },
});

/**
 * The mark is placed absolutely and takes no width from the field. It starts 12 to the left of the
 * row, within the side padding of 20 that FieldList gives the page.
 */
const styles = StyleSheet.create({
  frame: { marginBottom: 14 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  required: { position: 'absolute', left: -12, top: 12, fontSize: 20, color: AppColors.error },
});
