import { useEffect, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { downloadTo } from '@/features/files/download/downloads';
import { getURLFile } from '@/features/files/FilesUtils';
import { existsLocalFile, getFileLocalPath } from '@/features/files/localFiles';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import type { ChatFile } from '../records';

/** `uri` is there when the copy is. `share` is how much of a download has come. */
type Copy = { path?: string; uri?: string; failed?: boolean; share?: number };

/** The device's copy of a voice or video note, which is downloaded when the person asks. */
export function useLocalFile(file: ChatFile) {
  const path = getFileLocalPath({ file });
  const [copy, setCopy] = useState<Copy>({});
  const { busy, whileBusy } = useSubmit();

  useEffect(() => {
    let current = true;
    void existsLocalFile(path)
      .then((exists) => (exists ? files.showableUri(path) : undefined))
      .then((uri) => current && setCopy({ path, uri }));
    return () => {
      current = false;
    };
  }, [path]);

  async function fetchCopy() {
    setCopy({ path });
    const { ok } = await downloadTo({
      url: getURLFile({ file, download: true }),
      to: path,
      onProgress(received, total) {
        const size = total > 0 ? total : file.size;
        setCopy({ path, share: size ? Math.min(1, received / size) : 0 });
      },
    });
    setCopy(ok ? { path, uri: await files.showableUri(path) } : { path, failed: true });
    return ok;
  }

  /** Also replaces a copy that cannot be played. True when the file has come. */
  const download = async () => !!(await whileBusy(fetchCopy));

  return { ...copy, path, busy: busy || !copy.path, download };
}

export function FileFailure({ retry }: { retry: () => void }) {
  return (
    <Touchable label={t('MVL_error_al_cargar_el_fichero')} onPress={retry} style={styles.failure}>
      <Icon name="sync-alt" size={18} color={AppColors.error} />
      <Text style={styles.text}>{t('MVL_error_al_cargar_el_fichero')}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  failure: { flexDirection: 'row', flexShrink: 1, gap: 8 },
  text: { flexShrink: 1, color: AppColors.error },
});
