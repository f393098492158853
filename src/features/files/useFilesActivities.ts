import { useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import type { FileRecord } from './records';
import type { FilesSource } from './routes';

const NONE: readonly FileRecord[] = [];

/** The files of an activity or of its comment, which follow the store; without an activity, the given ones. */
export function useFilesActivities({ files, activity, comment }: FilesSource) {
  return useAppSelector(({ activities }) => {
    if (!activity) return files ?? NONE;
    const stored = activities.activities?.[activity.idActividad];
    const post = comment
      ? stored?.comentarios?.find(({ idComentario }) => sameId(idComentario, comment.idComentario))
      : stored;
    return post?.ficheros ?? NONE;
  });
}
