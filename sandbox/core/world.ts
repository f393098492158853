import { randomBytes } from 'node:crypto';
import { Clock } from './clock';

/** Everything that one sandbox knows. A reset makes a new world; features keep their share with `defineState`. */
export class World {
  readonly clock = new Clock();
  /** Demo histories count back from here. */
  readonly createdAt = Date.now();
  readonly url: string;
  /** The `authorization` header of the few calls made for a person without a session. */
  readonly bearer: string;
  #lastId = 100_000;

  constructor(url: string, bearer: string) {
    this.url = url;
    this.bearer = bearer;
  }

  /** Ids grow, and start above those written in demo data. */
  newId() {
    return ++this.#lastId;
  }
}

/** A feature's share of the state: `const teams = defineState(() => demoTeams())`, then `teams(world)`. Made on first use. */
export function defineState<State extends object>(create: (world: World) => State): (world: World) => State {
  const states = new WeakMap<World, State>();
  return (world) => {
    const state = states.get(world) ?? create(world);
    states.set(world, state);
    return state;
  };
}

export const newSecret = (bytes = 24) => randomBytes(bytes).toString('hex');
