/*
 * Holds the work areas, their kinds and the cards of open boards, and defines the changes to them.
 * A case returns the parts of the state that it replaces, or the state itself when there is
 * nothing to do. Changes inside one area go through `changed`; board changes take a card out of
 * the lists that hold it before it joins another. The cases for single areas and their columns are
 * grouped apart from the full listing and the boards, and their types are exported together.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { WorkAreaColumnRecord, WorkAreaItemRecord, WorkAreaKindRecord, WorkAreaRecord } from './records';
import { orderAt, sortByOrder, sortWorkAreas } from './WorkAreasUtils';

/** The cards of an open board, by list. A list is absent until it has been loaded. */
type Lists = Record<string, WorkAreaItemRecord[]>;

export interface WorkAreasState {
  /**
   * Null until areas are first stored, which tells a list that was not read from an empty one.
   */
  workAreas: WorkAreaRecord[] | null;
  typesWorkAreas: WorkAreaKindRecord[] | null;
  /**
   * Keyed by the id of the area.
   */
  workAreasBoards: Record<string, { columns: Lists }>;
}

export type OfArea = { idAreaTrabajo: Id };
export type OfColumn = OfArea & { idColumna: number };
export type Marks = Pick<WorkAreaRecord, 'favorita' | 'oculta' | 'archivada'>;

const initial: WorkAreasState = { workAreas: null, typesWorkAreas: null, workAreasBoards: {} };

export const findWorkArea = ({ workAreas }: WorkAreasState, id: Id) =>
  workAreas?.find(({ idAreaTrabajo }) => sameId(idAreaTrabajo, id));

export const listsOf = ({ workAreasBoards }: WorkAreasState, id: Id): Lists | undefined => workAreasBoards[id]?.columns;

/** A task's card on a board, whichever list holds it. */
export function findCard(state: WorkAreasState, idAreaTrabajo: Id, id: Id) {
  for (const [idColumna, items] of Object.entries(listsOf(state, idAreaTrabajo) ?? {})) {
    const item = items.find(({ idTarea }) => sameId(idTarea, id));
    // Object keys are strings, so the column's id is turned back into a number.
    if (item) return { idColumna: Number(idColumna), item };
  }
}

/**
 * Replaces one area with what `change` makes of it. The others stay the same objects, an unknown
 * id leaves every area as it was, and a list that is still null stays null.
 */
function changed(state: WorkAreasState, id: Id, change: (held: WorkAreaRecord) => WorkAreaRecord) {
  const held = findWorkArea(state, id);
  return { workAreas: state.workAreas?.map((other) => (other === held ? change(held) : other)) ?? null };
}

const otherColumns = ({ columnas = [] }: WorkAreaRecord, id: number) =>
  columnas.filter(({ idColumna }) => !sameId(idColumna, id));

/** Lists that lose nothing stay the same objects, and are not drawn again. */
function withoutCards(lists: Lists, ids: Id[]): Lists {
  // Compared as strings, because a Set would tell 7 from "7".
  const gone = new Set(ids.map(String));
  return Object.fromEntries(
    Object.entries(lists).map(([idColumna, items]) => {
      const kept = items.filter(({ idTarea }) => !gone.has(String(idTarea)));
      return [idColumna, kept.length < items.length ? kept : items];
    }),
  );
}

const withLists = ({ workAreasBoards }: WorkAreasState, idAreaTrabajo: Id, columns: Lists) => ({
  workAreasBoards: { ...workAreasBoards, [idAreaTrabajo]: { columns } },
});

