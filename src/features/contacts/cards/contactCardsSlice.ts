import type { Flag } from '@/core/records';
import { defineSlice } from '@/core/store/defineSlice';

export interface ContactCardRecord {
  idTarjetaContacto: number;
  nombre?: string;
  /** The one card that everybody in the organisation has as their own. */
  activa?: Flag;
}

export interface ContactCardsState {
  contactCards: ContactCardRecord[];
  activeContactCard: ContactCardRecord | null;
}

const initial: ContactCardsState = { contactCards: [], activeContactCard: null };

export const contactCardsSlice = defineSlice(initial, 'CONTACT_CARDS_RESET', {
  CONTACT_CARDS_GET_ACTIVE: (_, activeContactCard: ContactCardRecord | null) => ({ activeContactCard }),
});
