import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';

export interface FormsState {
  currentFormData: unknown;
  updatedComponentsTable: Record<string, unknown> | null;
  copyValuesIdActividadFormulario: Id | null;
  error: string | null;
  updatedFiles: unknown[] | null;
}

const initial: FormsState = {
  currentFormData: null,
  updatedComponentsTable: null,
  copyValuesIdActividadFormulario: null,
  error: null,
  updatedFiles: null,
};

export const formsSlice = defineSlice(initial, 'FORMS_RESET', {});
