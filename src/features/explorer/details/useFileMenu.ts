/*
 * Ties the menu options of a file to what they do. `openMenu` builds the options, waits for a
 * choice and runs the handler of that id; "sign" opens the menu a second time with the ways to
 * sign. Several handlers just lead to another screen, while deleting, pinning, analysing and
 * changing permissions go through one `submit`. Its `busy` is returned, so that the screen can
 * cover itself and hold the menu back meanwhile.
 */
import { useNavigation } from '@react-navigation/native';
import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { navigate, push, replace } from '@/core/navigation/navigation';
import { useAppDispatch } from '@/core/store/hooks';
import { thenReread } from '@/features/activities/actions/writes';
import type { ActivityRecord } from '@/features/activities/records';
import { deleteFile } from '@/features/files/actions/files';
import { filesSlice } from '@/features/files/filesSlice';
import type { FileRecord } from '@/features/files/records';
import { pinToFastList } from '@/features/recent/actions';
import { shareStoredFile } from '@/features/sharing/ShareQuelvaFileSelector';
import { chooseSignatureNets } from '@/features/signatures/components/request/NetSignatureSelector';
import type { SignatureWay } from '@/features/signatures/records';
import { editObjectTags } from '@/features/tags/selectTags';
import { tagType } from '@/features/tags/TagsUtils';
import { t } from '@/i18n';
import { analyzeWithQuirbo, changeOfficePermissions, showFileTags } from '../actions';
import { type FileOptionId, generateOptionsSelect } from './fileOptions';

/** The options of a file in the carousel, and what each does. */
export function useFileMenu(activity?: ActivityRecord) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { busy, submit } = useSubmit();

  // Takes the way of signing first and gives back a handler, so the three ways share one body. It
  // uses `replace`, not `push`: the signing screen takes the place of the present one.
  const signAs = (type: SignatureWay) => (file: FileRecord) => replace('signFile', { activity, file, type });

  const handlers: Record<FileOptionId, (file: FileRecord) => unknown> = {
    share_file: shareStoredFile,
    copiar_para_quelva(file) {
      // A copy of the record goes to the clipboard in the store, stamped with the time of copying.
      dispatch(filesSlice.actions.FILES_COPY_TO_CLIPBOARD({ ...file, copiedAt: Date.now() }));
      void showAlert(t('MVL_archivo_copiado_en_portapapeles_quelva'), t('MVL_podra_pegar_este_fichero_en_cualquier'));
    },
    editFileName: (file) => push('editFilename', { file }),
    // Asks for the opposite of the present state, which is why the entry has two names.
    editCollaborativeAccess: (file) => submit(changeOfficePermissions(file, !file.puedenEditarTodos)),
    goToActivity: (file) => push('activities', { idActivity: file.idActividad }),
    async delete(file) {
      if (!(await confirmDeletion(t('MSG_eliminar_archivo')))) return;
      // The activity the menu was opened from comes before the one on the file. With either, the
      // deletion is wrapped so that this activity is read again; a file with neither is just
      // deleted.
      const idActividad = activity?.idActividad ?? file.idActividad;
      await submit(idActividad ? thenReread(idActividad, deleteFile(file)) : deleteFile(file));
    },
    firma_con_autofirma: (file) => push('autofirmaSelectImageSignature', { file }),
    link: (file) => push('newLink', { entity: file, idEntity: typeEntities.fichero, idAction: idAccion.abrir }),
    async sendToSign(file) {
      const nets = await chooseSignatureNets();
      // Choosing takes time, and the person may have left meanwhile. Without the check on focus,
      // `replace` could take away a screen that has nothing to do with this file. No nets, or an
      // empty choice, ends it quietly.
      if (nets?.length && navigation.isFocused()) replace('requestSignature', { nets, file });
    },
    // Leads back into `openMenu`, which is hoisted and thus can be named here before its
    // declaration.
    sign: (file) => openMenu(file, true),
    firma_con_certificado: signAs('certificado'),
    firma_grafometrica: signAs('grafometrica'),
    rechazar_firma: signAs('rechazar'),
    async quirbear(file) {
      // A file that has been analysed goes straight to its results and is not sent again.
      if (file.estaQuirbeado) return navigate('quirbo', { ficheroAnalizado: file });
      const outcome = await submit(analyzeWithQuirbo(file));
      // An outcome can be missing, and then nothing is told. A cancelled request is passed over in
      // silence too; other failures get the alert.
      if (outcome?.ok) {
        void showAlert(t('MSG_atencion'), t('MVL_su_fichero_se_esta_analizando'));
      } else if (outcome && outcome.failure.kind !== 'cancelled') {
        void showAlert(t('MSG_error'), t('MVL_el_analisis_de_su_fichero'));
      }
    },
    async etiquetas(file) {
      const tagged = {
        tipo: tagType.files,
        idObjeto: file.idFichero,
        idEntornoObjeto: file.entorno?.idEntorno,
        compartido: false,
      };
      // The inner dispatch is awaited first: what the tag editor answers is what `showFileTags`
      // then puts on the file.
      dispatch(showFileTags(file, await dispatch(editObjectTags({ ...tagged, tags: file.tagsObj }))));
    },
    addFastList: (file) => submit(pinToFastList(file)),
  };

  // The handler is awaited, so the promise ends when the chosen action has. Closing the menu
  // without a choice does nothing.
  async function openMenu(file: FileRecord, signing = false) {
    const chosen = await chooseOption(generateOptionsSelect(file, signing));
    if (chosen) await handlers[chosen.id](file);
  }

  return { busy, openMenu };
}
