import type { RouteName, RouteParams } from '@/core/navigation/params';
import type { Who } from '../../sandbox/directory/accounts';
import type { Sandbox } from '../../sandbox/server';

/** `ask` calls a method as the person who walks. */
export type Scene = { sandbox: Sandbox; ask: <Answer>(method: string, params?: object) => Promise<Answer> };

type Params<Name extends RouteName> = { params: (scene: Scene) => RouteParams[Name] | Promise<RouteParams[Name]> };

/** One way of opening a route. Among its parameters a function does nothing; all else must survive JSON. */
export type Row<Name extends RouteName = RouteName> = {
  /** Tells the rows of one route apart: `timeline` with `variant: 'group'` is called "timeline-group". */
  variant?: string;
  /** Who walks: the manager, unless it is said. */
  as?: Who | 'nobody';
  /** The row that is opened first, with a sound server: the screen under this one, which fills the store for it. */
  over?: string;
  /** The route to which a screen that only decides gives way. */
  endsAt?: RouteName;
} & (undefined extends RouteParams[Name] ? Partial<Params<Name>> : Params<Name>);

export type Rows = { [Name in RouteName]?: Row<Name> | Row<Name>[] };
