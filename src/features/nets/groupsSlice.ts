/*
 * Keeps the groups of nets in the store, along with their members and the groups of single
 * persons. Each case returns only the part it replaces, copying the map so that entries of other
 * nets survive. The cases that alter `groups` are kept in an object of their own, so that their
 * action types can be exported as `GROUP_CHANGES`.
 */
import type { PersonRecord } from '@/core/records';
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { ById, GroupRecord } from './records';

export interface GroupsState {
  /** Both by net. */
  groups: ById<GroupRecord[]> | null;
  groupsToCalendar: ById<GroupRecord[]> | null;
  /** By "net:group"; group 0 is the whole net. */
  netGroupMembers: ById<PersonRecord[]> | null;
  /** By "net:person". */
  netGroupByUser: ById<GroupRecord[]> | null;
}

const initial: GroupsState = {
  groups: null,
  groupsToCalendar: null,
  netGroupMembers: null,
  netGroupByUser: null,
};

type NetGroups = { idNet: Id; groups: GroupRecord[] };

/**
 * Rebuilds the groups of one net. If they were not loaded, the same state object comes back, so no
 * partial list is made up.
 */
function change(state: GroupsState, idNet: Id, rebuild: (groups: GroupRecord[]) => GroupRecord[]) {
  const groups = state.groups?.[idNet];
  return groups ? { groups: { ...state.groups, [idNet]: rebuild(groups) } } : state;
}

const groupChanges = {
  GROUPS_GET_SUCCESS: (state, { idNet, groups }: NetGroups) => ({
    groups: { ...state.groups, [idNet]: groups },
  }),
  // The flag is inverted: muting stores `notificaciones` as false.
  GROUPS_MUTE_SUCCESS: (state, { idNet, idGroup, mute }: { idNet: Id; idGroup: Id; mute: boolean }) =>
    change(state, idNet, (groups) =>
      groups.map((group) => (sameId(group.idGrupo, idGroup) ? { ...group, notificaciones: !mute } : group)),
    ),
  // `idsGrupos` is the new order as text. With groups 1, 2 and 3, '3,1' gives 3, 1: a group not
  // named drops out, and an id without a group is skipped.
  GROUPS_SORT_GROUPS_SUCCESS: (state, { idRed, idsGrupos }: { idRed: Id; idsGrupos: string }) =>
    change(state, idRed, (groups) =>
      idsGrupos.split(',').flatMap((id) => groups.find((group) => sameId(group.idGrupo, id)) ?? []),
    ),
} satisfies Cases<typeof initial>;

export const groupsSlice = defineSlice(initial, 'GROUPS_RESET', {
  ...groupChanges,
  GROUPS_GET_GROUPS_TO_CALENDAR_SUCCESS: (state, { idNet, groups }: NetGroups) => ({
    groupsToCalendar: { ...state.groupsToCalendar, [idNet]: groups },
  }),
  // Net 7 with group 0 is stored under "7:0"; readers must build the same key.
  GROUPS_GET_MEMBERS_SUCCESS: (state, data: { idRed: Id; idGrupo: Id; members: PersonRecord[] }) => ({
    netGroupMembers: { ...state.netGroupMembers, [`${data.idRed}:${data.idGrupo}`]: data.members },
  }),
  GROUPS_GET_GROUPS_BY_USER_SUCCESS: (state, data: { idRed: Id; idUser?: Id; groups: GroupRecord[] }) => ({
    netGroupByUser: { ...state.netGroupByUser, [`${data.idRed}:${data.idUser}`]: data.groups },
  }),
});

export const GROUP_CHANGES = typesOf(groupChanges);
