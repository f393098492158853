import type { PersonRecord } from '@/core/records';
import type { FilesSource } from '@/features/activities/useFilesActivities';
import type { ChatRecord } from '@/features/chats/records';
import type { FileRecord, FolderRecord } from '@/features/files/records';
import type { GroupRecord, NetRecord } from '@/features/nets/records';
import type { FilesTo } from './actions';

type InExplorer = { hideButtonGoToRoot?: boolean };

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    carouselFiles: FilesSource & { initialIndexFile?: number };
    editFilename: { file: FileRecord };
    /** The files of all messages come without a `filesToUser`. */
    files: InExplorer & { filesTo: FilesTo; chat?: ChatRecord; filesToUser?: PersonRecord };
    groups: InExplorer & { net: NetRecord; goBackIcon?: boolean };
    /** `heapRoute` leads from the group's top level down to the folder on show. */
    folders: InExplorer & { net: NetRecord; group: GroupRecord; heapRoute?: readonly FolderRecord[] };
    collabora: { urlCollabora?: string };
  }
}
