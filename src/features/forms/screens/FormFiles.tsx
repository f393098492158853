/*
 * Shows the files of one form field and lets the user add or remove them where the field is
 * editable. The field is read from the forms store, so the list follows what the attach and remove
 * actions change there. Uploading is left to the uploader component, which hands each finished
 * upload back to be attached to the field. A cover lies over the screen while a removal or at
 * least one attachment is in progress.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { ListElements } from '@/features/activities/elements/ListElements';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { typeFiles } from '@/features/files/FilesUtils';
import type { UploadedFileRecord } from '@/features/files/records';
import { useNet } from '@/features/nets/hooks';
import { estaRedCifrada } from '@/features/nets/NetUtils';
import { t } from '@/i18n';
import { inTurn } from '@/service/inTurn';
import { addFileToForm, removeFileToForm } from '../actions/rowsAndFiles';
import { filesOf, textProperty } from '../FormsUtils';
import { componentOf } from '../formsSlice';
import type { FormPlace } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** A files field of the form that is open under it. */
    formFiles: { place: FormPlace; idComponent: number };
  }
}

export function FormFiles({ route }: ScreenProps<'formFiles'>) {
  const { place, idComponent } = route.params;
  const dispatch = useAppDispatch();
  // Can be missing from the store. The screen then has no title, an empty list and no means to add
  // or delete.
  const field = useAppSelector(({ forms }) => componentOf(forms, { ...place, idComponent }));
  // The floating button opens the choice of file type through this handle, since the uploader owns
  // that dialog.
  const uploader = useRef<FilesUploaderHandle>(null);
  // Counted, since the next upload may end while the file before it is still being attached.
  const [attaching, setAttaching] = useState(0);
  // This busy state covers removals; attachments have their own count because several can overlap.
  const { busy, submit } = useSubmit();
  const { net } = useNet(place.idRed ? { idRed: place.idRed } : undefined);
  const label = field && textProperty(field, 'TEXTO');

  // The count is changed through updater functions, as overlapping calls would otherwise work from
  // an old value. Two uploads take it to 2, then 1, then 0, and the cover goes at 0. The outcome
  // goes back to the uploader, which made the call.
  async function attach(upload: UploadedFileRecord) {
    setAttaching((count) => count + 1);
    const outcome = await dispatch(inTurn('formFiles', addFileToForm(place, idComponent, upload)));
    setAttaching((count) => count - 1);
    return outcome;
  }

  // Without the user's agreement nothing is sent. Going through submit instead of a bare dispatch
  // is what raises the cover.
  async function remove(idFichero: Id) {
    const agreed = await confirmDeletion(t('MSG_eliminar_archivo'));
    if (agreed) await submit(removeFileToForm(place, idComponent, idFichero));
  }

  // The uploader's place is a text key made of the form instance and the component, such as "form
  // 31 7", and is left undefined when the net is encrypted. The same editable flag governs both
  // the deletion in the list and the button for adding.
  return (
    <>
      {!!label && (
        <Text role="heading" style={styles.title}>
          {label}
        </Text>
      )}
      <FilesUploader
        ref={uploader}
        typeFile={typeFiles.fileForm}
        canCopyQuelvaFiles
        showNumFilesUploaded={false}
        place={estaRedCifrada(net) ? undefined : `form ${place.idActividadFormulario} ${idComponent}`}
        selectedNet={{ idRed: place.idRed, entorno: { idEntorno: place.idEntornoRed } }}
        attach={attach}
      />
      <ListElements
        typeElement="filesForm"
        options={field ? filesOf(field) : []}
        deleteElement={field?.isEditable ? remove : undefined}
      />
      {!!field?.isEditable && (
        <FloatingActionButton
          label={t('MVL_adjuntar_archivos')}
          buttonColor={AppColors.highlight}
          onPress={() => uploader.current?.openSelectTypeFile()}
        />
      )}
      {(busy || attaching > 0) && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  title: { padding: 12, fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: AppColors.secondary },
});
