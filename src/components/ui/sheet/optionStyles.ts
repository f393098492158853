/*
 * Styles a row of options; its height is the ROW_HEIGHT that optionList also adds up, so padding
 * or text must not stretch it.
 */
import { StyleSheet } from 'react-native';
import { AppColors, AppFonts } from '@/components/ui/theme';
import { ROW_HEIGHT } from './optionList';

export const optionStyles = StyleSheet.create({
  row: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: 20,
    borderBottomWidth: 2,
    borderBottomColor: AppColors.gray,
  },
  label: { ...AppFonts.base, flex: 1, marginLeft: 15, fontSize: 15, lineHeight: 19, color: AppColors.textPrimary },
});
