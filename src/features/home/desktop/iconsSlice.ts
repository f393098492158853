/*
 * Holds the desktop's icons twice over: a map of records, and the ordered ids that each level
 * shows. A full load builds both from one list, and the smaller changes edit them without asking
 * the server. Reducers return the same state when the icon is unknown, so a change that arrives by
 * push and by answer does its work once.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { DesktopIconRecord } from './records';

interface IconsState {
  /** Every icon by `idIcono`, also those inside folders. */
  icons: Partial<Record<string, DesktopIconRecord>>;
  /** The ids that each level shows, in the server's order: a folder's under its id. Null until the first load. */
  levels: Partial<Record<string, Id[]>> | null;
}

export const DESKTOP = 'desktop';

const initial: IconsState = { icons: {}, levels: null };

/**
 * A missing, empty or zero folder id means the desktop, also as the string '0'; 12 gives the level
 * '12'.
 */
export const levelOf = ({ idCarpeta }: DesktopIconRecord) =>
  idCarpeta && idCarpeta !== '0' ? String(idCarpeta) : DESKTOP;

function change(state: IconsState, icon: DesktopIconRecord | undefined, fields: Partial<DesktopIconRecord>) {
  return icon ? { icons: { ...state.icons, [icon.idIcono]: { ...icon, ...fields } } } : state;
}

const levelsWithout = (levels: IconsState['levels'], idIcon: Id): Partial<Record<string, Id[]>> =>
  Object.fromEntries(
    Object.entries(levels ?? {}).map(([level, ids = []]) => [level, ids.filter((id) => !sameId(id, idIcon))]),
  );

function takeOut(state: IconsState, { idIcon }: { idIcon: Id }) {
  if (!state.levels || !state.icons[idIcon]) return state;
  const { [idIcon]: _, ...icons } = state.icons;
  // The id leaves the level that lists it, and if it was a folder, its own level goes too.
  const { [idIcon]: __, ...levels } = levelsWithout(state.levels, idIcon);
  return { icons, levels };
}

/** A push may have brought it to the desktop already. */
function moveToDesktop(state: IconsState, { idIcon }: { idIcon: Id }) {
  const icon = state.icons[idIcon];
  if (!state.levels || !icon || levelOf(icon) === DESKTOP) return state;
  // Taking the id out of all levels before appending it keeps it from being listed twice.
  const levels = levelsWithout(state.levels, idIcon);
  return {
    ...change(state, icon, { idCarpeta: undefined }),
    levels: { ...levels, [DESKTOP]: [...(levels[DESKTOP] ?? []), icon.idIcono] },
  };
}

const iconChanges = {
  // Replaces the record alone: an unknown icon is not added, and the levels stay as they are.
  ICONS_UPDATE_ICONS_SUCCESS: (state, { icons: [icon] }: { icons: DesktopIconRecord[] }) =>
    icon && state.icons[icon.idIcono] ? { icons: { ...state.icons, [icon.idIcono]: icon } } : state,
  ICONS_DELETE_SUCCESS: takeOut,
  ICONS_DELETED_ICON_SOCKET: takeOut,
  ICONS_MOVE_ICON_OUT_FOLDER: moveToDesktop,
} satisfies Cases<typeof initial>;

export const iconsSlice = defineSlice(initial, 'ICONS_RESET', {
  ...iconChanges,
  ICONS_GET_SUCCESS: (_, { icons }: { icons: DesktopIconRecord[] }) => {
    // The desktop's level exists even when no icon came, which tells an empty desktop from one not
    // loaded yet.
    const levels: Record<string, Id[]> = { [DESKTOP]: [] };
    for (const icon of icons) {
      const level = levelOf(icon);
      levels[level] ??= [];
      levels[level].push(icon.idIcono);
    }
    return { icons: Object.fromEntries(icons.map((icon) => [icon.idIcono, icon])), levels };
  },
  ICONS_ANIMATE_ICON: (state, { idIcon, animate }: { idIcon: Id; animate: boolean }) =>
    change(state, state.icons[idIcon], { animate }),
});

export const ICON_CHANGES = typesOf(iconChanges);
