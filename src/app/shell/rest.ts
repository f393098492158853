// Everything that the splash, the login and the home can do without. A browser fetches it as one file, after them.

export { replyFromNotice } from '@/features/chats/replyFromNotice';
export { ArrivalChores } from '@/features/home/ArrivalChores';
export { IconsDesktop } from '@/features/home/desktop/IconsDesktop';
export { chooseAccount } from '@/features/home/dock/chooseAccount';
export { HomeIndicators } from '@/features/home/indicators/HomeIndicators';
export { LastActions } from '@/features/home/lastActions/LastActions';
export { routeLink } from '../links/targets';
export { screens } from '../navigation/screens';
export { manageSocketMessage } from '../socket/manageSocketMessage';
export { Overlays } from './Overlays';
