/*
 * Lists a ticket's files and opens the pressed one in the file carousel.
 */
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { push } from '@/core/navigation/navigation';
import { ExplorerRow } from '@/features/files/components/explorerRows';
import { FileIconList } from '@/features/files/components/FileIconList';
import type { FileRecord } from '@/features/files/records';
import { useShownFiles } from '@/features/files/useShownFiles';
import { t } from '@/i18n';

/**
 * Passes a list of one, so the carousel holds only the pressed file and not its neighbours. The
 * comments open their attachments through it too.
 */
export const openFile = (file: FileRecord) => push('carouselFiles', { files: [file] });

export function IncidenceFiles({ files: held }: { files: FileRecord[] }) {
  // Everything below uses the hook's list, not the one passed in, so the empty state also appears
  // when files are held but none is shown.
  const { files } = useShownFiles(held);
  if (files.length === 0) return <EmptyState icon="file" title={t('MSG_no_hay_elementos')} />;
  return (
    <List
      data={files}
      keyExtractor={({ idFichero }) => String(idFichero)}
      renderItem={({ item }) => (
        <ExplorerRow name={item.nombre} picture={<FileIconList file={item} />} onPress={() => openFile(item)} />
      )}
      ListFooterComponent={<ListFinalMark />}
    />
  );
}
