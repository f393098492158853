/*
 * Holds meetings by id, next to the ordered ids that make up the person's list.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { MeetingRecord } from './records';

export interface MeetingsState {
  meetings: Record<string, MeetingRecord>;
  /** The person's own, in the server's order; null until they have been read. */
  ids: string[] | null;
}

const initial: MeetingsState = { meetings: {}, ids: null };

export const meetingsSlice = defineSlice(initial, 'MEETINGS_RESET', {
  // Records are merged but `ids` is replaced: a meeting gone from the answer leaves the list,
  // while its record stays.
  MEETINGS_GET_MEETINGS_SUCCESS: (state, { meetings }: { meetings: MeetingRecord[] }) => ({
    meetings: { ...state.meetings, ...Object.fromEntries(meetings.map((meeting) => [meeting.idReunion, meeting])) },
    ids: meetings.map(({ idReunion }) => String(idReunion)),
  }),
  // `ids` is untouched, so a meeting read singly doesn't join the list.
  MEETINGS_GET_MEETING_SUCCESS: (state, { meeting }: { meeting: MeetingRecord }) => ({
    meetings: { ...state.meetings, [meeting.idReunion]: meeting },
  }),
});
