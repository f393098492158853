import notifee, { type Event } from 'react-native-notify-kit';
import { createListeners } from './listeners';

// The library keeps a single background handler, so all who want presses on notices listen here.
const listeners = createListeners<Event>();
notifee.onForegroundEvent(listeners.emit);
notifee.onBackgroundEvent(async (event) => listeners.emit(event));

export const onNoticeEvent = listeners.add;
