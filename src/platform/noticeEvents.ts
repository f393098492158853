import notifee, { type Event } from 'react-native-notify-kit';

// The library keeps a single background handler, so all who want presses on notices listen here.
const listeners: ((event: Event) => unknown)[] = [];
const tell = async (event: Event) => void (await Promise.allSettled(listeners.map(async (listen) => listen(event))));
notifee.onForegroundEvent(tell);
notifee.onBackgroundEvent(tell);

export const onNoticeEvent = (listener: (event: Event) => unknown) => void listeners.push(listener);
