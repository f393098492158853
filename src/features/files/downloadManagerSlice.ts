import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';

export interface DownloadManagerState {
  downloadFiles: Record<string, unknown>;
  downloadingFiles: Id[];
  updatedDownloadingAt: number | null;
  updatedProgressAt: number | null;
  showIcon: boolean;
}

const initial: DownloadManagerState = {
  downloadFiles: {},
  downloadingFiles: [],
  updatedDownloadingAt: null,
  updatedProgressAt: null,
  showIcon: false,
};

export const downloadManagerSlice = defineSlice(initial, 'DOWNLOAD_MANAGER_RESET', {});
