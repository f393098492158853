import type { ListHandle } from '@/components/ui/screen/List';
import { createListeners } from '@/platform/listeners';
import type { WorkAreaColumnRecord, WorkAreaItemRecord } from '../records';
import { orderAt } from '../WorkAreasUtils';
import { cardAt, type Finger, type ListShape, listAt, type Strip, slotAt } from './dropTarget';

/** Stands in a list where the lifted card would land. */
export const GAP = 'gap';
export type BoardRow = WorkAreaItemRecord | typeof GAP;

export type Arrangement = {
  columns: readonly WorkAreaColumnRecord[];
  lists: Partial<Record<string, WorkAreaItemRecord[]>>;
};
type Place = { idColumna: number; index: number };

export type Drag = Arrangement & {
  item: WorkAreaItemRecord;
  from: Place;
  height: number;
  /** From the card's top left corner to the finger. */
  grip: Finger;
};

type ListMeasures = { top: number; height: number; scrollY: number; handle?: ListHandle<BoardRow> | null };

/** For a card that has not been drawn yet. */
const USUAL_HEIGHT = 150;

/**
 * The board while a finger holds a card: the arrangement of the moment it was lifted, which updates do not disturb,
 * and the slot that it is over. Layout and scroll events keep the measures, so a movement measures nothing.
 */
export class Repository {
  readonly strip: Strip = { pitch: 1, scrollX: 0 };
  readonly heights = new Map<string, number>();
  drag?: Drag;
  private slot?: Place & { rows: BoardRow[] };
  private readonly measures = new Map<number, ListMeasures>();
  private readonly listeners = createListeners<void>();

  readonly subscribe = this.listeners.add;

  measuresOf(idColumna: number): ListMeasures {
    const measures = this.measures.get(idColumna) ?? { top: 0, height: 0, scrollY: 0 };
    this.measures.set(idColumna, measures);
    return measures;
  }

  /** Nothing while no card is held. The lifted card stays among its list's rows, for that view holds the touch. */
  rowsOf = (idColumna: number): BoardRow[] | undefined =>
    this.slot?.idColumna === idColumna ? this.slot.rows : this.drag?.lists[idColumna];

  /** The list that the card is over. */
  get over() {
    return this.slot && this.measuresOf(this.slot.idColumna);
  }

  /** Lifts the card under the finger, if there is one. */
  lift(arrangement: Arrangement, finger: Finger): Drag | undefined {
    const position = listAt(this.strip, finger);
    const { idColumna = 0 } = arrangement.columns[position] ?? {};
    const items = arrangement.lists[idColumna] ?? [];
    const card = cardAt(this.shapeOf(idColumna, items), finger);
    const item = card && items[card.index];
    if (!item) return undefined;
    const grip = { x: finger.x + this.strip.scrollX - position * this.strip.pitch, y: finger.y - card.top };
    this.drag = { ...arrangement, item, from: { idColumna, index: card.index }, height: this.heightOf(item), grip };
    this.follow(finger);
    return this.drag;
  }

  follow(finger: Finger) {
    const { drag, slot } = this;
    const idColumna = drag?.columns[listAt(this.strip, finger)]?.idColumna;
    // A list that has not come has no neighbours to tell a place by.
    const items = idColumna === undefined ? undefined : drag?.lists[idColumna];
    if (!drag || idColumna === undefined || !items) return;
    const others = items.filter((item) => item !== drag.item);
    const index = slotAt(this.shapeOf(idColumna, others), finger.y - drag.grip.y);
    if (slot?.idColumna === idColumna && slot.index === index) return;
    const next = others[index];
    const at = next ? items.indexOf(next) : items.length;
    this.slot = { idColumna, index, rows: [...items.slice(0, at), GAP, ...items.slice(at)] };
    this.listeners.emit();
  }

  /** Where the card would go now; nothing while that is where it came from. */
  destination() {
    const { drag, slot } = this;
    if (!drag || !slot || (slot.idColumna === drag.from.idColumna && slot.index === drag.from.index)) return undefined;
    const others = drag.lists[slot.idColumna]?.filter((item) => item !== drag.item) ?? [];
    return { id: drag.item.idTarea, idColumna: slot.idColumna, orden: orderAt(others, slot.index) };
  }

  release() {
    this.drag = this.slot = undefined;
    this.listeners.emit();
  }

  private heightOf = ({ idTarea }: WorkAreaItemRecord) => this.heights.get(idTarea) ?? USUAL_HEIGHT;

  private shapeOf(idColumna: number, items: readonly WorkAreaItemRecord[]): ListShape {
    return { ...this.measuresOf(idColumna), heights: items.map(this.heightOf) };
  }
}
