/*
 * Reads and changes work areas, their lists and their cards, pairing server calls with the store
 * changes that reflect them. Several writes carry a lookUp that reads the area again to find out
 * whether the change was made, and for something created it compares with the state before.
 * Renaming a list and moving or removing a card show the change first and hold an undo.
 * saveWorkArea covers both creating and editing, and tells failures itself.
 */
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { tellFailure } from '@/components/ui/overlays/failures';
import type { RootState } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import type { TaskRecord } from '@/features/tasks/records';
import { TASK_CHANGES, tasksSlice } from '@/features/tasks/tasksSlice';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { hasReason } from '@/service/errors/errorTexts';
import { found, holds, newSince } from '@/service/found';
import { optimistically } from '@/service/optimistically';
import { afterReading, soon } from '@/service/soon';
import { roleKey } from './members';
import type { WorkAreaItemRecord, WorkAreaKindRecord, WorkAreaRecord } from './records';
import {
  findCard,
  findWorkArea,
  listsOf,
  type OfArea,
  type OfColumn,
  WORK_AREA_CHANGES,
  workAreasSlice,
} from './workAreasSlice';

const { actions } = workAreasSlice;

/**
 * Limits the lists of areas and kinds to those that hold tasks, and likewise the search for an
 * area just created.
 */
const holdsTasks = (kind?: WorkAreaKindRecord) => sameId(kind?.idEntidad, typeEntities.tarea);
const areasIn = (answer: { arrayAreasTrabajo?: WorkAreaRecord[] }) => answer.arrayAreasTrabajo ?? [];

// Work areas

export const getWorkAreas = () =>
  callServer(
    'areasTrabajo_getAreasTrabajoDeIdPersona',
    {},
    {
      pick: areasIn,
      // The filter applies to the store alone: the data of the action still holds areas of other
      // kinds, so addWorkArea tests for tasks again.
      store: (all) =>
        actions.WORK_AREAS_GET_WORK_AREAS({ workAreas: all.filter(({ entidad }) => holdsTasks(entidad)) }),
      keepPushed: WORK_AREA_CHANGES,
    },
  );

/**
 * The data is null when the server has no such work area for the person, which then leaves the list. An answer without
 * any list tells nothing.
 */
export const getWorkArea = ({ idAreaTrabajo }: OfArea) =>
  callServer(
    'areasTrabajo_getAreasTrabajoDeIdPersona',
    { idAreaTrabajo },
    {
      // An empty list gives null, a missing list gives undefined, and a filled one gives its first
      // area. The three must stay apart, since null deletes the area from the store and undefined
      // changes nothing.
      pick: ({ arrayAreasTrabajo: areas }: Parameters<typeof areasIn>[0]) => areas && (areas[0] ?? null),
      store: (workArea) =>
        workArea === null
          ? actions.WORK_AREAS_DELETE_WORK_AREA({ idAreaTrabajo })
          : workArea && actions.WORK_AREAS_GET_WORK_AREA({ workArea }),
      keepPushed: WORK_AREA_CHANGES,
    },
  );

export const getTypesWorkAreas = () =>
  callServer(
    'areasTrabajo_getEntidades',
    {},
    {
      pick: (answer: { arrayEntidades?: WorkAreaKindRecord[] }) => (answer.arrayEntidades ?? []).filter(holdsTasks),
      store: (types) => actions.WORK_AREAS_GET_TYPES({ types }),
    },
  );

/** Who is refused a change may have lost the work area meanwhile. */
const rereadIfRefused =
  <Result>({ idAreaTrabajo }: OfArea, write: ServerAction<Result>): ServerAction<Result> =>
  async (dispatch) => {
    const outcome = await dispatch(write);
    // Not awaited: the caller gets the refusal without waiting for this reading.
    if (!outcome.ok && outcome.failure.kind === 'refused') void dispatch(getWorkArea({ idAreaTrabajo }));
    return outcome;
  };

/** An empty list is not sent. */
const joined = (list?: readonly Id[]) => list?.join(',') || undefined;

