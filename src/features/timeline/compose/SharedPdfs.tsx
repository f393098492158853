/*
 * Handles the PDFs made from a form that go along with a publication: placePdfs gives them a
 * folder before they are sent, and SharedPdfs lists them with a button to open each.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { chooseFolder } from '@/features/files/attach/FolderSelector';
import { downloadAndOpen } from '@/features/files/download/downloadAndOpen';
import { canCreateFolder } from '@/features/files/FilesUtils';
import type { UploadedFileRecord } from '@/features/files/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import { t } from '@/i18n';

/**
 * Whether new folders may be made while choosing depends on the group.
 */
export const chooseFolderIn = ({ idRed }: NetRecord, group: GroupRecord, textInfo?: string) =>
  chooseFolder({ idRed, idGrupo: group.idGrupo, canCreateFolders: canCreateFolder(group), textInfo });

/** The PDFs with their folder where the group wants one; nothing when the person chooses none. */
export async function placePdfs(pdfs: UploadedFileRecord[], net: NetRecord, group: GroupRecord) {
  // Where no folder is required, the same array comes back and nobody is asked.
  if (!group.carpetaObligatoria) return pdfs;
  const folder = await chooseFolderIn(
    net,
    group,
    t('MSG_debe_seleccionar_una_carpeta_donde_se_almacenara_el_pdf_del_formulario'),
  );
  // Without a folder the falsy value itself is returned, so callers must check for it before using
  // the list. Otherwise each PDF is copied with the one folder, and the records passed in stay
  // unchanged.
  return folder && pdfs.map((pdf) => ({ ...pdf, folder }));
}

/** The PDFs of a form that will go with the publication. */
export function SharedPdfs({ pdfs }: { pdfs: UploadedFileRecord[] }) {
  // One busy state for the whole list: while one PDF is being opened, the buttons of all rows show
  // as busy.
  const { busy, whileBusy } = useSubmit();
  return (
    <View style={styles.block}>
      <Text style={styles.label}>{t('MSG_compartir_pdf')}</Text>
      {pdfs.map(({ serverFileName, originalFileName: displayName = serverFileName, urlFileTMP = '' }) => (
        <View key={serverFileName} style={styles.row}>
          <Text numberOfLines={1} style={styles.name}>
            {displayName}
          </Text>
          <Button
            type="clear"
            title={t('MSG_abrir')}
            busy={busy}
            onPress={() => whileBusy(() => downloadAndOpen({ url: urlFileTMP, fileName: serverFileName, displayName }))}
          />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { paddingLeft: 16, paddingTop: 12 },
  label: { fontSize: 15, color: AppColors.labelFormColor },
  row: { flexDirection: 'row', alignItems: 'center' },
  name: { flex: 1, fontSize: 15, color: AppColors.formTextColor },
});
