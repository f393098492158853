import type { PersonRecord } from '@/core/records';
import type { ActivityRecord, CommentRecord } from '@/features/activities/records';
import type { ChatRecord } from '@/features/chats/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import type { FilesTo } from './actions/files';
import type { FolderLevel } from './actions/folders';
import type { ViewedFile } from './download/handleFileViewer';
import type { FileRecord, FolderRecord } from './records';

/** With an activity, its files or those of its comment as the store has them; else the given ones. */
export type FilesSource = { files?: readonly FileRecord[]; activity?: ActivityRecord; comment?: CommentRecord };

type InExplorer = { hideButtonGoToRoot?: boolean };

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    carouselFiles: FilesSource & { initialIndexFile?: number };
    fileWebViewVisor: ViewedFile;
    editFilename: { file: FileRecord };
    /** The files of all messages come without a `filesToUser`. */
    files: InExplorer & { filesTo: FilesTo; chat?: ChatRecord; filesToUser?: PersonRecord };
    groups: InExplorer & { net: NetRecord; goBackIcon?: boolean };
    /** `heapRoute` leads from the group's top level down to the folder on show. */
    folders: InExplorer & { net: NetRecord; group: GroupRecord; heapRoute?: readonly FolderRecord[] };
    newFolder: FolderLevel & {
      /** The one to edit. */
      folder?: FolderRecord;
      breadcrumbRoutes?: readonly string[];
      /** Called when the screen is left, with or without a change. */
      handleShowFolderSelector?: () => void;
    };
    collabora: { urlCollabora?: string };
  }
}
