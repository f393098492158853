/*
 * Keeps the list of teams. Changes to single teams are defined apart from the full load so that
 * their action types can be exported as a group.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { sameId } from '@/core/utils/sameId';
import type { TeamRecord } from './records';

export interface TeamsState {
  teams: TeamRecord[] | null;
}

const initial: TeamsState = { teams: null };

export const findTeam = (teams: TeamRecord[] | null, id: number) => teams?.find(({ idEquipo }) => sameId(idEquipo, id));

const teamChanges = {
  TEAMS_GET_TEAM_SUCCESS: (state, { team }: { team?: TeamRecord }) => {
    // Without a loaded list a single team is not stored, as a list of one would pass for the
    // complete one.
    if (!state.teams || !team) return state;
    const held = findTeam(state.teams, team.idEquipo);
    if (!held) return { teams: [...state.teams, team] };
    // Replaces the held team in its place and stamps it with the current time; a team that is new
    // to the list is appended without a stamp.
    return { teams: state.teams.map((each) => (each === held ? { ...team, ultimaModificacionMS: Date.now() } : each)) };
  },
  // A list that was never loaded stays null rather than becoming empty.
  TEAMS_DELETE_TEAM_SUCCESS: ({ teams }, deleted: { idEquipo: number }) => ({
    teams: teams?.filter(({ idEquipo }) => !sameId(idEquipo, deleted.idEquipo)) ?? null,
  }),
} satisfies Cases<typeof initial>;

export const teamsSlice = defineSlice(initial, 'TEAMS_RESET', {
  ...teamChanges,
  TEAMS_GET_TEAMS_SUCCESS: (_, { teams }: { teams: TeamRecord[] }) => ({ teams }),
});

/**
 * Leaves out the full load and the reset, which are not changes to a single team.
 */
export const TEAM_CHANGES = typesOf(teamChanges);
