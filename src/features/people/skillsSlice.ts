/*
 * Holds the skill catalogue and the skills of each person fetched, the two lists that the skills
 * screen lays over each other.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import type { PersonSkillRecord, SkillRecord } from './records';

export interface SkillsState {
  /**
   * Null means not fetched yet; an empty array means that no skills are defined.
   */
  skillsByEntorno: SkillRecord[] | null;
  /** By person id, for each person fetched. */
  skills: Record<string, PersonSkillRecord[]>;
}

const initial: SkillsState = { skillsByEntorno: null, skills: {} };

export const skillsSlice = defineSlice(initial, 'SKILLS_RESET', {
  SKILLS_GET_SKILLS_SUCCESS: (_, { skills }: { skills: SkillRecord[] }) => ({ skillsByEntorno: skills }),
  // Copies the map and replaces one person's entry, leaving the others as they were.
  SKILLS_GET_USER_SUCCESS: (state, { idUser, skills }: { idUser: Id; skills: PersonSkillRecord[] }) => ({
    skills: { ...state.skills, [idUser]: skills },
  }),
});
