/*
 * Layout pieces shared by the net forms: a scrolling page, a bordered section with its title, a
 * heading and a read-only row. They hold no state and only arrange what they are given.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FormScroll } from '@/components/ui/form/FormScroll';
import { InputForm, type InputFormProps } from '@/components/ui/form/InputForm';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { type TextKey, t } from '@/i18n';

/** One page of a net's screens. With the rows' own margin, its content keeps 20 from each side. */
export function ColumnWrapper({ children }: { children: ReactNode }) {
  return (
    <FormScroll showsVerticalScrollIndicator={false} style={AppStyles.container}>
      <View style={styles.column}>{children}</View>
    </FormScroll>
  );
}

/**
 * The title is placed absolutely, 14 above the section's top edge, so it sits across the border.
 * Its white background hides the line behind it, and the section's top padding keeps the first
 * child clear of it.
 */
export function SectionWrapper({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.section}>
      <Text role="heading" style={[AppStyles.formLabel, styles.legend]}>
        {title}
      </Text>
      {children}
    </View>
  );
}

export function FormHeading({ text }: { text?: string }) {
  return (
    <Text role="heading" style={styles.heading}>
      {text}
    </Text>
  );
}

/** A row that can never be changed. */
export function Fact({ label, ...input }: { label: TextKey } & Pick<InputFormProps, 'value'>) {
  // The untranslated key serves as the id, so it stays the same in any language. value comes after
  // the spread so that a missing one becomes an empty text.
  return <InputForm id={label} label={t(label)} reading {...input} value={input.value ?? ''} />;
}

/**
 * pageColumn is spread first, so the two paddings here win over any that it sets.
 */
const styles = StyleSheet.create({
  column: { ...pageColumn, paddingHorizontal: 10, paddingVertical: 20 },
  section: {
    marginTop: 10,
    marginBottom: 24,
    paddingTop: 24,
    borderWidth: 1,
    borderRadius: 5,
    borderColor: AppColors.gray,
  },
  legend: {
    position: 'absolute',
    top: -14,
    left: 6,
    paddingHorizontal: 4,
    fontSize: 18,
    backgroundColor: AppColors.white,
  },
  heading: {
    marginHorizontal: 10,
    marginTop: 6,
    marginBottom: 14,
    fontSize: 17,
    fontWeight: 'bold',
    color: AppColors.primary,
  },
});
