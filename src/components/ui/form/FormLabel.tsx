import { Children, isValidElement, type ReactNode } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';
import { AppColors, AppStyles } from '@/components/ui/theme';

/** A text is drawn in the style of form labels, an element as it is. */
export function FormLabel({ label, style }: { label?: ReactNode; style?: StyleProp<TextStyle> }) {
  if (typeof label !== 'string') return label;
  return label ? <Text style={[AppStyles.formLabel, style]}>{label}</Text> : null;
}

export const requiredLabel = (label: ReactNode) => (
  <Text style={AppStyles.formLabel}>
    <Text style={{ color: AppColors.highlight }}>* </Text>
    {label}
  </Text>
);

/** For an input whose label lies inside it while it is empty, and above it once it has a value. */
export const floatingLabel = (label: string, value: string, required?: boolean) => ({
  'aria-label': label,
  label: value && (required ? requiredLabel(label) : label),
  placeholder: required ? `* ${label}` : label,
});

/** The words of a label, for the control that a screen reader names by it. */
export function spokenLabel(label: ReactNode): string {
  return Children.toArray(label)
    .map((part) => (isValidElement<{ children?: ReactNode }>(part) ? spokenLabel(part.props.children) : String(part)))
    .join('');
}
