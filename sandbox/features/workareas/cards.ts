/*
 * Places tasks as cards on the lists of work areas. A card holds only a list and an order, under
 * the task's id, so a task has at most one card in an area, and adding it again moves it. The seed
 * fills the areas from the tasks their owners may see, and the methods reach an area through
 * `myWorkArea`, which checks the caller first. The tasks themselves stay in their own table and
 * are looked up when a list is read.
 */
import { type Feature, method } from '../../core/feature';
import { decimal, int, optional } from '../../core/params';
import type { World } from '../../core/world';
import { demoNets } from '../nets/demoNets';
import { addTask, allTasks, maySee, myTask, PENDING, type Task } from '../tasks/model';
import { taskRecord } from '../tasks/records';
import {
  allWorkAreas,
  columnOf,
  myWorkArea,
  newWorkArea,
  ORDER_STEP,
  orderAfter,
  personsOf,
  type WorkArea,
} from './model';

/** Deals the tasks out over the lists, the first lists getting most. */
function deal({ columns, cards }: WorkArea, tasks: number[]) {
  for (const [index, idTarea] of tasks.entries()) {
    // The quotient stays below 1, so the position stays within the lists, and the exponent bends
    // it towards the first ones. Twelve tasks over five lists come out as 4, 2, 3, 2 and 1.
    const { idColumna = 0 } = columns[Math.floor((index / tasks.length) ** 1.3 * columns.length)] ?? {};
    // `orden` keeps rising over the whole board, so within each list the cards keep the order of
    // `tasks`.
    cards.set(idTarea, { idColumna, orden: (index + 1) * ORDER_STEP });
  }
}

const cardsIn = ({ cards }: WorkArea, idColumna: number) =>
  [...cards]
    .flatMap(([idTarea, card]) => (card.idColumna === idColumna ? { idTarea, orden: card.orden } : []))
    .sort((a, b) => a.orden - b.orden);

const CARD = { idAreaTrabajo: int, id: int };

export const workAreaCards: Feature = {
  seed(world) {
    for (const area of allWorkAreas(world).values()) {
      // The owner's view decides what is dealt; another member may still be unable to see some of
      // these cards.
      const seen = [...allTasks(world).values()].filter((task) => maySee(world, task, area.owner));
      // Those that every member sees come first, so that colleagues find much the same board.
      const isShared = (task: Task) => personsOf(area).every((id) => maySee(world, task, id));
      const tasks = [...seen.filter(isShared), ...seen.filter((task) => !isShared(task))];
      deal(
        area,
        tasks.slice(0, area.idAreaTrabajo <= 2 ? 40 : 12).map(({ idTarea }) => idTarea),
      );
    }
  },
  methods: {
    areasTrabajo_getEntidadesDeIdAreaTrabajo: method(
      { idAreaTrabajo: int, idColumna: int },
      (call, { idAreaTrabajo, idColumna }) => ({
        arrayEntidades: cardsIn(myWorkArea(call, idAreaTrabajo), idColumna).flatMap(({ idTarea, orden }) => {
          const task = allTasks(call.world).get(idTarea);
          // A card may outlive its task or point to one the caller may not see. Such cards are
          // left out here but stay on the board, so two members can get different answers for the
          // same list.
          return task && maySee(call.world, task, call.me.idPersona) ? { ...taskRecord(call, task), orden } : [];
        }),
      }),
    ),

    areasTrabajo_addEntidad: method(
      { ...CARD, idColumna: int, orden: optional(decimal) },
      (call, { idAreaTrabajo, id, idColumna, orden }) => {
        // The area, the list and the task are all checked before the card is written, so a refusal
        // leaves the board as it was.
        const area = myWorkArea(call, idAreaTrabajo, 'puedeInsertarEntidades');
        columnOf(area, idColumna);
        myTask(call, id);
        // An `orden` of 0 is kept, as only a missing one falls back to the place after the list's
        // last card.
        area.cards.set(id, { idColumna, orden: orden ?? orderAfter(cardsIn(area, idColumna)) });
      },
    ),

    areasTrabajo_delEntidad: method(CARD, (call, { idAreaTrabajo, id }) => {
      // Deleting a task that has no card here changes nothing and is not refused.
      myWorkArea(call, idAreaTrabajo, 'puedeInsertarEntidades').cards.delete(id);
    }),
  },
};

/** For the benchmark: an area of that many new tasks, as many in each list. Gives its id. */
export function growBoard(world: World, owner: number, count: number, lists: number) {
  const columns = Array.from({ length: lists }, (_, at) => ({
    idColumna: world.newId(),
    nombre: `Lista ${at + 1}`,
    orden: (at + 1) * ORDER_STEP,
  }));
  const area = newWorkArea({ idAreaTrabajo: world.newId(), nombre: 'Tablero grande', owner, columns });
  const assignments = [{ idPersona: owner, idEstado: PENDING }];
  const model = { idPersona: owner, assignments, idRed: demoNets.lake, idGrupo: 1, idActividad: 1 };
  for (let index = 0; index < count; index++) {
    const { idTarea } = addTask(world, { ...model, titulo: `Revisar el plano ${index + 1}` });
    // Tasks go round the lists in turn: with three lists, indexes 0, 1, 2 and 3 land in the first,
    // second, third and first again.
    area.cards.set(idTarea, { idColumna: columns[index % lists]?.idColumna ?? 0, orden: (index + 1) * ORDER_STEP });
  }
  allWorkAreas(world).set(area.idAreaTrabajo, area);
  return area.idAreaTrabajo;
}
