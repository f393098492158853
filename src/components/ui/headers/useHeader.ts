import { StackActions, useNavigation, useRoute } from '@react-navigation/native';
import { useLayoutEffect, useRef } from 'react';
import { shallowEqual } from 'react-redux';
import type { RouteRow } from '@/core/navigation/routeRow';
import { routes } from '@/core/navigation/routeTable';
import { type Header, routeOptions } from './routeOptions';

const ACTIONS = ['goToTop', 'toggleSidebar', 'openMenu'] as const;
const rows: Partial<Record<string, RouteRow>> = routes;

/**
 * Lays `header` over the row of the route that the caller is drawn in; one caller for each screen.
 * Its functions may be written inline: a press runs the newest one, and the header is not set again for them.
 */
export function useHeader(header: Header) {
  const navigation = useNavigation();
  const { name, params } = useRoute();
  const newest = useRef(header);
  const drawn = useRef<object>(undefined);

  useLayoutEffect(() => {
    newest.current = header;
    const looks = { ...header, ...Object.fromEntries(ACTIONS.map((key) => [key, !!header[key]])), params };
    if (shallowEqual(drawn.current, looks)) return;
    drawn.current = looks;
    const actions = Object.fromEntries(ACTIONS.map((key) => [key, header[key] && (() => newest.current[key]?.())]));
    const route = { params: params ?? {}, pop: () => navigation.dispatch(StackActions.pop()) };
    navigation.setOptions(routeOptions(rows[name] ?? ['back', null], route, { ...header, ...actions }));
  });
}
