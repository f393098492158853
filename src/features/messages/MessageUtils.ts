import type { PersonRecord } from '@/core/records';
import { isGuestUser, isOnlyReadUser, isSameUser } from '@/core/utils/UserUtils';
import type { InternalMessageRecord } from './records';

const isActiveMessage = ({ personaDe, personasPara }: InternalMessageRecord) =>
  [personaDe, ...(personasPara ?? [])].some((person) => person?.activo);

export const canReply = (message: InternalMessageRecord, me: PersonRecord | null) =>
  !isGuestUser(me) && !isOnlyReadUser(me) && isActiveMessage(message);

/** An answer goes to the sender; one to a message of one's own goes to those who got it. */
export const recipientsOfAnswer = ({ personaDe, personasPara }: InternalMessageRecord, me: PersonRecord | null) =>
  personaDe && !isSameUser(personaDe, me) ? [personaDe] : (personasPara ?? []);
