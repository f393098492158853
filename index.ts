import { AppConfig } from '@/app/AppConfig';
import { AppContainer } from '@/app/AppContainer';
import { startUp } from '@/app/startUp';
import { onMessageReceived } from '@/notifications/backgroundPush';
import { push } from '@/platform/push';
import { registerRoot } from '@/platform/registerRoot';

startUp();
push.setBackgroundHandler(onMessageReceived);
registerRoot(AppConfig.appName, AppContainer);
