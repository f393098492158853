import type { GlyphName } from '../icons/glyphs';
import type { IconDescriptor } from '../icons/IconDescriptor';
import { AppColors } from '../theme';
import { chooseOption } from './showActionSheet';

/** An entry of a menu that carries what it does. */
export type MenuEntry = { id?: string; name?: string; icon?: IconDescriptor; separator?: boolean; run?: () => unknown };

/** What `condition && entry` leaves when the entry is not offered. */
type Absent = false | null | undefined | 0 | '';

/** A bin is red in every menu. */
export const menuIcon = (glyph: GlyphName, look?: IconDescriptor): IconDescriptor => ({
  type: 'FontAwesome6Pro',
  name: glyph,
  color: glyph.startsWith('trash') ? AppColors.error : undefined,
  ...look,
});

export const option = (id: string, name: string, glyph: GlyphName, run: () => unknown, look?: IconDescriptor) => ({
  id,
  name,
  icon: menuIcon(glyph, look),
  run,
});

export const offered = <const Entry extends object>(entries: readonly (Entry | Absent)[]) =>
  entries.filter((entry) => !!entry);

/** Shows the entries in the sheet, and runs the one that is chosen. */
export async function offer(entries: readonly (MenuEntry | Absent)[]) {
  await (await chooseOption(offered(entries)))?.run?.();
}
