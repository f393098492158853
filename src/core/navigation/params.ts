import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import type { routes } from './routeTable';

export type TableRouteName = keyof typeof routes;
export type RouteName = TableRouteName | 'splash' | 'home';

/**
 * A screen that takes parameters declares them in its own file:
 *
 *     declare module '@/core/navigation/params' {
 *       interface DeclaredParams { userInfo: { user: PersonRecord } }
 *     }
 *
 * Parameters live in memory only, so they may hold whole records and functions.
 */
// biome-ignore lint/suspicious/noEmptyInterface: screens add their routes to it
export interface DeclaredParams {}

export type RouteParams = {
  [Name in RouteName]: Name extends keyof DeclaredParams ? DeclaredParams[Name] : Record<string, unknown> | undefined;
};

export type ScreenProps<Name extends RouteName> = NativeStackScreenProps<RouteParams, Name>;

/** A route's name with its parameters, which may be left out where the screen needs none. */
export type Destination<Name extends RouteName = RouteName> = Name extends unknown
  ? undefined extends RouteParams[Name]
    ? [name: Name, params?: RouteParams[Name]]
    : [name: Name, params: RouteParams[Name]]
  : never;
