import { useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { findPerson } from './usersSlice';

/** The directory's record of a person, if it holds one. */
export const useUserInfo = (idPersona: Id | undefined) =>
  useAppSelector(({ users }) => findPerson(users.users ?? users.sigleUsers, idPersona));
