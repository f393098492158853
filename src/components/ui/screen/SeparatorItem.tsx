/*
 * A full-width gray line, `size` high; 0, the default, gives 1.
 */
import { View } from 'react-native';
import { AppColors } from '../theme';

export function SeparatorItem({ size = 0 }: { size?: number }) {
  return <View style={{ width: '100%', height: size || 1, backgroundColor: AppColors.gray }} />;
}
