import { settings } from '@/platform/settings';
import manifest from '../../package.json';

const ENVIRONMENTS = { production: 'PRO', beta: 'BETA', development: 'DEV' } as const;

const { profile, ...installation } = settings;

/** Which installation the app talks to and how it presents itself. Fixed in the build. */
export const AppConfig = {
  ...installation,
  appName: 'QuelvaApp',
  version: manifest.version,
  env: ENVIRONMENTS[profile],
  isDevMode: profile === 'development',
  connectionSocket: { ...installation.connectionSocket, resource: 'socketQuelva' },
} as const;