/** `saveWorkArea` tells every failure. */
const toldBySaving = { quiet: hasReason, tellsEveryFailure: false };

/** Members are role keys: see `members.ts`. */
type NewWorkArea = { nombre: string; idEntidad?: number; color?: string; idsPersonasAsociadas?: string[] };

/**
 * The lookUp compares the list held before with a fresh one, which is why afterReading is given
 * the list's own reading. An area counts as the one created when it is new, has this user as its
 * persona, holds tasks and bears the same name; its id is then the result, as pick would give it.
 */
const addWorkArea = ({ nombre, idEntidad, color, idsPersonasAsociadas }: NewWorkArea) =>
  afterReading(
    ({ workAreas }) => !!workAreas.workAreas,
    getWorkAreas(),
    saveOnServer(
      'areasTrabajo_addAreaTrabajo',
      { nombre, idEntidad, color: color || undefined, idsPersonasAsociadas: joined(idsPersonasAsociadas) },
      {
        pick: (added?: Partial<OfArea>) => added?.idAreaTrabajo,
        ...toldBySaving,
        lookUp: found(
          getWorkAreas(),
          (areas, { before, isMe }) =>
            newSince(before.workAreas.workAreas, areas, 'idAreaTrabajo').find(
              (area) => isMe(area.persona) && holdsTasks(area.entidad) && holds(area, { nombre }),
            )?.idAreaTrabajo,
        ),
      },
    ),
  );

/**
 * An empty nombre or color is left out of the request, so it means no change and can't clear the
 * field. People to add come as role keys, people to remove as plain ids.
 */
export type WorkAreaChange = OfArea & {
  nombre?: string;
  color?: string;
  idsPersonasAsociadasAdd?: string[];
  idsPersonasAsociadasDel?: Id[];
};

/** Who leaves, or gives up their role, may change nothing more. */
const foundOwnPart = (change: WorkAreaChange) =>
  found(getWorkArea(change), (area, { isMe }) => {
    // Having no area any more fits the change when the change itself took this person out;
    // otherwise it says nothing of it.
    if (area === null) return change.idsPersonasAsociadasDel?.some((idPersona) => isMe({ idPersona }));
    const own = area?.personasAsociadas?.find(isMe);
    // For someone still a member, the change counts as made when their present role is one that it
    // was adding.
    return !!own && change.idsPersonasAsociadasAdd?.includes(roleKey(own));
  });

const updateWorkArea = (change: WorkAreaChange) =>
  rereadIfRefused(
    change,
    saveOnServer(
      'areasTrabajo_updateAreaTrabajo',
      {
        idAreaTrabajo: change.idAreaTrabajo,
        nombre: change.nombre || undefined,
        color: change.color || undefined,
        idsPersonasAsociadasAdd: joined(change.idsPersonasAsociadasAdd),
        idsPersonasAsociadasDel: joined(change.idsPersonasAsociadasDel),
      },
      { ...toldBySaving, repeatable: true, lookUp: foundOwnPart(change) },
    ),
  );

/** Creates or changes a work area, and ends once it has been read again, whatever that reading gives. */
export const saveWorkArea =
  (fields: NewWorkArea | WorkAreaChange): ServerAction =>
  async (dispatch) => {
    // Told apart by the presence of the key, even with an undefined value, so the fields of a new
    // area must not carry idAreaTrabajo at all.
    const isChange = 'idAreaTrabajo' in fields;
    const write: ServerAction = isChange ? updateWorkArea(fields) : addWorkArea(fields);
    const outcome = await dispatch(write);
    if (!outcome.ok) {
      tellFailure(outcome.failure);
      return outcome;
    }
    const idAreaTrabajo = isChange ? fields.idAreaTrabajo : (outcome.data as Id | undefined);
    // When a creation gave no id, the whole list is read instead. The result is ignored, so a
    // failed reading doesn't turn a successful save into a failure.
    await dispatch(soon<unknown>(idAreaTrabajo ? getWorkArea({ idAreaTrabajo }) : getWorkAreas()));
    return outcome;
  };

