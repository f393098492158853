/*
 * Gathers what awaits the person into four lists of at most five entries. Meetings and events come
 * from their own features and are only cut here, while tasks are picked twice by deadline, with 3
 * days as the border between the two lists.
 */
import { DAY } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { upcomingEvents } from '../calendar/agenda';
import { upcomingMeetings } from '../meetings';
import { assignmentOf, isClosed, myTasks } from '../tasks/model';
import { taskRecord } from '../tasks/records';

const SHOWN = 5;

/** The person's open tasks whose deadline lies between so many days from now. */
function tasksDue(call: Call, fromDay: number, toDay: number) {
  const now = call.world.clock.now();
  // A task without an end gets Infinity days and falls in no window. The upper bound is exclusive,
  // so a task due in exactly 3 days appears once, under tareas_proximas. Sorting comes before the
  // cut, so the nearest five stay.
  return myTasks(call)
    .filter((task) => !isClosed(task.idEstado) && assignmentOf(task, call.me.idPersona))
    .map((task) => ({ task, days: ((task.range?.end ?? Infinity) - now) / DAY }))
    .filter(({ days }) => days >= fromDay && days < toDay)
    .sort((a, b) => a.days - b.days)
    .slice(0, SHOWN)
    .map(({ task }) => taskRecord(call, task));
}

export const upcoming: Feature = {
  methods: {
    widgets_getProximamente: method({}, (call) => ({
      reuniones: upcomingMeetings(call).slice(0, SHOWN),
      tareas_expirando: tasksDue(call, -0.5, 3),
      eventos: upcomingEvents(call).slice(0, SHOWN),
      tareas_proximas: tasksDue(call, 3, 14),
    })),
  },
};
