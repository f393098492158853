import { type Feature, method, openMethod } from '../../core/feature';
import { int, optional, text } from '../../core/params';
import { defineState, type World } from '../../core/world';

export type SentPush = { deviceToken: string; idPersona: number; messageId: string; data: { payload: string } };

/** The push tokens of devices, and whose they are. */
export const pushDevices = defineState(() => new Map<string, number>());

/** Everything handed to the push service, oldest first. */
export const sentPushes = defineState((): SentPush[] => []);

/** Sends a data-only push to those persons' devices. An app in the foreground shows none. */
export function sendPush(world: World, recipients: Iterable<number>, payload: object) {
  const audience = new Set(recipients);
  for (const [deviceToken, idPersona] of pushDevices(world)) {
    if (!audience.has(idPersona)) continue;
    const data = { payload: JSON.stringify(payload) };
    sentPushes(world).push({ deviceToken, idPersona, messageId: `push-${world.newId()}`, data });
  }
}

export const pushService: Feature = {
  methods: {
    android_registerDevice: method(
      { deviceToken: text, deviceInfo: optional(text) },
      ({ world, me }, { deviceToken }) => {
        pushDevices(world).set(deviceToken, me.idPersona);
      },
    ),
    android_deleteDevice: method({ deviceToken: optional(text) }, ({ world, session }, { deviceToken = '' }) => {
      if (session.persons.has(pushDevices(world).get(deviceToken) ?? 0)) pushDevices(world).delete(deviceToken);
    }),

    /** A browser has no push service: while its page is hidden it asks here. The device's token is its proof. */
    pushService: openMethod({ deviceToken: text, after: optional(int) }, ({ world }, { deviceToken, after }) => {
      const all = sentPushes(world);
      return {
        pushes: all.slice(after ?? all.length).filter((push) => push.deviceToken === deviceToken),
        after: all.length,
      };
    }),
  },
};
