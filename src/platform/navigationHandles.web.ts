import type { NavigationHandles } from './navigationHandles';
import { expose } from './twins';

export const offerNavigation = (handles: NavigationHandles) => void expose('navigation', handles);
