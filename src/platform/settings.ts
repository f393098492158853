import Constants from 'expo-constants';

export type Profile = 'production' | 'beta' | 'development';

/** `url` is a scheme and a host, without a port or a trailing slash. */
export type Connection = { url: string; port: number };

/** What tells one installation of the platform from another. */
export type Settings = {
  profile: Profile;
  appRegister: string;
  backgroundImage: string;
  urlAndroidStore: string;
  urlAppleStore: string;
  /** The store ids of the companion app that makes the calls. */
  phoneApp: { appStoreId: string; playStoreId: string };
  audioRoomsApp: Settings['phoneApp'];
  /** `activity` is the Android class that takes its links. */
  meetingApp: Settings['phoneApp'] & { activity: string };
  /** The poll about the day's picture; empty where there is none. */
  idVotacion: string;
  /** Of the companion app that keeps passwords. */
  passwordApp: { appStoreId: string; playStoreId: string };
  /** The two editions of the islands' tourism site, without a trailing slash. */
  islandsSite: { spanish: string; other: string };
  meetingUrlBase: string;
  /** The public web site with the help and policy pages, without a trailing slash. */
  publicSiteUrl: string;
  /** The legal name of the company that operates the platform. */
  companyName: string;
  /** The data-protection notice, in HTML, that a guest reads before registering. */
  guestLegalNotice: string;
  /** How the addresses begin that the app opens by itself: a scheme, a host and a closing slash. */
  manageableUrlPrefixes: readonly string[];
  /** The transparent picture with which some e-mails pad their tables. */
  spacerImageUrl: string;
  /** The whole value of the `authorization` header, for the few calls that are made without a session. */
  bearerAuthentication: string;
  connectionWS: Connection;
  connectionSocket: Connection;
  connectionFiles: Connection;
  connectionWWW: { url: string };
  /** The source of the signing app's page library. Without it that way of signing is not offered. */
  signingLibrary: string;
  signingApp: Settings['phoneApp'];
  connectionAutofirma: { url: string };
  idsUsersDevelopers: readonly number[];
  idsUsersBoss: readonly number[];
};

/** Put there by app.config.ts when the app is built. */
export const settings: Settings = Constants.expoConfig?.extra?.settings;
