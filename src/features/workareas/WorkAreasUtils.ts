import { sortByKeys } from '@/core/utils/sortByKeys';
import { deburr } from '@/core/utils/text/letters';
import type { WorkAreaRecord } from './records';

const permitted = (flag: keyof NonNullable<WorkAreaRecord['permisos']>) => (workArea?: WorkAreaRecord) =>
  !!workArea?.permisos?.[flag];

export const canEdit = permitted('puedeEditar');
export const canDelete = permitted('puedeEliminar');
export const canLeave = permitted('puedeAbandonar');
export const canAddItemToWorkArea = permitted('puedeInsertarEntidades');
export const canArchiveWorkArea = permitted('puedeArchivar');

/** Favourites first, then by name whatever its case and accents. */
export const sortWorkAreas = (workAreas: readonly WorkAreaRecord[]) =>
  sortByKeys(
    workAreas,
    ({ favorita }) => Number(!favorita),
    ({ nombre }) => deburr((nombre ?? '').toLocaleLowerCase()),
  );

export const shownColumns = (workArea?: WorkAreaRecord) =>
  workArea?.columnas?.filter(({ idColumna }) => workArea.idsColumnas?.[idColumna]) ?? [];

type Ordered = { orden?: number };

const ORDER_STEP = 65_536;

/** The `orden` of a card or a list that is put at `index` among the others. */
export function orderAt(others: readonly Ordered[], index: number): number {
  const [previous, next] = [others[index - 1], others[index]].map((other) => other && Number(other.orden ?? 0));
  if (next === undefined) return (previous ?? 0) + ORDER_STEP;
  return ((previous ?? 0) + next) / 2;
}

/** Those without `orden` come last. */
export const sortByOrder = <Item extends Ordered>(items: readonly Item[]) =>
  sortByKeys(items, ({ orden }) => (orden == null ? orden : Number(orden)));
