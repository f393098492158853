import { useDispatch, useSelector } from 'react-redux';
import type { PersonRecord } from '../records';
import type { Dispatch, RootState } from './store';

export const useAppDispatch = useDispatch as () => Dispatch;
export const useAppSelector = useSelector.withTypes<RootState>();

/** The signed-in person. */
export const useMe = () => useAppSelector(({ user }) => user.user);
export const useMyId = () => useAppSelector(({ user }) => user.user?.idPersona);

/** A person's state as last told, which may be newer than the record. */
export const usePersonState = ({ idPersona, estado }: PersonRecord) =>
  useAppSelector(({ users }) => users.usersGeneralStatus[String(idPersona)]) ?? estado;
