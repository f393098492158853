import { useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { ActivityRecord, CommentRecord } from './records';

/** With an activity, its files or those of its comment as the store has them; else the given ones. */
export type FilesSource = { files?: readonly FileRecord[]; activity?: ActivityRecord; comment?: CommentRecord };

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
