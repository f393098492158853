/*
 * Draws one file of a list as a row and opens it, alone, in the carousel on a press. The row gets
 * only an id and reads the record from the store, so a new name shows without the list passing it
 * on.
 */
import { FileExplorerRootIcon } from '@/components/ui/headers/FileExplorerRootIcon';
import { navigatePopTo, push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { ExplorerRow } from '@/features/files/components/explorerRows';
import { FileIconList } from '@/features/files/components/FileIconList';

export function FileRow({ id }: { id: Id }) {
  const file = useAppSelector(({ files }) => files.byId[id]);
  // A list may still hold the id of a file that has left the store; its row is then empty.
  if (!file) return null;
  return (
    <ExplorerRow
      picture={<FileIconList file={file} />}
      name={file.nombre}
      ellipsizeMode="middle"
      subtitle={file.fecha_str}
      onPress={() => push('carouselFiles', { files: [file] })}
    />
  );
}

/** The header's left button, deep inside the explorer. */
export const toExplorerRoot = <FileExplorerRootIcon onPress={() => navigatePopTo('fileExplorer')} />;
