/*
 * Draws an icon button in the primary colour; the label, disabled state and press handler go
 * straight to `Touchable`, and only the icon is handled here.
 */
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable, type TouchableProps } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';

type Props = Pick<TouchableProps, 'label' | 'disabled' | 'onPress'> & {
  icon: 'chevron-left' | 'chevron-right' | 'minus' | 'plus';
};

export function StepButton({ icon, ...button }: Props) {
  return (
    <Touchable {...button} style={{ alignItems: 'center' }}>
      <Icon name={icon} size={18} color={AppColors.primary} />
    </Touchable>
  );
}
