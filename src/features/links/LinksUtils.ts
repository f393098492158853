import { AppConfig } from '@/core/AppConfig';

const MENTION_MARK = 'abrir-ventana-personas#';

export const isManageableURL = (url: string) => AppConfig.manageableUrlPrefixes.some((base) => url.startsWith(base));

/** What follows the host of an address. */
export const linkSuffix = (url: string) => url.replace(/https?:\/\/[a-z\d.:-]+\//i, '');

/** The person's id in the suffix of a mention's link. */
export const checkIsNewMentionLink = (text?: string) => text?.split(MENTION_MARK)[1] ?? false;

export const typesEntities = {
  net: 1,
  person: 2,
  activity: 3,
  comment: 4,
  file: 5,
  message: 8,
  metaForm: 9,
  folder: 16,
  incidences: 36,
} as const;

export const linksTypes = { private: 2, public: 3, desktopIcon: 4 } as const;
