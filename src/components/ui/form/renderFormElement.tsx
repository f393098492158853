/*
 * Turns a plain description of a form row into the component that draws it, chosen by its type. On
 * the way the name becomes the key and the id, the action becomes the handler for a change or a
 * press, and canEdit becomes editable or disabled. For inputs, selects and switches, what is left
 * of the description is spread onto the component.
 */
import type { ReactNode } from 'react';
import { requiredLabel } from './FormLabel';
import { InputForm, type InputFormProps } from './InputForm';
import { type FrameProps, ItemForm } from './ItemForm';
import { SelectForm } from './SelectForm';
import type { SelectFormProps } from './SelectFrame';
import { SwitchForm } from './SwitchForm';

type Common<Name> = Pick<FrameProps, 'label' | 'icon'> & { name: Name; required?: boolean; hidden?: boolean };
/**
 * Inputs do without these two, because InputForm does not accept them.
 */
type Placement = Pick<FrameProps, 'horizontal' | 'reserveIconSize'>;

type InputElement<Name> = Pick<
  InputFormProps,
  | 'value'
  | 'placeholder'
  | 'errorMessage'
  | 'multiline'
  | 'autoGrow'
  | 'inputStyle'
  | 'canShowPassword'
  | 'autoCapitalize'
  | 'autoCorrect'
  | 'keyboardType'
  | 'secureTextEntry'
  | 'maxLength'
  | 'textContentType'
> & {
  type: 'input';
  /** An input can be edited unless this is false. */
  canEdit?: boolean;
  action?: (name: Name, text: string) => void;
};

type SelectElement<Name> = Placement &
  Pick<SelectFormProps, 'placeholder' | 'iconValue' | 'isColorSelector'> & {
    type: 'select';
    value?: SelectFormProps['selectedItemValue'];
    /** Selects and switches are disabled unless this is true. */
    canEdit?: boolean;
    action?: (name: Name) => void;
  };

type SwitchElement<Name> = Placement & {
  type: 'switch';
  value?: boolean;
  canEdit?: boolean;
  action?: (name: Name, value: boolean) => void;
};

/** The plain description of a form row. */
export type FormElement<Name extends string = string> = Common<Name> &
  (InputElement<Name> | SelectElement<Name> | SwitchElement<Name> | { type?: 'default'; children?: ReactNode });

export function renderFormElement<Name extends string>({
  name,
  label,
  required,
  hidden,
  ...element
}: FormElement<Name>) {
  // A hidden row leaves the tree, so state inside its component starts afresh when it is shown
  // again.
  if (hidden) return null;
  const row = { id: name, label: required ? requiredLabel(label) : label };
  switch (element.type) {
    case 'input': {
      // InputForm forwards the props it does not name, so type is taken out here to keep it from
      // reaching BareInput. A maxLength of 0 becomes undefined and so means no limit. An undefined
      // canEdit leaves InputForm's own default in force, which is editable because reading is not
      // passed.
      const { type: _, action, canEdit, maxLength, ...rest } = element;
      return (
        <InputForm
          key={name}
          {...rest}
          {...row}
          maxLength={maxLength || undefined}
          editable={canEdit}
          onChangeText={action}
        />
      );
    }
    case 'select': {
      const { type: _, action, canEdit, value, ...rest } = element;
      return (
        <SelectForm
          key={name}
          {...rest}
          {...row}
          selectedItemValue={value}
          disabled={!canEdit}
          handleOpenSelect={action}
        />
      );
    }
    case 'switch': {
      // Here value stays in the rest, as SwitchForm takes it under the same name.
      const { type: _, action, canEdit, ...rest } = element;
      return <SwitchForm key={name} {...rest} {...row} disabled={!canEdit} onValueChange={action} />;
    }
    // Catches a missing type as well as the default one, and draws the children in the frame as
    // they are.
    default:
      return (
        <ItemForm key={name} label={row.label} icon={element.icon}>
          {element.children}
        </ItemForm>
      );
  }
}
