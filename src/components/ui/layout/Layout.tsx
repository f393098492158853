import type { ReactNode } from 'react';
import { View } from 'react-native';
import { onFirstUse } from '@/app/utils/onFirstUse';
import { AppColors, AppStyles } from '../theme';
import type { PlusButtonProps } from './choosePlusButton';

interface Props extends PlusButtonProps {
  children: ReactNode;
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
      {canSeePlusButton && !isOnlyReadUser && <PlusButton {...plusButton} />}
    </View>
  );
}

const usePlusButton = onFirstUse(() => import('./CustomActionButton'));

/** When its code cannot be fetched the screen goes on without it, until it is opened again. */
function PlusButton(props: PlusButtonProps) {
  const { loaded } = usePlusButton();
  return loaded && <loaded.CustomActionButton {...props} />;
}
