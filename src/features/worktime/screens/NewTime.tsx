/*
 * Shows a one-field form that creates a chronometer with a name of the person's own. A successful
 * save goes back and then lets the opener reread its list through `onCreated`.
 */
import { useState } from 'react';
import { InputForm } from '@/components/ui/form/InputForm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { addTime } from '../actions';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** The answer carries only the new id, so the list behind has to read it. */
    newTime: { onCreated?: () => unknown } | undefined;
  }
}

export function NewTime({ navigation, route }: ScreenProps<'newTime'>) {
  const [name, setName] = useState('');
  const { busy, submit } = useSubmit();
  // The button and the request both use the trimmed name, so one made only of spaces counts as
  // empty and cannot be saved.
  const nombre = name.trim();

  async function save() {
    const outcome = await submit(addTime({ nombre, nombreCustom: true }), navigation.goBack);
    // A failed save skips this, and the name stays in the field for another try. Whoever opens the
    // screen without parameters gets no call.
    if (outcome?.ok) route.params?.onCreated?.();
  }

  return (
    <FormPage
      footer={
        <FooterScreen
          confirmBtnText={t('MSG_guardar')}
          confirmBtnAction={save}
          confirmBtnDisabled={!nombre}
          confirmBtnBusy={busy}
        />
      }
    >
      <InputForm
        id="name"
        label={t('MSG_nombre')}
        placeholder={t('MVL_motivo_del_cronometro')}
        value={name}
        onChangeText={(_, text) => setName(text)}
        editable={!busy}
        autoFocus
      />
    </FormPage>
  );
}
