import { type Feature, openMethod } from '../core/feature';
import { text } from '../core/params';
import { defineState } from '../core/world';

/** The newest version of the app, and the oldest that may still run. Tests raise them to ask for an update. */
export const releases = defineState(() => ({ latest: '4.5.7', oldestAllowed: '4.0.0' }));

const isOlder = (version: string, than: string) => version.localeCompare(than, 'en', { numeric: true }) < 0;

export const app: Feature = {
  methods: {
    apps_checkVersion: openMethod({ appVersion: text, appId: text }, ({ world }, { appVersion }) => {
      const { latest, oldestAllowed } = releases(world);
      return { version: latest, outdated: isOlder(appVersion, latest), deprecated: isOlder(appVersion, oldestAllowed) };
    }),

    // The log of calls is where reports are read.
    error_enviarInformeDeError: openMethod({ errorStr: text }, () => true),
  },
};
