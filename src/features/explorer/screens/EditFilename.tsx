/*
 * Lets the person rename a file. `useFileNameField` provides the input and the `confirm` behind
 * the button: an unchanged name just goes back, and a new one is sent to the server. The button is
 * disabled while the name is empty.
 */
import { View } from 'react-native';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppStyles } from '@/components/ui/theme';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useFileNameField } from '@/features/files/attach/FileEditName';
import { extensionOf } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { updateFileName } from '../actions';

export function EditFilename({ route }: ScreenProps<'editFilename'>) {
  const { file } = route.params;
  const { busy, submit } = useSubmit();
  const { name, field, confirm } = useFileNameField({
    current: file.nombre ?? '',
    extension: extensionOf(file),
    onSame: goBack,
    // `goBack` is handed to `submit` as its follow-up and not called here, so leaving is left to
    // the outcome of the rename.
    onNew: (nombre) => submit(updateFileName(file, nombre), goBack),
  });
  return (
    <View style={AppStyles.container}>
      {field}
      <FooterScreen
        confirmBtnText={t('MSG_actualizar')}
        confirmBtnDisabled={!name}
        confirmBtnBusy={busy}
        confirmBtnAction={confirm}
      />
    </View>
  );
}