export const hideWorkArea = (mark: OfArea & { oculta: boolean }) =>
  rereadIfRefused(
    mark,
    saveOnServer('areasTrabajo_updateAreaTrabajo', mark, {
      store: () => actions.WORK_AREAS_SET_MARKS(mark),
      repeatable: true,
    }),
  );

/** Archiving may change what its members can do, so it is read again. */
export const archiveWorkArea = (mark: OfArea & { archivada: boolean }) =>
  rereadIfRefused(
    mark,
    saveOnServer('areasTrabajo_updateAreaTrabajo', mark, {
      store: () => [actions.WORK_AREAS_SET_MARKS(mark), getWorkArea(mark)],
      repeatable: true,
    }),
  );

export const setFavoriteWorkArea = (mark: OfArea & { favorita: boolean }) =>
  rereadIfRefused(
    mark,
    saveOnServer('areasTrabajo_setAreaTrabajoFavorita', mark, {
      store: () => actions.WORK_AREAS_SET_MARKS(mark),
      repeatable: true,
    }),
  );

/** Called by a member, it only makes them leave. */
export const deleteWorkArea = ({ idAreaTrabajo }: OfArea) =>
  rereadIfRefused(
    { idAreaTrabajo },
    saveOnServer(
      'areasTrabajo_delAreaTrabajo',
      { idAreaTrabajo },
      {
        // The strict null test in lookUp matters: an undefined area comes from an answer without a
        // list and doesn't prove the deletion.
        store: () => actions.WORK_AREAS_DELETE_WORK_AREA({ idAreaTrabajo }),
        repeatable: true,
        lookUp: found(getWorkArea({ idAreaTrabajo }), (area) => area === null),
      },
    ),
  );

// Lists

export const addColumnWorkArea = (list: OfArea & { nombre: string }) =>
  saveOnServer<{ idColumna?: number } | undefined>('areasTrabajo_addColumna', list, {
    // With an id, the list is added under its name before the area is read again; without one,
    // that reading is what brings it in.
    store: (added) => [
      ...(added?.idColumna ? [actions.WORK_AREAS_ADD_COLUMN({ ...list, idColumna: added.idColumna })] : []),
      getWorkArea(list),
    ],
    lookUp: heard(
      undefined,
      found(getWorkArea(list), (area, { before }) =>
        newSince(findWorkArea(before.workAreas, list.idAreaTrabajo)?.columnas, area?.columnas ?? [], 'idColumna').find(
          (column) => holds(column, { nombre: list.nombre }),
        ),
      ),
    ),
  });

export const renameColumnWorkArea = ({ nombre, ...list }: OfColumn & { nombre: string }) =>
  optimistically(
    {
      key: `column:${list.idColumna}`,
      show: actions.WORK_AREAS_EDIT_COLUMN({ ...list, nombre }),
      // Takes the name from the state that it is given, not from one captured at the call. If the
      // list is gone from that state, nombre is undefined.
      undo: ({ workAreas }) => {
        const columnas = findWorkArea(workAreas, list.idAreaTrabajo)?.columnas;
        const held = columnas?.find(({ idColumna }) => sameId(idColumna, list.idColumna));
        return actions.WORK_AREAS_EDIT_COLUMN({ ...list, nombre: held?.nombre });
      },
      keepPushed: ['WORK_AREAS_GET_WORK_AREA'],
    },
    saveOnServer('areasTrabajo_updateColumna', { ...list, nombre }, { repeatable: true }),
  );

/**
 * ordenAnterior is split off because it is for the server alone; the store gets the place with its
 * new orden. Unlike a rename, this action doesn't show the change before the answer.
 */
export const moveColumnWorkArea = ({ ordenAnterior, ...place }: OfColumn & { orden: number; ordenAnterior?: number }) =>
  saveOnServer(
    'areasTrabajo_updateColumna',
    { ...place, ordenAnterior },
    {
      store: () => actions.WORK_AREAS_EDIT_COLUMN(place),
      repeatable: true,
    },
  );

