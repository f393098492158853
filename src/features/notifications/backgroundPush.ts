/*
 * Turns a push received in the background into a local notice, or just remembers it if the system
 * has displayed it. It reads the credentials from the local store and needs no screen or app
 * state.
 */
import { getCredentials } from '@/core/LocalStore';
import type { PushMessage } from '@/platform/push';
import { withoutNulls } from '@/service/withoutNulls';
import { setDeliveredNotificationsPayload } from './delivered';
import { showLocalPushNotification } from './localNotification';
import type { PushPayloadRecord } from './records';

export function parsePayload(text: unknown): PushPayloadRecord | undefined {
  try {
    // JSON such as `0` or `null` parses without an error, hence the check for an object below.
    const payload: unknown = withoutNulls(JSON.parse(String(text)));
    return payload && typeof payload === 'object' ? payload : undefined;
  } catch {
    return undefined;
  }
}

/** Handles a push that arrives while the app is in the background or not running. It may run without any screen. */
export async function onMessageReceived(message: PushMessage): Promise<void> {
  const credentials = await getCredentials();
  if (!credentials?.idPersona || !message.data?.payload) return;
  // This must come before the notice is shown, or the person would see the same push twice.
  if (message.notification) return setDeliveredNotificationsPayload(message);

  const payload = parsePayload(message.data.payload);
  if (!payload) return;
  await showLocalPushNotification({ data: { ...payload, messageId: message.messageId }, isInBackground: true });
}
