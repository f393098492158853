/*
 * Holds who is signed in: token, person id, session id, the person's record and the security
 * settings. A sign-in that needs a second factor stores its credentials at once, and other data
 * arrives through `withPerson` when the record is loaded. Profile and security reducers are spread
 * in last, so they work on the same state.
 */
import type { PersonRecord } from '@/core/records';
import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import { profileCases } from './profileCases';
import type { UserState } from './records';
import { securityCases } from './securityCases';

type Session = { token?: string; idPersona?: number; SESSION_ID?: UserState['SESSION_ID'] };

type LoginSuccess = Session & { necesitaDobleFactor?: unknown; TOKEN_ID?: Id; updateLoginFormLocalstore?: boolean };

const initial: UserState = {
  token: null,
  idPersona: null,
  SESSION_ID: null,
  user: null,
  loggedUser: null,
  userDefaults: null,
  hasDoubleFactor: null,
  doubleFactorDevices: null,
};

/**
 * Fields absent from the answer keep their stored value, so a record that comes without a token
 * doesn't sign the person out. The record is the exception: a missing `user` becomes null.
 */
const withPerson = (state: UserState, { user, token, SESSION_ID, idPersona }: Session & { user?: PersonRecord }) => ({
  loggedUser: true,
  user: user ?? null,
  token: token ?? state.token,
  SESSION_ID: SESSION_ID ?? state.SESSION_ID,
  idPersona: idPersona ?? state.idPersona,
});

export const userSlice = defineSlice(initial, 'USER_RESET', {
  /** A plain sign-in changes nothing here: it counts once the person's record has come. */
  USER_LOGIN_SUCCESS: (state, login: LoginSuccess) => {
    // A second factor counts only together with its `TOKEN_ID`; `updateLoginFormLocalstore` is
    // enough by itself.
    if (!(login.necesitaDobleFactor && login.TOKEN_ID) && !login.updateLoginFormLocalstore) return state;
    // Unlike in `withPerson`, a missing token or person id clears the stored one. Only
    // `SESSION_ID` falls back to the state.
    const { token = null, idPersona = null, SESSION_ID = state.SESSION_ID } = login;
    return { token, idPersona, SESSION_ID, loggedUser: true };
  },
  // Only the flag changes; the token and the record stay in the state until another action clears
  // them.
  USER_LOGOUT: () => ({ loggedUser: false }),
  USER_GET_DATA_SUCCESS: withPerson,
  USER_SET_USER_DATA: withPerson,
  /** Only a definite refusal comes here; see `getUserData`. */
  USER_GET_DATA_ERROR: () => ({ user: null }),
  ...profileCases,
  ...securityCases,
});
