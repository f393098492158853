import { watchSession } from '@/core/sessionScope';
import { unsentFolder, unsentStore } from '@/core/storage/unsent';
import { getUserFromStore } from '@/core/store/selectors';
import type { Id } from '@/core/utils/sameId';
import { normalizeFileName } from '@/core/utils/TextUtils';
import { uniqueID } from '@/core/utils/uniqueID';
import { files } from '@/platform/files';
import { getFilename } from '../FilesUtils';
import { isPicked, type Shelf, type UnsentFile } from './uploadQueue';

const stored = unsentStore<UnsentFile[]>('files');

/** True for the copy that was made of a file after its upload had failed. */
export const isUnsentCopy = (uri: string) => uri.startsWith(`${unsentFolder()}/`);

/** The picker's files lie in the cache, or may be read only until the process ends. */
const isThere = async ({ source }: UnsentFile) =>
  !isPicked(source) || !!(await files.check(source.uri).catch(() => null));

/** For the files that the person was sending to `place`. */
export function shelfOf(place: Id): Shelf {
  const idPersona = getUserFromStore()?.idPersona ?? 0;
  const sameSession = watchSession();
  return {
    async read() {
      const left = stored.get(idPersona, place) ?? [];
      const found = await Promise.all(left.map(isThere));
      return sameSession() ? left.filter((_, index) => found[index]) : [];
    },
    write(unsent) {
      if (!sameSession()) return;
      if (unsent.length) stored.set(idPersona, place, unsent);
      else stored.remove(idPersona, place);
    },
    async secure(source) {
      if (!isPicked(source) || isUnsentCopy(source.uri)) return source;
      const fileName = getFilename(source);
      const uri = `${unsentFolder()}/${uniqueID()}_${normalizeFileName(fileName)}`;
      return files.copy(source.uri, uri).then(
        () => ({ ...source, fileName, uri }),
        () => source,
      );
    },
    drop(source) {
      if (sameSession() && isPicked(source) && isUnsentCopy(source.uri)) void files.delete(source.uri).catch(() => {});
    },
  };
}
