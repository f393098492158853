import { defineSlice } from '@/core/store/defineSlice';

export interface MetaFormsState {
  metaForms: unknown[];
  filters: Record<string, unknown> | null;
}

const initial: MetaFormsState = { metaForms: [], filters: null };

export const metaFormsSlice = defineSlice(initial, 'METAFORMS_RESET', {});
