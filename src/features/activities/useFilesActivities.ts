import type { FileRecord } from '@/features/files/records';
import type { ActivityRecord, CommentRecord } from './records';
import { useOpenPost } from './useOpenPost';

/** With an activity, its files or those of its comment as the store has them; else the given ones. */
export type FilesSource = { files?: readonly FileRecord[]; activity?: ActivityRecord; comment?: CommentRecord };

const NONE: readonly FileRecord[] = [];

/** The files of an activity or of its comment, which follow the store; without an activity, the given ones. */
export function useFilesActivities({ files, ...source }: FilesSource) {
  const post = useOpenPost(source);
  return (source.activity ? post?.ficheros : files) ?? NONE;
}
