/*
 * Keeps what is coming up soon for the home widget, as one record in the store that is null until
 * something is stored.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { CalendarEventRecord } from '@/features/calendar/records';
import type { MeetingRecord } from '@/features/meetings/records';
import type { TaskRecord } from '@/features/tasks/records';

export type ComingSoonRecord = {
  reuniones?: MeetingRecord[];
  tareas_expirando?: TaskRecord[];
  eventos?: CalendarEventRecord[];
  tareas_proximas?: TaskRecord[];
};

interface WidgetsState {
  comingSoonWidgetData: ComingSoonRecord | null;
}

const initial: WidgetsState = { comingSoonWidgetData: null };

export const widgetsSlice = defineSlice(initial, 'WIDGETS_RESET', {
  // The payload replaces the whole record, so a list that it leaves out is gone afterwards, not
  // kept.
  WIDGETS_COMING_SOON: (_, comingSoonWidgetData: ComingSoonRecord) => ({ comingSoonWidgetData }),
});
