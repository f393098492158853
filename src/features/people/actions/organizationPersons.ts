import { onSessionEnd } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import type { Outcome, ServerAction } from '@/service/callServer';
import { getUsersInNetGroupToChat } from './users';

const FRESH_MS = 10_000;

let early: { outcome: Promise<Outcome>; at: number } | undefined;

onSessionEnd(() => {
  early = undefined;
});

const freshOutcome = () => (early && Date.now() - early.at < FRESH_MS ? early.outcome : undefined);

/** For whoever is about to open the organisation screen: thousands of persons can travel while the dock closes. */
export const prefetchOrganizationPersons = (): Thunk => (dispatch) => {
  if (!freshOutcome()) early = { outcome: dispatch(getUsersInNetGroupToChat()), at: Date.now() };
};

/** Takes over the fetch that was started ahead, once; otherwise it fetches. */
export const getOrganizationPersons = (): ServerAction => (dispatch) => {
  const outcome = freshOutcome() ?? dispatch(getUsersInNetGroupToChat());
  early = undefined;
  return outcome;
};
