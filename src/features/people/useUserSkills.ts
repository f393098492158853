import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';

/** Undefined until the person's skills have been fetched. */
export const useUserSkills = (idPersona: Id | undefined) =>
  useAppSelector(({ skills }) => (idPersona === undefined ? undefined : skills.skills[idPersona]));
