import { afterAction } from '@/core/store/afterAction';
import type { Action, ActionType } from '@/core/store/store';

// A push tells how things are now; an answer, how they were when its request left.

let requests = 0;
/** While an answer is being stored, the number of its request. */
let storing: number | undefined;

const companions = new Map<ActionType, readonly ActionType[]>();

/** For a slice that takes records out of another feature's answers: whichever read keeps `type` keeps `types` too. */
export const keepAlongside = (type: ActionType, types: readonly ActionType[]) => void companions.set(type, types);

/** Notes the actions of these types from the moment a request leaves, so that its answer can be put under them. */
export function noteNewerChanges(types: readonly ActionType[], dispatch: (action: Action) => unknown) {
  const request = ++requests;
  const newer: Action[] = [];
  const watched = new Set(types.flatMap((type) => [type, ...(companions.get(type) ?? [])]));
  const stops = [...watched].map((type) =>
    afterAction(type, (data) => {
      if (storing === undefined || storing > request) newer.push({ type, data });
    }),
  );
  const stop = () => {
    for (const end of stops) end();
  };
  return {
    stop,
    /** Leaves what `change` dispatches out of the notes. */
    unnoted(change: () => void) {
      const count = newer.length;
      change();
      newer.length = count;
    },
    /** Runs `store`, then the newer changes once more. */
    putUnder(store: () => void) {
      stop();
      const outer = storing;
      if (types.length) storing = request;
      try {
        store();
        for (const action of newer) dispatch(action);
      } finally {
        storing = outer;
      }
    },
  };
}
