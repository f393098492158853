// Everything that the splash, the login and the home can do without. A browser fetches it as one file, after them.

export { replyFromNotice } from '@/features/chats/replyFromNotice';
export { IconsDesktop } from '@/features/home/desktop/IconsDesktop';
export { HomeIndicators } from '@/features/home/indicators/HomeIndicators';
export { LastActions } from '@/features/home/lastActions/LastActions';
export { routeLink } from '../links/targets';
export { screens } from '../navigation/screens';
export { manageSocketMessage } from '../socket/manageSocketMessage';
export { Overlays } from './Overlays';