export const deleteColumnWorkArea = (list: OfColumn) =>
  saveOnServer('areasTrabajo_delColumna', list, {
    // The lookUp wants columnas to be present: an area read without them doesn't show that the
    // list has gone.
    store: () => [actions.WORK_AREAS_DELETE_COLUMN(list), getWorkArea(list)],
    repeatable: true,
    lookUp: found(
      getWorkArea(list),
      (area) => !!area?.columnas && !area.columnas.some(({ idColumna }) => sameId(idColumna, list.idColumna)),
    ),
  });

// Cards

export const resetWorkAreaBoardItems = actions.WORK_AREAS_RESET_BOARD_ITEMS;

/**
 * Entries with no idTarea are dropped, since the board's items refer to their task by it.
 */
const cardsIn = ({ arrayEntidades = [] }: { arrayEntidades?: (TaskRecord & WorkAreaItemRecord)[] } = {}) =>
  arrayEntidades.filter(({ idTarea }) => idTarea);

export const getWorkAreaBoardItems = (list: OfColumn) =>
  callServer('areasTrabajo_getEntidadesDeIdAreaTrabajo', list, {
    pick: cardsIn,
    // The answer is split in two: the task without its orden goes to the tasks, and the board
    // keeps idTarea and orden. That number is the card's place in this list, so it stays out of
    // the shared task.
    store: (cards) => [
      tasksSlice.actions.TASKS_ADD_TASKS({ tasks: cards.map(({ orden: _, ...task }) => task) }),
      actions.WORK_AREAS_GET_BOARD_ITEMS({ ...list, items: cards.map(({ idTarea, orden }) => ({ idTarea, orden })) }),
    ],
    keepPushed: ['WORK_AREAS_ADD_ITEM', 'WORK_AREAS_DELETE_ITEM', ...TASK_CHANGES],
  });

type Card = OfArea & { id: Id };

/**
 * Moving and deleting share this key, for instance card:3:15 for task 15 in area 3, so both count
 * as changes to the same card.
 */
const changeOf = ({ idAreaTrabajo, id }: Card) => ({
  key: `card:${idAreaTrabajo}:${id}`,
  undo: ({ workAreas }: RootState) => {
    const held = findCard(workAreas, idAreaTrabajo, id);
    // Puts the card back where the given state has it: orden sits inside held.item, and spreading
    // held adds the list. With no such card there is nothing to restore.
    return held && actions.WORK_AREAS_ADD_ITEM({ idAreaTrabajo, id, orden: held.item.orden, ...held });
  },
});

/** Puts a task last in a list. Where its board is open, that list is read again: only the server knows the place. */
export const addEntityToWorkArea = ({ id, ...list }: Card & OfColumn) =>
  saveOnServer(
    'areasTrabajo_addEntidad',
    { ...list, id },
    {
      // When the store holds no lists for this area, nothing is read.
      store: (_, { workAreas }) => listsOf(workAreas, list.idAreaTrabajo) && getWorkAreaBoardItems(list),
      repeatable: true,
    },
  );

/** A drop on the board. The answer places the card again: a list read meanwhile may not have known of the move. */
export const moveEntityInWorkArea = (place: Card & OfColumn & { orden: number }) =>
  optimistically(
    { ...changeOf(place), show: actions.WORK_AREAS_ADD_ITEM(place) },
    saveOnServer(
      'areasTrabajo_addEntidad',
      { ...place, orden: place.orden || undefined },
      {
        store: () => actions.WORK_AREAS_ADD_ITEM(place),
        repeatable: true,
      },
    ),
  );

export const deleteEntityToWorkArea = (card: Card) =>
  optimistically(
    { ...changeOf(card), show: actions.WORK_AREAS_DELETE_ITEM(card) },
    saveOnServer('areasTrabajo_delEntidad', card, {
      // Deletes once more on the answer, because a list read in the meantime may have brought the
      // card back.
      store: () => actions.WORK_AREAS_DELETE_ITEM(card),
      repeatable: true,
    }),
  );
