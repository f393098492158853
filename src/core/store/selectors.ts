import type { Id } from '../utils/sameId';
import { getStore } from './store';

// For code outside screens. Screens use `useAppSelector`, which redraws them.

const state = () => getStore().getState();

export const getUserFromStore = () => state().user.user ?? undefined;

export function getUserBasicCredentialFromStore() {
  const { idPersona, user, token, SESSION_ID } = state().user;
  return { idPersona: idPersona || user?.idPersona, token: token ?? undefined, SESSION_ID: SESSION_ID ?? undefined };
}

export const getChatsFromStore = () => state().chats.chats ?? [];

export const getChatFromStore = ({ idChat }: { idChat?: Id }) =>
  idChat ? getChatsFromStore().find((chat) => chat.idChat === String(idChat)) : undefined;

export const getUsersChatFromStore = () => state().chats.users;

export const getCalendarFromStore = (idCalendario: Id) => state().calendars.calendars?.[idCalendario];

export const getRouteNameFromStore = () => state().router.routeName ?? '';

export const getRouteDataFromStore = () => ({
  routeName: getRouteNameFromStore(),
  routeParams: state().router.params ?? undefined,
});

export const getAppVersionFromStore = () => state().app.version ?? undefined;
