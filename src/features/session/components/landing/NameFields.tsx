/*
 * Shows the email, which cannot be edited here, above the inputs for the three personal names. The
 * values belong to the caller, which receives each change with the name of its field.
 */
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { InputForm } from '@/components/ui/form/InputForm';
import { t } from '@/i18n';
import type { PersonalNames } from '../../actions/profile';

type Props = {
  email: string;
  values: PersonalNames;
  editable?: boolean;
  onChange: (name: keyof PersonalNames, text: string) => void;
};

export function NameFields({ email, values, editable, onChange }: Props) {
  // The id doubles as the key into `values` and as the name handed to `onChange`, so the two
  // cannot drift apart. `as const` keeps 'words' a literal type instead of widening it to string.
  const field = (id: keyof PersonalNames) =>
    ({ id, value: values[id], editable, onChangeText: onChange, autoCapitalize: 'words' }) as const;
  return (
    <>
      <InputForm id="email" label={t('MSG_email')} value={email} editable={false} autoComplete="username" />
      <InputForm
        {...field('nombre')}
        label={requiredLabel(t('MSG_nombre'))}
        placeholder={t('MSG_nombre')}
        autoComplete="given-name"
      />
      <InputForm
        {...field('apellido1')}
        label={requiredLabel(t('MSG_primer_apellido'))}
        placeholder={t('MSG_introduzca_su_primer_apellido')}
        autoComplete="family-name"
      />
      <InputForm
        {...field('apellido2')}
        label={t('MSG_segundo_apellido')}
        placeholder={t('MSG_introduzca_su_segundo_apellido')}
      />
    </>
  );
}
