/*
 * Keeps the contact cards in the store as one array and answers each action on them with a new
 * array. A fetched card takes the place of the one with the same id, or joins the end when there
 * is none. Changes to single cards are held apart from the loading of the whole list, so that
 * their action types can be exported as a group.
 */
import type { Flag, PersonRecord } from '@/core/records';
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { sameId } from '@/core/utils/sameId';

export interface ContactCardRecord {
  idTarjetaContacto: number;
  nombre?: string;
  /** The one card that everybody in the organisation has as their own. */
  activa?: Flag;
  /** The two halves of its design, as JSON: see `cardDesign.ts`. */
  posicionesElementos?: string;
  configuracionElementos?: string;
  fecha?: string;
  persona?: PersonRecord;
}

export type OfCard = Pick<ContactCardRecord, 'idTarjetaContacto'>;

const initial: { contactCards: ContactCardRecord[] } = { contactCards: [] };

const isSame = (a: OfCard, b: OfCard) => sameId(a.idTarjetaContacto, b.idTarjetaContacto);

/**
 * Activation is exclusive: with cards 1 and 2, activating 2 writes false on 1 and true on 2. An id
 * that matches no card leaves them all inactive.
 */
const activating = (cards: ContactCardRecord[], active: OfCard) =>
  cards.map((card) => ({ ...card, activa: isSame(card, active) }));

const cardChanges = {
  CONTACT_CARDS_GET_CONTACT_CARD: ({ contactCards }, fetched: ContactCardRecord) => {
    const merged = contactCards.some((card) => isSame(card, fetched))
      ? contactCards.map((card) => (isSame(card, fetched) ? fetched : card))
      : [...contactCards, fetched];
    // Only one card was fetched, so the others still carry their old flag and must be switched off
    // here.
    return { contactCards: fetched.activa ? activating(merged, fetched) : merged };
  },
  CONTACT_CARDS_DELETE_CONTACT_CARD: ({ contactCards }, deleted: OfCard) => ({
    contactCards: contactCards.filter((card) => !isSame(card, deleted)),
  }),
  CONTACT_CARDS_ACTIVE_CONTACT_CARD: ({ contactCards }, active: OfCard) => ({
    contactCards: activating(contactCards, active),
  }),
} satisfies Cases<typeof initial>;

export const contactCardsSlice = defineSlice(initial, 'CONTACT_CARDS_RESET', {
  ...cardChanges,
  CONTACT_CARDS_GET_CONTACT_CARDS: (_, contactCards: ContactCardRecord[]) => ({ contactCards }),
});

export const CARD_CHANGES = typesOf(cardChanges);
