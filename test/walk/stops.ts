import type { BuiltRoute } from '@/app/navigation/screens';
import type { RouteName } from '@/core/navigation/params';
import type { Who } from '../../sandbox/directory/accounts';
import type { Sandbox } from '../../sandbox/server';
import type { Row } from './row';
import { activities } from './rows/activities';
import { assistant } from './rows/assistant';
import { calendar } from './rows/calendar';
import { chats } from './rows/chats';
import { contacts } from './rows/contacts';
import { explorer } from './rows/explorer';
import { files } from './rows/files';
import { forms } from './rows/forms';
import { home } from './rows/home';
import { incidences } from './rows/incidences';
import { links } from './rows/links';
import { meetings } from './rows/meetings';
import { messages } from './rows/messages';
import { nets } from './rows/nets';
import { notebooks } from './rows/notebooks';
import { notifications } from './rows/notifications';
import { people } from './rows/people';
import { session } from './rows/session';
import { settings } from './rows/settings';
import { shared } from './rows/shared';
import { signatures } from './rows/signatures';
import { tasks } from './rows/tasks';
import { timeline } from './rows/timeline';
import { workareas } from './rows/workareas';
import { worktime } from './rows/worktime';

/** One file a feature, as its screens lie. The compiler names a screen that has no row. */
const rows: { [Name in BuiltRoute]: Row<Name> | Row<Name>[] } = {
  ...activities,
  ...assistant,
  ...calendar,
  ...chats,
  ...contacts,
  ...explorer,
  ...files,
  ...forms,
  ...home,
  ...incidences,
  ...links,
  ...meetings,
  ...messages,
  ...nets,
  ...notebooks,
  ...notifications,
  ...people,
  ...session,
  ...settings,
  ...shared,
  ...signatures,
  ...tasks,
  ...timeline,
  ...workareas,
  ...worktime,
};

export type Stop = Pick<Row, 'over' | 'endsAt' | 'params'> & { name: string; route: RouteName; as: Who | 'nobody' };

/** Every built route with believable parameters: what the browser walk, the Android walk and `npm run screens` open. */
export const stops = Object.entries(rows).flatMap(([route, own]) =>
  ([own].flat() as Row[]).map(
    ({ variant, as = 'manager', ...row }): Stop => ({
      ...row,
      as,
      route: route as RouteName,
      name: variant ? `${route}-${variant}` : route,
    }),
  ),
);

export type Step = { route: RouteName; params: unknown };

/** The screens to open in turn, the stop's own last. */
export async function stepsTo(stop: Stop, sandbox: Sandbox, who = stop.as): Promise<Step[]> {
  const under = stops.find(({ name }) => name === stop.over);
  if (stop.over && !under) throw new Error(`No row is called ${stop.over}`);
  const ask = <Answer>(method: string, params = {}) =>
    sandbox.callAs<Answer>(who === 'nobody' ? 'manager' : who, method, params);
  const before = under ? await stepsTo(under, sandbox, who) : [];
  return [...before, { route: stop.route, params: await stop.params?.({ sandbox, ask }) }];
}

/** Whether a screen has changed on the server what the next one may show. */
export const hasChanged = (sandbox: Sandbox) => sandbox.calls().some(({ method }) => /_(add|set|visitar)/.test(method));
