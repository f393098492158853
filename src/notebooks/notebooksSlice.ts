/*
 * Defines an empty store slice with no cases of its own.
 */
import { defineSlice } from '@/app/store/defineSlice';

export const notebooksSlice = defineSlice({}, 'NOTEBOOKS_RESET', {});
