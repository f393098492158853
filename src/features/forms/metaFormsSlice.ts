import { defineSlice } from '@/core/store/defineSlice';
import type { ActionType } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import type { ConditionCatalogue, MetaformRecord } from './records';

export interface MetaFormsState {
  metaForms: MetaformRecord[];
  filters: ConditionCatalogue | null;
}

const initial: MetaFormsState = { metaForms: [], filters: null };

export const metaFormsSlice = defineSlice(initial, 'METAFORMS_RESET', {
  METAFORMS_GET_METAFORMS: (_, { metaForms, filters }: MetaFormsState) => ({
    metaForms: sortByKeys(metaForms, ({ nombre }) => nombre),
    filters,
  }),
  METAFORMS_DELETE_METAFORM: (state, { idMetaformulario }: { idMetaformulario: Id }) => ({
    metaForms: state.metaForms.filter(({ _id }) => !sameId(_id, idMetaformulario)),
  }),
});

export const METAFORM_CHANGES: ActionType[] = ['METAFORMS_DELETE_METAFORM'];
