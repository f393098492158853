import { type Feature, method } from '../../core/feature';
import { upcomingEvents } from '../calendar/agenda';
import { upcomingMeetings } from '../meetings';

const SHOWN = 5;

export const upcoming: Feature = {
  methods: {
    widgets_getProximamente: method({}, (call) => ({
      reuniones: upcomingMeetings(call).slice(0, SHOWN),
      eventos: upcomingEvents(call).slice(0, SHOWN),
    })),
  },
};
