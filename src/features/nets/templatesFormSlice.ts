/*
 * Holds the user's form templates, with null until a list is stored, so an empty list can be told
 * from one not loaded.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { FormTemplateRecord } from './records';

export interface TemplatesFormState {
  formTemplatesByUser: FormTemplateRecord[] | null;
}

const initial: TemplatesFormState = { formTemplatesByUser: null };

export const templatesFormSlice = defineSlice(initial, 'TEMPLATES_FORM_RESET', {
  TEMPLATES_FORM_GET_TEMPLATES_BY_USER: (_, formTemplatesByUser: FormTemplateRecord[]) => ({ formTemplatesByUser }),
});
