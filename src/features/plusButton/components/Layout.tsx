/*
 * Lays out a screen's children and puts the plus button after them, so that it draws over them;
 * props that the layout doesn't read itself go on to the button.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { PlusButtonProps } from '../choosePlusButton';
import { CustomActionButton } from './CustomActionButton';

interface Props extends PlusButtonProps {
  children: ReactNode;
  /**
   * Shown by default; a read-only user gets no button whatever this says.
   */
  canSeePlusButton?: boolean;
  isOnlyReadUser?: boolean;
  backgroundColor?: string;
}

/** A screen with the plus button over it. */
export function Layout({
  children,
  canSeePlusButton = true,
  isOnlyReadUser = false,
  backgroundColor = AppColors.background,
  ...plusButton
}: Props) {
  return (
    <View style={[AppStyles.container, { backgroundColor }]}>
      {children}
      {canSeePlusButton && !isOnlyReadUser && <CustomActionButton {...plusButton} />}
    </View>
  );
}
