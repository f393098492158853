/*
 * Defines work areas with their members, lists and cards, fills a world with the demo's areas, and
 * decides who may do what in them. Handlers get an area from `myWorkArea`, which returns the
 * stored object itself, so changing it changes the world. Rights are not stored: `rightsIn` works
 * them out at each call from the owner, the members, the archived flag and the caller's read-only
 * flag.
 */
import type { Call } from '../../core/feature';
import { demand, refuse } from '../../core/refusal';
import { defineState } from '../../core/world';

export const TASKS = 11;
export const EVENTS = 22;
/**
 * The wide step leaves room between neighbours: an entry can go between 65,536 and 131,072 at
 * 98,304 without renumbering the others.
 */
export const ORDER_STEP = 65_536;

export type Column = { idColumna: number; nombre: string; orden: number };

export type WorkArea = {
  idAreaTrabajo: number;
  nombre: string;
  color: string;
  idEntidad: number;
  owner: number;
  /** Whether each is a supervisor. The owner is not among them. */
  members: Map<number, boolean>;
  /**
   * This and `hiddenBy` hold the ids of persons, so one member's choice does not touch what the
   * others see.
   */
  favouriteOf: Set<number>;
  hiddenBy: Set<number>;
  archivada: boolean;
  columns: Column[];
  /** By task. */
  cards: Map<number, { idColumna: number; orden: number }>;
};

/**
 * The maps, sets and lists are made anew at each call, so areas do not share them. `fields` comes
 * last and wins, even with a key that is present but undefined; callers must leave out a key to
 * get its default.
 */
export const newWorkArea = (
  fields: Pick<WorkArea, 'idAreaTrabajo' | 'nombre' | 'owner'> & Partial<WorkArea>,
): WorkArea => ({
  color: '#0a5789',
  idEntidad: TASKS,
  members: new Map(),
  favouriteOf: new Set(),
  hiddenBy: new Set(),
  archivada: false,
  columns: [],
  cards: new Map(),
  ...fields,
});

/** Ids of the demo's areas, as the manager finds them. */
export const demoWorkAreas = {
  lake: 1,
  market: 2,
  colleagues: 4,
  supervised: 5,
  hidden: 9,
  archived: 10,
  withStranger: 3,
};

const LISTS = ['Ideas', 'Por hacer', 'En curso', 'En revisión', 'Hecho'];

// A member's id is negative for a supervisor. 103 works in the other organisation, out of most editors' sight.
// biome-ignore format: a table
const DEMO: [nombre: string, color: string, owner: number, members: number[], more?: Partial<WorkArea>][] = [
  ['Casa del lago', '#0a5789', 1, [2, 3, -11, 16], { favouriteOf: new Set([1, 2]) }],
  ['Mercado central', '#008744', 1, [2, -13, 15]],
  ['Lonja de Marea', '#23cbf4', 2, [-1, 14, 103]],
  ['Diseño de interiores', '#ff65be', 14, [1, 2, 22]],
  ['Obra en curso', '#ffa700', 13, [-1, 15, 31]],
  ['Área común', '#829aa8', 12, [1, 2, 3, 6]],
  ['Concursos', '#ac40d6', 1, [11, 18]],
  ['Mi semana', '#d62d20', 1, []],
  ['Mudanza de oficina', '#483d8b', 1, [2, 12], { hiddenBy: new Set([1]) }],
  ['Memoria del año pasado', '#333333', 1, [2, 4], { archivada: true }],
  ['Web nueva', '#23cbf4', 17, [1, -6, 23]],
  ['Agenda de ferias', '#008744', 1, [18], { idEntidad: EVENTS }],
];

export const allWorkAreas = defineState(
  () =>
    new Map(
      DEMO.map(([nombre, color, owner, ids, more], index) => {
        const idAreaTrabajo = index + 1;
        // The sign becomes the supervisor flag: -11 gives member 11 with true, and 16 gives member
        // 16 with false.
        const members = new Map(ids.map((id) => [Math.abs(id), id < 0]));
        // Ids are built from the area's: area 2 has lists 20 to 24. Five lists fit within the ten
        // ids each area has, so no two areas collide.
        const columns = LISTS.map((list, at) => ({
          idColumna: idAreaTrabajo * 10 + at,
          nombre: list,
          orden: (at + 1) * ORDER_STEP,
        }));
        // `DEMO` is shared by all worlds, so its sets are cloned; otherwise marking a favourite in
        // one world would show in another. For a row without `more` the clone is undefined and
        // spreads to nothing.
        return [
          idAreaTrabajo,
          newWorkArea({ idAreaTrabajo, nombre, color, owner, members, columns, ...structuredClone(more) }),
        ];
      }),
    ),
);

export const personsOf = ({ owner, members }: WorkArea) => [owner, ...members.keys()];

/**
 * Membership is not tested here. For a person outside the area `puedeInsertarEntidades` can still
 * be true, so callers must check membership as well, as `myWorkArea` does.
 */
export function rightsIn({ owner, members, archivada }: WorkArea, { idPersona, soloLectura }: Call['me']) {
  const owns = owner === idPersona;
  return {
    puedeEditar: !soloLectura && (owns || !!members.get(idPersona)),
    puedeEliminar: owns,
    puedeAbandonar: !owns,
    puedeInsertarEntidades: !soloLectura && !archivada,
    puedeArchivar: owns,
  };
}

/** A work area that the caller is in, with that right; or a refusal. */
export function myWorkArea({ world, me }: Call, id: number, right?: keyof ReturnType<typeof rightsIn>) {
  const area = allWorkAreas(world).get(id) ?? refuse('No existe el área de trabajo');
  // Without `right`, being the owner or a member is enough.
  demand(personsOf(area).includes(me.idPersona) && (!right || rightsIn(area, me)[right]));
  return area;
}

export const columnOf = ({ columns }: WorkArea, id: number) =>
  columns.find(({ idColumna }) => idColumna === id) ?? refuse('No existe la lista');

/**
 * The 0 covers an empty list, where `Math.max` would give -Infinity; its first entry gets 65,536.
 * After 65,536 and 196,608 comes 262,144.
 */
export const orderAfter = (all: { orden: number }[]) => Math.max(0, ...all.map(({ orden }) => orden)) + ORDER_STEP;
