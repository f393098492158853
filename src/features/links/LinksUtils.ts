import { AppConfig } from '@/core/AppConfig';

export const isManageableURL = (url: string) => AppConfig.manageableUrlPrefixes.some((base) => url.startsWith(base));

/** What follows the host of an address. */
export const linkSuffix = (url: string) => url.replace(/https?:\/\/[a-z\d.:-]+\//i, '');
