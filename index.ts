/*
 * Starts the app: `startUp` runs first, then the background push handler is set, and the root
 * component is registered last.
 */
import { AppContainer } from '@/app/AppContainer';
import { startUp } from '@/app/startUp';
import { AppConfig } from '@/core/AppConfig';
import { onMessageReceived } from '@/features/notifications/backgroundPush';
import { push } from '@/platform/push';
import { registerRoot } from '@/platform/registerRoot';

startUp();
push.setBackgroundHandler(onMessageReceived);
registerRoot(AppConfig.appName, AppContainer);
