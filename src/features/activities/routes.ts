import type { Id } from '@/core/utils/sameId';
import type { NetRecord } from '@/features/nets/records';
import type { ElementsProps } from './elements/elements';
import type { ActivityRecord, CommentRecord, NoteRecord, PostId } from './records';

type OfPost = { activity: ActivityRecord; comment?: CommentRecord | null };

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a net, the general timeline. */
    timeline: { net?: NetRecord; title?: string; isTimelineNet?: boolean } | undefined;
    /** One activity; or those that a person wrote, is mentioned in, or has taken on ("duty"). */
    activities: { idActivity?: Id; idPerson?: Id; filterType?: 'mentions' | 'duty' | null; numNotifications?: number };
    listElements: ElementsProps;
    listFilesActivity: OfPost;
    activityNote: OfPost & { hasMyNote?: NoteRecord | null };
    activityReadedNotification: PostId;
  }
}
