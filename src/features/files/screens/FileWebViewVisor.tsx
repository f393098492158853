/*
 * Reads a downloaded page or mail from its local path and shows its text, with a loading sign
 * until the reading ends. Each outcome is either a text or a problem to display, and a problem
 * offers the way back.
 */
import { useEffect, useState } from 'react';
import { ForeignPage } from '@/components/editor/webView/WebViewContent';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Loading } from '@/components/ui/Loading';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { existsLocalFile } from '../localFiles';

type Reading = { text: string } | { problem: string };

/**
 * A missing file has its own message. A failed read is turned into an empty text, so it ends in
 * the same message as a file with nothing in it, and the promise gives the screen a result instead
 * of an error.
 */
async function read(path: string): Promise<Reading> {
  if (!(await existsLocalFile(path))) return { problem: t('MVL_fichero_no_existe') };
  const text = await files.read(path).catch(() => '');
  return text ? { text } : { problem: t('MVL_no_se_ha_podido_leer') };
}

/** A downloaded page or mail. Somebody else wrote it, so none of its scripts run. */
export function FileWebViewVisor({ route }: ScreenProps<'fileWebViewVisor'>) {
  const { path, displayName } = route.params;
  const title = `${t('MSG_fichero')}: ${displayName}`;
  useHeader({ title });
  const [reading, setReading] = useState<Reading>();
  useEffect(() => void read(path).then(setReading), [path]);

  if (!reading) return <Loading />;
  if ('text' in reading) return <ForeignPage text={reading.text} title={title} />;
  return <EmptyState icon="file" title={reading.problem} action={{ label: t('MSG_volver'), onPress: goBack }} />;
}
