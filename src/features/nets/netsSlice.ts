import { defineSlice } from '@/core/store/defineSlice';

export interface NetsState {
  nets: unknown[] | null;
  netsToCalendar: unknown[] | null;
  resourceNetsToCalendar: unknown[] | null;
  netsByType: Record<string, unknown[]> | null;
  error: string | null;
  genericImages: string[] | null;
  providers: unknown[] | null;
  suggesMembers: Record<string, unknown> | null;
  members: Record<string, unknown> | null;
  netsCollections: unknown[];
  updatedNets: number | null;
  netsEncryptPassword: Record<string, string>;
}

const initial: NetsState = {
  nets: null,
  netsToCalendar: null,
  resourceNetsToCalendar: null,
  netsByType: null,
  error: null,
  genericImages: null,
  providers: null,
  suggesMembers: null,
  members: null,
  netsCollections: [],
  updatedNets: null,
  netsEncryptPassword: {},
};

export const netsSlice = defineSlice(initial, 'NETS_RESET', {});
