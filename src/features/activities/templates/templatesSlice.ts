/*
 * Defines the store's templates, null at first rather than an empty list.
 */
import { defineSlice } from '@/core/store/defineSlice';

export interface TemplatesState {
  templates: unknown[] | null;
}

const initial: TemplatesState = { templates: null };

export const templatesSlice = defineSlice(initial, 'TEMPLATES_RESET', {});
