/*
 * Opens the meeting routes, with the first meeting the server lists for whoever walks, or none.
 */
import type { MeetingRecord } from '@/features/meetings/records';
import type { Rows } from '../row';

export const meetings = {
  meeting: {
    params: async ({ ask }) => ({
      meeting: (await ask<{ arrayReuniones: MeetingRecord[] }>('reuniones_getReunionesDePersona')).arrayReuniones[0],
    }),
  },
  newMeeting: { params: () => ({}) },
} satisfies Rows;
