import { defineSlice } from '@/core/store/defineSlice';

export const notebooksSlice = defineSlice({}, 'NOTEBOOKS_RESET', {});
