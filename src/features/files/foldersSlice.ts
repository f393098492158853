import { defineSlice } from '@/core/store/defineSlice';
import type { FolderRecord } from './records';

export interface FoldersState {
  /** The folders directly inside a group or a folder, by `foldersKey`. */
  folders: Record<string, FolderRecord[]>;
}

const initial: FoldersState = { folders: {} };

export const foldersSlice = defineSlice(initial, 'FOLDERS_RESET', {
  FOLDERS_GET_SUCCESS: ({ folders }, level: { key: string; folders: FolderRecord[] }) => ({
    folders: { ...folders, [level.key]: level.folders },
  }),
});
