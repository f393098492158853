/*
 * Draws the floating button that `choosePlusButton` picks from the props, or nothing when it picks
 * none.
 */
import { push } from '@/app/navigation/navigation';
import { choosePlusButton, type PlusButtonProps } from './choosePlusButton';
import { FloatingActionButton } from './FloatingActionButton';

export function CustomActionButton(props: PlusButtonProps) {
  const button = choosePlusButton(props, push);
  return button && <FloatingActionButton {...button} />;
}
