/*
 * Joins the choice to the app's real navigation; a null choice is returned as it is and renders
 * nothing.
 */
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { push } from '@/core/navigation/navigation';
import { choosePlusButton, type PlusButtonProps } from '../choosePlusButton';

export function CustomActionButton(props: PlusButtonProps) {
  const button = choosePlusButton(props, push);
  return button && <FloatingActionButton {...button} />;
}
