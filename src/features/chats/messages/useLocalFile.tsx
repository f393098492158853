import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { downloadTo } from '@/features/files/download/downloads';
import { getURLFile } from '@/features/files/FilesUtils';
import { existsLocalFile, getFileLocalPath } from '@/features/files/localFiles';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import type { ChatFile } from '../records';

/** `uri` is there when the copy is. `share` is how much of a download has come. */
type Copy = { path?: string; uri?: string; busy?: boolean; failed?: boolean; share?: number };

/** The device's copy of a voice or video note, which is downloaded when the person asks. */
export function useLocalFile(file: ChatFile) {
  const path = getFileLocalPath({ file });
  const [copy, setCopy] = useState<Copy>({});
  const downloading = useRef(false);

  useEffect(() => {
    let current = true;
    void existsLocalFile(path)
      .then((exists) => (exists ? files.showableUri(path) : undefined))
      .then((uri) => current && setCopy({ path, uri }));
    return () => {
      current = false;
    };
  }, [path]);

  /** Also replaces a copy that cannot be played. True when the file has come. */
  async function download() {
    if (downloading.current) return false;
    downloading.current = true;
    setCopy({ path, busy: true });
    const { ok } = await downloadTo({
      url: getURLFile({ file, download: true }),
      to: path,
      onProgress(received, total) {
        const size = total > 0 ? total : file.size;
        setCopy({ path, busy: true, share: size ? Math.min(1, received / size) : 0 });
      },
    });
    setCopy(ok ? { path, uri: await files.showableUri(path) } : { path, failed: true });
    downloading.current = false;
    return ok;
  }

  return { ...copy, path, busy: copy.busy || !copy.path, download };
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
