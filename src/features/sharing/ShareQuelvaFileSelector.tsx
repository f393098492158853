/*
 * Asks where a stored file should go, showing a preview of it meanwhile, and then opens the chosen
 * place with the file as a parameter. Pictures and other files differ just in the title and the
 * preview.
 */
import { StyleSheet, Text, View } from 'react-native';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { AppColors } from '@/components/ui/theme';
import { FileIconList } from '@/features/files/components/FileIconList';
import { extensionesImagenes, extensionOf, getURLFile } from '@/features/files/FilesUtils';
import type { FileRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { chooseShareTarget, openShareTarget } from './ShareSheet';

/** Lets the person send a stored file to another place of the app, which then has the server copy it. */
export async function shareStoredFile(file: FileRecord) {
  // Decided by the extension, and used for both the word in the title and the kind of preview.
  const isPicture = extensionesImagenes.includes(extensionOf(file));
  // The promise settles once the choice is over; without a target nothing is opened.
  const target = await chooseShareTarget({
    title: `${t('MSG_compartir')} ${t(isPicture ? 'MSG_imagen' : 'MSG_archivo').toLowerCase()}`,
    preview: isPicture ? (
      <ImageQuelva
        aria-hidden
        source={{ uri: getURLFile({ file, preview: true }) }}
        resizeMode="cover"
        style={styles.picture}
      />
    ) : (
      <View style={styles.file}>
        <FileIconList file={file} iconSize={24} containerStyle={styles.icon} />
        <Text numberOfLines={2} style={styles.name}>
          {file.nombre}
        </Text>
      </View>
    ),
  });
  // The preview asks getURLFile for the preview address, whereas the target receives the one made
  // without that option. The record is copied, so the caller's file does not gain the extra field.
  if (target) openShareTarget(target, { shareQuelvaFile: { ...file, fileUrlSever: getURLFile({ file }) } });
}

const styles = StyleSheet.create({
  picture: { alignSelf: 'center', width: '85%', maxWidth: 500, height: 150, marginBottom: 8, borderRadius: 10 },
  file: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginBottom: 8,
    padding: 10,
    borderRadius: 10,
    backgroundColor: '#bcddf0',
  },
  icon: { width: 40, height: 30, alignItems: 'center', justifyContent: 'center' },
  name: { flex: 1, fontSize: 15, color: AppColors.textPrimary },
});