const workAreaChanges = {
  WORK_AREAS_GET_WORK_AREA: (state, { workArea }: { workArea: WorkAreaRecord }) => {
    // A held area is replaced where it stands, without sorting; only a new one makes the list be
    // sorted.
    if (findWorkArea(state, workArea.idAreaTrabajo)) return changed(state, workArea.idAreaTrabajo, () => workArea);
    return { workAreas: sortWorkAreas([...(state.workAreas ?? []), workArea]) };
  },
  WORK_AREAS_DELETE_WORK_AREA: ({ workAreas }, { idAreaTrabajo }: OfArea) => ({
    workAreas: workAreas?.filter((held) => !sameId(held.idAreaTrabajo, idAreaTrabajo)) ?? null,
  }),
  WORK_AREAS_SET_MARKS: (state, { idAreaTrabajo, ...marks }: OfArea & Marks) => {
    const { workAreas } = changed(state, idAreaTrabajo, (held) => ({ ...held, ...marks }));
    // Sorted again because a favourite goes before the others.
    return { workAreas: workAreas && sortWorkAreas(workAreas) };
  },
  WORK_AREAS_ADD_COLUMN: (state, { idAreaTrabajo, idColumna, nombre }: OfColumn & { nombre: string }) =>
    changed(state, idAreaTrabajo, (held) => {
      // Fewer others than columns means that the id is already held: of three columns two are
      // left, and the area is returned as it is.
      const others = otherColumns(held, idColumna);
      // Its push may have brought the list already.
      if (others.length < (held.columnas?.length ?? 0)) return held;
      // The index just past the end gives an order behind the last column: after 196,608 comes
      // 262,144, and with no columns it is 65,536.
      const columnas = [...others, { idColumna, nombre, orden: orderAt(others, others.length) }];
      return { ...held, columnas, idsColumnas: { ...held.idsColumnas, [idColumna]: true } };
    }),
  WORK_AREAS_EDIT_COLUMN: (state, { idAreaTrabajo, ...change }: OfArea & WorkAreaColumnRecord) =>
    changed(state, idAreaTrabajo, (held) => {
      const columnas = (held.columnas ?? []).map((column) =>
        sameId(column.idColumna, change.idColumna) ? { ...column, ...change } : column,
      );
      // A change without an order, such as a new name, leaves the columns in their places.
      return { ...held, columnas: change.orden === undefined ? columnas : sortByOrder(columnas) };
    }),
  WORK_AREAS_DELETE_COLUMN: (state, { idAreaTrabajo, idColumna }: OfColumn) =>
    changed(state, idAreaTrabajo, (held) => ({ ...held, columnas: otherColumns(held, idColumna) })),
} satisfies Cases<typeof initial>;

export const workAreasSlice = defineSlice(initial, 'WORK_AREAS_RESET', {
  ...workAreaChanges,
  WORK_AREAS_GET_WORK_AREAS: (_, { workAreas }: { workAreas: WorkAreaRecord[] }) => ({
    workAreas: sortWorkAreas(workAreas),
  }),
  WORK_AREAS_GET_TYPES: (_, { types }: { types: WorkAreaKindRecord[] }) => ({ typesWorkAreas: types }),

  /** A task is on a board once: those that have come into this list leave the others. */
  WORK_AREAS_GET_BOARD_ITEMS: (
    state,
    { idAreaTrabajo, idColumna, items }: OfColumn & { items: WorkAreaItemRecord[] },
  ) => {
    // A board without lists starts here from an empty set, so the first list that is read opens
    // the board.
    const others = withoutCards(
      listsOf(state, idAreaTrabajo) ?? {},
      items.map(({ idTarea }) => idTarea),
    );
    return withLists(state, idAreaTrabajo, { ...others, [idColumna]: items });
  },
  /** Moves a card. `item` brings back one that the board no longer holds. */
  WORK_AREAS_ADD_ITEM: (state, place: OfColumn & { id: Id; orden?: number; item?: WorkAreaItemRecord }) => {
    const { idAreaTrabajo, idColumna, id, orden } = place;
    const lists = listsOf(state, idAreaTrabajo);
    // Looked up before the card is taken out of its list. `place.item` serves only when no list
    // holds the card.
    const item = findCard(state, idAreaTrabajo, id)?.item ?? place.item;
    if (!lists || !item) return state;
    const others = withoutCards(lists, [id]);
    // The card gets its new order before the sorting, which decides its place in the list.
    const items = sortByOrder([...(others[idColumna] ?? []), { ...item, orden }]);
    return withLists(state, idAreaTrabajo, { ...others, [idColumna]: items });
  },
  WORK_AREAS_DELETE_ITEM: (state, { idAreaTrabajo, id }: OfArea & { id: Id }) => {
    const lists = listsOf(state, idAreaTrabajo);
    return lists ? withLists(state, idAreaTrabajo, withoutCards(lists, [id])) : state;
  },
  WORK_AREAS_RESET_BOARD_ITEMS: (state, { idAreaTrabajo }: OfArea) => {
    // Takes the board's key out and keeps the other boards as the same objects. Its lists then
    // count as not loaded.
    const { [idAreaTrabajo]: _, ...workAreasBoards } = state.workAreasBoards;
    return { workAreasBoards };
  },
});

export const WORK_AREA_CHANGES = typesOf(workAreaChanges);
