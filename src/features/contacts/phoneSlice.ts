/*
 * Keeps the number of missed calls and the contacts who can be called about each activity or
 * comment.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import type { CallSubject, PhoneContactRecord } from './records';

interface PhoneState {
  /** By `contactsKey`. */
  contacts: Record<string, PhoneContactRecord[]>;
  numMissedCalls: number;
}

const initial: PhoneState = { contacts: {}, numMissedCalls: 0 };

/**
 * Activity 5 gives '5' and its comment 7 gives '5-7', so the contacts of a comment do not
 * overwrite those of its activity.
 */
export const contactsKey = ({ idActividad, idComentario }: CallSubject) =>
  idComentario ? `${idActividad}-${idComentario}` : String(idActividad);

const missedCallChanges = {
  PHONE_GET_MISSED_CALLS: (_, { numMissedCalls }: { numMissedCalls: number }) => ({ numMissedCalls }),
} satisfies Cases<typeof initial>;

export const phoneSlice = defineSlice(initial, 'PHONE_RESET', {
  ...missedCallChanges,
  // Replaces the list of this one subject and keeps the others.
  PHONE_GET_CONTACTS_CAN_CALL_SUCCESS: (state, data: CallSubject & { contacts: PhoneContactRecord[] }) => ({
    contacts: { ...state.contacts, [contactsKey(data)]: data.contacts },
  }),
});

export const MISSED_CALL_CHANGES = typesOf(missedCallChanges);
