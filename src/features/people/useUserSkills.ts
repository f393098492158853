import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';

/** Undefined until the person's skills have been fetched. */
export const useUserSkills = (idPersona: Id | null | undefined) =>
  useAppSelector(({ skills }) => (idPersona == null ? undefined : skills.skills[idPersona]));
