/*
 * Exposes the handles under `navigation` and ties the dismiss key to `goBack`.
 */
import { leaveByKey } from './dismissKey.web';
import type { NavigationHandles } from './navigationHandles';
import { expose } from './twins';

export function offerNavigation(handles: NavigationHandles) {
  expose('navigation', handles);
  leaveByKey(() => handles.goBack());
}
