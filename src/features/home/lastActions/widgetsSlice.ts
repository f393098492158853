import { defineSlice } from '@/core/store/defineSlice';

export interface WidgetsState {
  comingSoonWidgetData: unknown;
  comingSoonWidgetDataUpdated: number | null;
}

const initial: WidgetsState = { comingSoonWidgetData: null, comingSoonWidgetDataUpdated: null };

export const widgetsSlice = defineSlice(initial, 'WIDGETS_RESET', {});
