/*
 * Places a Switch in the frame of a form row and reports a change together with the row's id.
 */
import { Switch } from '@/components/ui/controls/Switch';
import { spokenLabel } from './FormLabel';
import { type FrameProps, ItemForm } from './ItemForm';

/**
 * The type leaves out the error message, so a switch row has no way to ask for the error line.
 */
type Props<Id> = Omit<FrameProps, 'errorMessage'> & {
  id: Id;
  onValueChange?: (id: Id, value: boolean) => void;
  value?: boolean;
  disabled?: boolean;
};

export function SwitchForm<Id extends string>({ id, onValueChange, value, disabled, ...frame }: Props<Id>) {
  return (
    <ItemForm {...frame}>
      <Switch
        label={spokenLabel(frame.label)}
        value={value}
        disabled={disabled}
        onValueChange={(next) => onValueChange?.(id, next)}
      />
    </ItemForm>
  );
}
