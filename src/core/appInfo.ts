/*
 * Gathers the facts that identify this build and its platform, with the environment in lower case,
 * as "pro" for "PRO".
 */
import { device } from '@/platform/device';
import { os } from '@/platform/os';
import { AppConfig } from './AppConfig';

export const getAppInfo = () => ({
  appName: AppConfig.appName,
  appVersion: AppConfig.version,
  appRegister: AppConfig.appRegister,
  appBuild: device.buildNumber,
  appEnv: AppConfig.env.toLowerCase(),
  device: os,
});
