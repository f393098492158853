import { defineSlice } from '@/core/store/defineSlice';

export interface FoldersState {
  folders: Record<string, unknown> | null;
  error: string | null;
}

const initial: FoldersState = { folders: null, error: null };

export const foldersSlice = defineSlice(initial, 'FOLDERS_RESET', {});
