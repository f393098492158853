import { getStore } from './store';

// For code outside screens. Screens use `useAppSelector`, which redraws them.

const state = () => getStore().getState();

export const getUserFromStore = () => state().user.user ?? undefined;

export function getUserBasicCredentialFromStore() {
  const { idPersona, user, token, SESSION_ID } = state().user;
  return { idPersona: idPersona || user?.idPersona, token: token ?? undefined, SESSION_ID: SESSION_ID ?? undefined };
}

export const getRouteNameFromStore = () => state().router.routeName ?? '';
