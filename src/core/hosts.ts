/*
 * Builds the base addresses of the servers from AppConfig.
 */
import { isIOS } from '@/platform/os';
import type { Connection } from '@/platform/settings';
import { AppConfig } from './AppConfig';

/**
 * iOS outside development gets the bare url, every other case url:port.
 */
const address = ({ url, port }: Connection) => (isIOS && !AppConfig.isDevMode ? url : `${url}:${port}`);

export const serviceHost = () => address(AppConfig.connectionWS);
export const filesHost = () => address(AppConfig.connectionFiles);
export const webHost = () => AppConfig.connectionWWW.url;
