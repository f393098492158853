/*
 * Offers one action, deleting the app's own files from the device. freeSpace asks first, looks for
 * the files, asks again with their number, and then deletes them; refusing either question ends it
 * with nothing deleted.
 */
import { picturePath } from '@/components/ui/background/dailyPicture';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { GroupedPage, RowGroup } from '@/components/ui/screen/RowGroup';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { deleteFiles, findOwnFiles } from '@/core/storage/ownFiles';
import { t } from '@/i18n';
import { Option } from '../components/Option';

export function AdvanceConfiguration() {
  const { busy, whileBusy } = useSubmit();
  const name = t('MSG_eliminar_archivos_de_quelva_del_dispositivo');

  async function freeSpace() {
    const deletion = { acceptText: t('MSG_eliminar'), destructive: true };
    if (!(await confirm('', name, deletion))) return;
    // The picture at picturePath is left out before counting: if five files are found and it is
    // among them, the warning says four. The result is undefined when whileBusy returns nothing,
    // and the action then ends without a message.
    const paths = (await whileBusy(findOwnFiles))?.filter((path) => path !== picturePath());
    if (!paths) return;
    if (paths.length === 0) return void showAlert(t('MSG_no_se_han_encontrado_archivos_para_eliminar'));
    const warning = t('TEMPLATE_se_van_a_eliminar_NUM_archivos', { num: paths.length });
    if (!(await confirm(t('MSG_atencion'), warning, deletion))) return;
    // A falsy result adds the notice that some files could not be deleted.
    const all = await whileBusy(() => deleteFiles(paths));
    void showAlert(t('MSG_archivos_eliminados'), all ? undefined : t('MVL_algunos_archivos_no_se_han_podido_eliminar'));
  }

  return (
    <GroupedPage>
      <RowGroup>
        <Option name={name} icon="trash-alt" color={AppColors.error} chevron={false} busy={busy} action={freeSpace} />
      </RowGroup>
    </GroupedPage>
  );
}
