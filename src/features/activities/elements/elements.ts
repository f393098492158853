import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { FileRecord } from '@/features/files/records';
import type { ActivityRecord, CallHistoryRecord, CommentRecord } from '../records';

export type ElementsProps = (
  | { typeElement: 'mentions' | 'likes' | 'members' | 'usersTask'; options?: readonly PersonRecord[] }
  | { typeElement: 'files' | 'filesForm'; options?: readonly FileRecord[] }
  | { typeElement: 'calls'; options?: readonly CallHistoryRecord[] }
) & {
  activity?: ActivityRecord;
  comment?: CommentRecord;
  /** The key of the row that wears the crown. */
  highlightElementId?: string;
  /** Gives each row a delete button. Asking first is up to the caller. */
  deleteElement?: (key: Id) => void;
  addElement?: () => void;
  idPersonaEncargada?: Id;
  /** Inside something that scrolls: all rows are drawn, without an end mark. */
  embedded?: boolean;
};
