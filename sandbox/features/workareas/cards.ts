import { type Feature, method } from '../../core/feature';
import { decimal, int, optional } from '../../core/params';
import type { World } from '../../core/world';
import { allWorkAreas, columnOf, myWorkArea, newWorkArea, ORDER_STEP, orderAfter, type WorkArea } from './model';

/** Deals the tasks out over the lists, the first lists getting most. */
function deal({ columns, cards }: WorkArea, tasks: number[]) {
  for (const [index, idTarea] of tasks.entries()) {
    const { idColumna = 0 } = columns[Math.floor((index / tasks.length) ** 1.3 * columns.length)] ?? {};
    cards.set(idTarea, { idColumna, orden: (index + 1) * ORDER_STEP });
  }
}

const cardsIn = ({ cards }: WorkArea, idColumna: number) =>
  [...cards]
    .flatMap(([idTarea, card]) => (card.idColumna === idColumna ? { idTarea, orden: card.orden } : []))
    .sort((a, b) => a.orden - b.orden);

const WORK = ['Medir', 'Dibujar', 'Presupuestar', 'Revisar', 'Encargar'];
const THINGS = [
  'la cubierta',
  'la escalera',
  'la cocina',
  'el embarcadero',
  'la carpintería',
  'el jardín',
  'la fachada',
  'los baños',
];

/** What a card tells of its task, made up from the id. */
const taskOf = (id: number) => ({
  idTarea: String(id),
  titulo: `${WORK[id % WORK.length]} ${THINGS[id % THINGS.length]}`,
  prioridad: { idPrioridad: 1 + ((id * 3) % 5) },
  estado: { idEstado: 1 + (id % 2) },
});

const CARD = { idAreaTrabajo: int, id: int };

export const workAreaCards: Feature = {
  seed(world: World) {
    for (const area of allWorkAreas(world).values())
      deal(
        area,
        Array.from({ length: 40 }, (_, i) => i + 1),
      );
  },
  methods: {
    areasTrabajo_getEntidadesDeIdAreaTrabajo: method(
      { idAreaTrabajo: int, idColumna: int },
      (call, { idAreaTrabajo, idColumna }) => ({
        arrayEntidades: cardsIn(myWorkArea(call, idAreaTrabajo), idColumna).map((card) => ({
          ...taskOf(card.idTarea),
          orden: card.orden,
        })),
      }),
    ),

    areasTrabajo_addEntidad: method(
      { ...CARD, idColumna: int, orden: optional(decimal) },
      (call, { idAreaTrabajo, id, idColumna, orden }) => {
        const area = myWorkArea(call, idAreaTrabajo, 'puedeInsertarEntidades');
        columnOf(area, idColumna);
        area.cards.set(id, { idColumna, orden: orden ?? orderAfter(cardsIn(area, idColumna)) });
      },
    ),

    areasTrabajo_delEntidad: method(CARD, (call, { idAreaTrabajo, id }) => {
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
  for (let index = 0; index < count; index++) {
    const idTarea = world.newId();
    area.cards.set(idTarea, { idColumna: columns[index % lists]?.idColumna ?? 0, orden: (index + 1) * ORDER_STEP });
  }
  allWorkAreas(world).set(area.idAreaTrabajo, area);
  return area.idAreaTrabajo;
}
