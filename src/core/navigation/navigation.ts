/*
 * Lets code outside the components move the app's stack, through the one container reference that
 * setNavigation stores. Every move ends in dispatch, which drops it silently while the container
 * is not ready. The functions that go back or cut first read the root stack and work out the
 * action from it.
 */
import { CommonActions, type NavigationContainerRef, StackActions } from '@react-navigation/native';
import type { Destination, RouteName, RouteParams } from './params';

type Navigation = NavigationContainerRef<RouteParams>;
type StackRoute = { key: string; name: string; params?: object };

let reference: Navigation | null = null;

export const getNavigation = () => reference;

export function setNavigation(navigation: Navigation | null) {
  reference = navigation;
}

/**
 * Empty until the container is ready, so callers need no check of their own.
 */
export const getStackRoutes = (): readonly StackRoute[] =>
  (reference?.isReady() && reference.getRootState()?.routes) || [];

function dispatch(action: Parameters<Navigation['dispatch']>[0]) {
  if (reference?.isReady()) reference.dispatch(action);
}

/** Opens a route, unless it is the one on top: then only its parameters change. */
export const navigate = (...[name, params]: Destination) => dispatch(CommonActions.navigate(name, params));

export const push = (...[name, params]: Destination) => dispatch(StackActions.push(name, params));

export const replace = (...[name, params]: Destination) => dispatch(StackActions.replace(name, params));

export const resetTo = (...[name, params]: Destination) =>
  dispatch(CommonActions.reset({ index: 0, routes: [{ name, params }] }));

export function goBack() {
  // The bottom route stays: with a single one this does nothing.
  if (getStackRoutes().length > 1) dispatch(StackActions.pop());
}

function popTo(matches: (route: StackRoute) => boolean) {
  const routes = getStackRoutes();
  // Takes the oldest match. With five routes and a match at index 1, 5 - 1 - 1 = 3 are popped. A
  // match on top moves nothing, and no match means one step back.
  const index = routes.findIndex(matches);
  if (index < 0) goBack();
  else if (index < routes.length - 1) dispatch(StackActions.pop(routes.length - 1 - index));
}

export const navigatePopTo = (name: RouteName) => popTo((route) => route.name === name);

export const navigatePopToByKey = (key: string) => popTo((route) => route.key === key);

/** Drops the oldest route of a name and all above it, and opens another in their place, in one transition. */
export function cutStackAt(cut: RouteName, ...[name, params]: Destination) {
  const routes = getStackRoutes();
  const index = routes.findIndex((route) => route.name === cut);
  // If the name is not in the stack, all routes are kept and the new one goes on top.
  const kept = index < 0 ? routes : routes.slice(0, index);
  dispatch(CommonActions.reset({ index: kept.length, routes: [...kept, { name, params }] }));
}

/** Closes every other screen, whatever its leave guard says. */
export function closeAllBut(names: readonly RouteName[]) {
  const routes = getStackRoutes();
  const kept = routes.filter((route) => names.some((name) => name === route.name));
  // With none to keep, the reset would have no route to show, so the stack stays as it is.
  if (kept.length === 0 || kept.length === routes.length) return;
  // useLeaveGuard reads the extra unguarded mark and lets the action pass without a question.
  const action = { ...CommonActions.reset({ index: kept.length - 1, routes: kept }), unguarded: true };
  dispatch(action);
}
