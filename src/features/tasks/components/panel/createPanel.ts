import type { AppStore } from '@/core/store/store';
import { getUserDefaults, setUserDefaultsPreference } from '@/features/session/actions/preferences';
import { DONE, type Outcome, type ServerAction, toldIfFails } from '@/service/callServer';
import { createPager, type Page, type PageRequest } from '@/service/paging';
import { getTasksByPerson, resetTaskPanel, setCurrentTasksPanel } from '../../actions/panel';
import { STATES_IN_ORDER } from '../../columns';
import type { ByState } from '../../records';
import { isOfferedIn } from './filterTypes';
import { type PanelView, panelQuery, type Sort, sortOf, storedSorts } from './panelQuery';

export type Panel = ReturnType<typeof createPanel>;

/** A link can open a panel over another. The slice has one set of columns, and they are the last panel's. */
let visits: (() => unknown)[] = [];

/**
 * One visit to the panel. A new view takes effect only when its tasks have come, so that the name, the filters and the
 * sorts on the screen always belong to the cards under them.
 */
export function createPanel({ dispatch, getState }: AppStore) {
  const listeners = new Set<() => void>();
  const { user, tasks } = getState();
  const idUser = user.user?.idPersona;
  let view: PanelView = {
    panel: tasks.currentTasksPanel,
    filters: [],
    tags: [],
    sorts: storedSorts(user.userDefaults?.tareas4),
  };
  /** The last load of all columns. A sort waits for it, or it would bring the old order back. */
  let loading: Promise<unknown> | undefined;
  /** Counts the loads of all columns. What was asked before the last one is no longer wanted. */
  let loads = 0;
  /** The last change of view that the person asked for. A reload waits for it, or it would bring the old view back. */
  let changing: Promise<unknown> | undefined;
  /** The last reload. Another begins with the first page of each column, and would cut off those that are still coming. */
  let reloading: Promise<unknown> | undefined;

  const isAsked = (state: number) => panelQuery(view, idUser).idsEstados.includes(state);
  const isLoaded = () => Object.keys(getState().tasks.tasksByState).length > 0;

  const column = (state: number) => {
    const { tasksByState, idOffsetByState } = getState().tasks;
    return { ids: tasksByState[state] ?? [], next: idOffsetByState[state] || undefined };
  };
  /** The last page of each column, with all that the column held then. */
  const lastPages: ByState<{ mark?: string; ids: readonly string[] }> = {};

  function hasLostTasks(state: number) {
    const held = new Set(column(state).ids);
    return lastPages[state]?.ids.some((id) => !held.has(id));
  }

  /** Every load fills the slice, from where a column takes its part. */
  function pageOf(state: number, outcome: Outcome, mark?: string): Outcome<Page<string, string>> {
    if (!outcome.ok) return outcome;
    const data = column(state);
    lastPages[state] = { mark, ids: data.ids };
    return { ok: true, data };
  }

  const loadPage =
    (state: number) =>
    async ({ mark, stillWanted }: PageRequest<string>) => {
      const read = async (idOffset?: string) => {
        const request = { ...panelQuery(view, idUser, state), idOffset };
        const outcome = isAsked(state) ? await dispatch(getTasksByPerson(request, { stillWanted })) : DONE;
        return pageOf(state, outcome, idOffset);
      };
      if (!mark || !hasLostTasks(state)) return read(mark);
      // The server counts its way to a page: when tasks leave, those behind them move up into the page before.
      const again = await read(lastPages[state]?.mark);
      return again.ok && again.data.next ? read(again.data.next) : again;
    };
  const columns = STATES_IN_ORDER.map((state) => ({ state, pager: createPager(loadPage(state)) }));

  function handOver(outcome: Outcome, only?: number) {
    for (const { state, pager } of columns) if (!only || state === only) void pager.take(pageOf(state, outcome));
  }

  function ask(next: PanelView) {
    const number = ++loads;
    const asked = dispatch(getTasksByPerson(panelQuery(next, idUser), { stillWanted: () => number === loads }));
    loading = asked;
    return asked;
  }

  function setView(changes: Partial<PanelView>) {
    view = { ...view, ...changes };
    for (const listener of listeners) listener();
  }

  async function load(next = view) {
    const asked = ask(next);
    const number = loads;
    const outcome = await asked;
    if (number !== loads) return outcome;
    if (outcome.ok) {
      setView(next);
      dispatch(setCurrentTasksPanel({ currentTasksPanel: next.panel }));
    }
    if (outcome.ok || !isLoaded()) handOver(outcome);
    return outcome;
  }

  const asChange = (change: ServerAction): ServerAction =>
    toldIfFails(() => {
      const outcome = dispatch(change);
      changing = outcome;
      return outcome;
    });

  const isCovered = () => visits.includes(load) && visits.at(-1) !== load;

  return {
    columns,
    getView: () => view,
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    async open() {
      if (visits.length) dispatch(resetTaskPanel());
      visits.push(load);
      // A link can open the panel before the start has read the sorts that the person chose.
      if (!getState().user.userDefaults) {
        await dispatch(getUserDefaults());
        view = { ...view, sorts: storedSorts(getState().user.userDefaults?.tareas4) };
      }
      if (visits.at(-1) === load) await load();
    },
    /** What is on show is read again without losing its place. */
    async reload() {
      const number = loads;
      await changing;
      await reloading;
      if (number !== loads || isCovered()) return;
      if (!isLoaded()) return void (await load());
      const asked = ask(view);
      reloading = Promise.all(columns.map(({ state, pager }) => pager.refresh(async () => pageOf(state, await asked))));
      await reloading;
    },

    /** Another panel, other filters or other tags. */
    show(changes: Partial<PanelView>): ServerAction {
      return asChange(async () => {
        const asked = { ...view, ...changes };
        const next = { ...asked, filters: asked.filters.filter(({ type }) => isOfferedIn(asked.panel, type)) };
        const [before, after] = [view, next].map((one) => JSON.stringify(panelQuery(one, idUser)));
        if (before !== after) return load(next);
        setView(next);
        return DONE;
      });
    },

    /** The sort that a column has already is turned round. */
    sort(state: number, idOrden: string): ServerAction {
      return asChange(async () => {
        await loading;
        const before = sortOf(view, state);
        const sort: Sort = {
          idOrden,
          sentido: before.idOrden === idOrden && before.sentido === 'desc' ? 'asc' : 'desc',
        };
        const number = loads;
        const request = panelQuery({ ...view, sorts: { [state]: sort } }, idUser, state);
        const outcome = isAsked(state)
          ? await dispatch(getTasksByPerson(request, { stillWanted: () => number === loads }))
          : DONE;
        if (!outcome.ok) return outcome;
        setView({ sorts: { ...view.sorts, [state]: sort } });
        handOver(outcome, state);
        const valor = { ...sort, fecha: new Date() };
        void dispatch(
          setUserDefaultsPreference({ clave: 'tareas4', path: `columnas.estado-${state}`, type: 'object', valor }),
        );
        return outcome;
      });
    },

    close() {
      loads += 1;
      for (const { pager } of columns) pager.abandon();
      const covered = isCovered();
      visits = visits.filter((visit) => visit !== load);
      if (covered) return;
      dispatch(resetTaskPanel());
      visits.at(-1)?.();
    },
  };
}
