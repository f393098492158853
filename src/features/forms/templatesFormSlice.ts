/*
 * Defines a store slice whose templates start as null, with no reducers passed beyond the reset
 * name.
 */
import { defineSlice } from '@/core/store/defineSlice';

export interface TemplatesFormState {
  formTemplatesByUser: unknown[] | null;
}

const initial: TemplatesFormState = { formTemplatesByUser: null };

export const templatesFormSlice = defineSlice(initial, 'TEMPLATES_FORM_RESET', {});
