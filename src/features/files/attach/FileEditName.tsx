/*
 * Holds the text field for renaming a file together with its check, and a dialog built on both.
 * The hook keeps the typed name and the error, and reports through two callbacks, so what a new or
 * an unchanged name leads to is up to its user. The dialog maps an unchanged name to closing and a
 * new one to the overlay's answer.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { FormScroll } from '@/components/ui/form/FormScroll';
import { InputForm } from '@/components/ui/form/InputForm';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { t } from '@/i18n';
import { whyNotRename } from '../FilesUtils';

type Renaming = { current: string; extension?: string; onSame: () => void; onNew: (name: string) => void };

/** The field in which a file is renamed, and the check that runs when the person confirms. */
export function useFileNameField({ current, extension, onSame, onNew }: Renaming) {
  // Only the first value of current fills the field; a later one does not overwrite what was
  // typed, though confirm compares with the latest.
  const [name, setName] = useState(current);
  const [error, setError] = useState<string>();

  // The unchanged name is tested first, so a file may keep a name that whyNotRename would refuse.
  // Otherwise an objection is shown under the field, and onNew gets the name exactly as typed.
  function confirm() {
    if (name === current) return onSame();
    const objection = whyNotRename(name, extension);
    if (objection) setError(t(objection));
    else onNew(name);
  }

  // An element and not a component: a component defined in here would be a new type on each
  // render, and the input would lose focus at every keystroke.
  const field = (
    <FormScroll contentContainerStyle={styles.form}>
      <InputForm
        id="filename"
        label={t('MSG_nombre_del_fichero')}
        placeholder={t('MSG_nombre_del_fichero')}
        value={name}
        errorMessage={error}
        autoCapitalize="none"
        autoCorrect={false}
        onSubmitEditing={confirm}
        onChangeText={(_, typed) => {
          setName(typed);
          // The error was about the earlier text, so typing clears it; the next check comes with
          // the next confirm.
          setError(undefined);
        }}
      />
    </FormScroll>
  );
  return { name, field, confirm };
}

/** Asks for another name of a file that is not published yet. Gives nothing when it stays as it is. */
export const askFileName = (current: string, extension?: string) =>
  openOverlay<string>((controls) => <FileEditName current={current} extension={extension} {...controls} />);

function FileEditName({
  current,
  extension,
  resolve,
  dismiss,
}: OverlayControls<string> & Pick<Renaming, 'current' | 'extension'>) {
  const { field, confirm } = useFileNameField({ current, extension, onSame: dismiss, onNew: resolve });
  return (
    <AppModal label={t('MSG_cambiar_nombre')} onClose={dismiss}>
      <HeaderModal title={t('MSG_cambiar_nombre')} onCloseModal={dismiss} />
      {field}
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MSG_cerrar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={confirm}
      />
    </AppModal>
  );
}

const styles = StyleSheet.create({ form: { paddingVertical: 16, paddingHorizontal: 6 } });
