import { defineSlice } from '@/core/store/defineSlice';
import type { ActionType } from '@/core/store/store';
import type { CallSubject, PhoneContactRecord } from './records';

interface PhoneState {
  /** By `contactsKey`. */
  contacts: Record<string, PhoneContactRecord[]>;
  numMissedCalls: number;
}

const initial: PhoneState = { contacts: {}, numMissedCalls: 0 };

export const contactsKey = ({ idActividad, idComentario }: CallSubject) =>
  idComentario ? `${idActividad}-${idComentario}` : String(idActividad);

export const phoneSlice = defineSlice(initial, 'PHONE_RESET', {
  PHONE_GET_MISSED_CALLS: (_, { numMissedCalls }: { numMissedCalls: number }) => ({ numMissedCalls }),
  PHONE_GET_CONTACTS_CAN_CALL_SUCCESS: (state, data: CallSubject & { contacts: PhoneContactRecord[] }) => ({
    contacts: { ...state.contacts, [contactsKey(data)]: data.contacts },
  }),
});

export const MISSED_CALL_CHANGES: ActionType[] = ['PHONE_GET_MISSED_CALLS'];
