import type { Id } from '@/core/utils/sameId';
import type { ElementsProps } from '@/features/activities/elements/elements';
import type { ActivityRecord, CommentRecord, NoteRecord, PostId } from '@/features/activities/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import type { ComposerParams, Start } from './compose/choices';
import type { TemplatesRequest } from './templates/actions';
import type { ReadyTemplate, TemplateRecord } from './templates/records';

type OfPost = { activity: ActivityRecord; comment?: CommentRecord };

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without a net, the general timeline. */
    timeline: { net?: NetRecord; title?: string; isTimelineNet?: boolean } | undefined;
    /** One activity; or those that a person wrote, is mentioned in, or has taken on ("duty"). */
    activities: { idActivity?: Id; idPerson?: Id; filterType?: 'mentions' | 'duty' };
    listElements: ElementsProps;
    listFilesActivity: OfPost;
    activityNote: OfPost & { hasMyNote?: NoteRecord };
    activityReadedNotification: PostId;
    /** A `net` or `group` that is given can't be changed. `sharePdfForm` attaches the PDFs in the forms slice. */
    newActivityConfiguration: (Start & { net?: NetRecord; group?: GroupRecord; sharePdfForm?: boolean }) | undefined;
    newActivity: ComposerParams;
    templates: {
      requestParams: TemplatesRequest;
      isComment?: boolean;
      /** The earlier choice. */
      idPlantilla?: number;
      handleSelectedTemplate: (choice: { template: TemplateRecord | undefined }) => void;
    };
    newActivityTemplateVariables: {
      template: ReadyTemplate;
      activity?: ActivityRecord;
      continueToNewActivity: (html: string) => void;
    };
    templatePreview: { title?: string; html: string };
  }
}
