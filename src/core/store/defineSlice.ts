import type { Action, ActionType } from './store';

/** A case answers with the fields that change, or with the state itself when nothing does. */
export type Cases<State> = Record<string, (state: State, data: never) => Partial<State>>;

/** For `keepPushed`: the types of the cases by which pushes and writes change records. */
export const typesOf = (changes: object) => Object.keys(changes) as ActionType[];

type DataOf<Case> = Case extends (state: never, ...data: infer Data) => unknown ? Data : never;

export type Slice<State, C, Reset extends string | null> = {
  reducer: (state: State | undefined, action: Action) => State;
  actions: { [Type in keyof C & string]: (...data: DataOf<C[Type]>) => Action } & {
    [Type in Reset & string]: () => Action;
  };
};

/**
 * A slice is its initial state, the action type that brings it back, and one case for each action type it answers.
 * Cases kept in other files (`satisfies Cases<State>`) are spread in. A slice answers another feature's action by
 * listing that type among its own cases, so neither imports the other.
 */
export function defineSlice<State extends object, C extends Cases<State>, const Reset extends string | null>(
  initial: State,
  resetType: Reset,
  cases: C,
): Slice<State, C, Reset> {
  const byType = new Map(Object.entries(cases));
  const types = [...byType.keys(), ...(resetType ? [resetType] : [])];
  return {
    reducer(state = initial, { type, data }) {
      const changes = byType.get(type)?.(state, data as never);
      if (!changes) return type === resetType ? initial : state;
      return changes === state ? state : { ...state, ...changes };
    },
    actions: Object.fromEntries(
      types.map((type) => [type, (data?: unknown) => (data === undefined ? { type } : { type, data })]),
    ) as unknown as Slice<State, C, Reset>['actions'],
  };
}
