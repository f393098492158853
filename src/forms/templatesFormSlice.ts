/*
 * Defines a store slice whose one field starts as null, with no cases of its own.
 */
import { defineSlice } from '@/app/store/defineSlice';

export interface TemplatesFormState {
  formTemplatesByUser: unknown[] | null;
}

const initial: TemplatesFormState = { formTemplatesByUser: null };

export const templatesFormSlice = defineSlice(initial, 'TEMPLATES_FORM_RESET', {});
