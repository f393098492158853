import { AppConfig } from '@/core/AppConfig';

const MENTION_MARK = 'abrir-ventana-personas#';

export const isManageableURL = (url: string) => AppConfig.manageableUrlPrefixes.some((base) => url.startsWith(base));

/** What follows the host of an address. */
export const linkSuffix = (url: string) => url.replace(/https?:\/\/[a-z\d.:-]+\//i, '');

/** The person's id in the suffix of a mention's link. */
export const checkIsNewMentionLink = (text?: string) => text?.split(MENTION_MARK)[1] ?? false;
