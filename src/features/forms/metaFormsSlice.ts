/*
 * Holds the metaforms in order of `nombre`, with the catalogue of conditions beside them, null
 * until a load brings it. A load replaces both, while a delete drops one metaform by id.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import type { ConditionCatalogue, MetaformRecord } from './records';

export interface MetaFormsState {
  metaForms: MetaformRecord[];
  filters: ConditionCatalogue | null;
}

const initial: MetaFormsState = { metaForms: [], filters: null };

/**
 * Kept apart from the load so that `METAFORM_CHANGES` names the delete alone.
 */
const metaformChanges = {
  METAFORMS_DELETE_METAFORM: (state, { idMetaformulario }: { idMetaformulario: Id }) => ({
    metaForms: state.metaForms.filter(({ _id }) => !sameId(_id, idMetaformulario)),
  }),
} satisfies Cases<typeof initial>;

export const metaFormsSlice = defineSlice(initial, 'METAFORMS_RESET', {
  ...metaformChanges,
  METAFORMS_GET_METAFORMS: (_, { metaForms, filters }: MetaFormsState) => ({
    metaForms: sortByKeys(metaForms, ({ nombre }) => nombre),
    filters,
  }),
});

export const METAFORM_CHANGES = typesOf(metaformChanges);
