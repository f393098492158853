// Everything that the splash, the login and the home can do without. A browser fetches it as one file, after them.

export { DesktopTab, LastActionsTab } from '@/features/home/screens/sideTabs';
export { screens } from '../navigation/screens';
export { manageSocketMessage } from '../socket/manageSocketMessage';
export { Overlays } from './Overlays';
