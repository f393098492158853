/*
 * Builds the Expo configuration from environment variables that share one prefix. Expo calls the
 * exported function, `setting` reads and trims each variable, and the readers built on it turn the
 * text into addresses, ids and optional values. The settings end up in `extra.settings`, and
 * Android's link filters are derived from them too. Nothing is cached, so each call reads the
 * environment afresh. An unknown profile or a malformed host address throws, and then there is no
 * configuration at all.
 */
import { readFileSync } from 'node:fs';
import type { ExpoConfig } from 'expo/config';
import type { Connection, Profile, Settings } from './src/platform/settings';

/**
 * An unset variable and one that holds only blanks both give '', so callers choose defaults with
 * `||` and guard with `&&`; `??` would let the empty text through.
 */
const setting = (name: string) => process.env[`QUELVA_${name}`]?.trim() ?? '';

/**
 * Used in development for an address that names no port. The keys are also the middle of the
 * variable names: `SERVICE` is read from `SERVICE_URL` behind the common prefix.
 */
const DEVELOPMENT_PORTS = { SERVICE: 9090, SOCKET: 9091, FILES: 4000, WEB: 9080, SIGNING: 8443 };
type Host = keyof typeof DEVELOPMENT_PORTS;

/**
 * An unset profile counts as production, the stricter case, in which plain http is refused. The
 * comparison is exact, so "Beta" throws.
 */
function readProfile(): Profile {
  const profile = setting('PROFILE') || 'production';
  if (profile === 'production' || profile === 'beta' || profile === 'development') return profile;
  throw new Error(`QUELVA_PROFILE must be production, beta or development, not "${profile}"`);
}

/** A host that is not set stays empty, so that the app can be bundled without an installation. */
function readConnection(host: Host): Connection {
  // Returning early matters for an unset address, since the pattern further down would refuse it
  // and throw.
  const address = setting(`${host}_URL`);
  const isDevelopment = readProfile() === 'development';
  const usualPort = isDevelopment ? DEVELOPMENT_PORTS[host] : 443;
  if (!address) return { url: '', port: usualPort };
  const [, url, port] = /^(https?:\/\/[^/:]+)(?::(\d+))?\/?$/.exec(address) ?? [];
  if (!url || (url.startsWith('http:') && !isDevelopment)) {
    throw new Error(`QUELVA_${host}_URL must be https://host or https://host:port (http only in development)`);
  }
  return { url, port: Number(port ?? usualPort) };
}

function readOrigin(host: Host) {
  const { url, port } = readConnection(host);
  return { url: url && port !== 443 ? `${url}:${port}` : url };
}

/**
 * Each run of digits is an id, whatever stands between them: "12, 7;30" gives [12, 7, 30], and an
 * unset variable gives an empty list.
 */
const readIds = (name: string) => (setting(name).match(/\d+/g) ?? []).map(Number);

/**
 * Where a text is extended, `&&` keeps an unset variable empty, so no lone "/todayLowPhoto" or
 * "Bearer " results. Base addresses lose their final slash because paths are added to them,
 * whereas link prefixes are made to end in exactly one. The signing library is read from disk
 * here, so a wrong path throws while the configuration is evaluated.
 */
const readSettings = (): Settings => ({
  profile: readProfile(),
  appRegister: setting('APP_REGISTER'),
  backgroundImage: setting('PICTURES_URL') && `${setting('PICTURES_URL').replace(/\/$/, '')}/todayLowPhoto`,
  urlAndroidStore: setting('ANDROID_STORE_URL'),
  urlAppleStore: setting('APPLE_STORE_URL'),
  passwordApp: { appStoreId: setting('PASSWORD_APP_APPLE_ID'), playStoreId: setting('PASSWORD_APP_ANDROID_ID') },
  islandsSite: { spanish: setting('ISLANDS_URL_ES'), other: setting('ISLANDS_URL') },
  phoneApp: { appStoreId: setting('PHONE_APP_APPLE_ID'), playStoreId: setting('PHONE_APP_ANDROID_ID') },
  audioRoomsApp: {
    appStoreId: setting('AUDIO_ROOMS_APP_APPLE_ID'),
    playStoreId: setting('AUDIO_ROOMS_APP_ANDROID_ID'),
  },
  meetingApp: {
    appStoreId: setting('MEETING_APP_APPLE_ID'),
    playStoreId: setting('MEETING_APP_ANDROID_ID'),
    activity: setting('MEETING_APP_ACTIVITY') || `${setting('MEETING_APP_ANDROID_ID')}.MainActivity`,
  },
  idVotacion: setting(readProfile() === 'development' ? 'DEVELOPMENT_POLL_ID' : 'POLL_ID'),
  meetingUrlBase: setting('MEETING_URL').replace(/\/$/, ''),
  publicSiteUrl: setting('PUBLIC_SITE_URL').replace(/\/$/, ''),
  companyName: setting('COMPANY_NAME'),
  guestLegalNotice: setting('GUEST_LEGAL_NOTICE'),
  manageableUrlPrefixes: (setting('LINK_URLS').match(/[^\s,]+/g) ?? []).map((url) => url.replace(/\/?$/, '/')),
  spacerImageUrl: setting('SPACER_IMAGE_URL'),
  bearerAuthentication: setting('BEARER_TOKEN') && `Bearer ${setting('BEARER_TOKEN')}`,
  connectionWS: readConnection('SERVICE'),
  connectionSocket: readConnection('SOCKET'),
  connectionFiles: readConnection('FILES'),
  connectionWWW: readOrigin('WEB'),
  signingLibrary: setting('SIGNING_LIBRARY_FILE') && readFileSync(setting('SIGNING_LIBRARY_FILE'), 'utf8'),
  signingApp: { appStoreId: setting('SIGNING_APP_APPLE_ID'), playStoreId: setting('SIGNING_APP_ANDROID_ID') },
  connectionAutofirma: readOrigin('SIGNING'),
  idsUsersDevelopers: readIds('DEVELOPER_IDS'),
  idsUsersBoss: readIds('BOSS_IDS'),
});

/** Makes short links, and those of the platform's activation, recovery and invitation e-mails, open the app. */
function linkFilters() {
  const { connectionWWW, manageableUrlPrefixes } = readSettings();
  // Empty addresses must go first, because `new URL('')` throws. The set merges hosts that occur
  // twice, and `hostname` drops the port, so two addresses that differ only in port share one
  // filter.
  const hosts = new Set(
    [connectionWWW.url, ...manageableUrlPrefixes].filter(Boolean).map((url) => new URL(url).hostname),
  );
  // A host among the link prefixes opens the app for any path, even if it is the web host as well;
  // otherwise the web host is limited to the two paths. With no host configured the list is empty.
  return [...hosts].map((host) => ({
    action: 'VIEW',
    autoVerify: true,
    category: ['BROWSABLE', 'DEFAULT'],
    data: (manageableUrlPrefixes.some((url) => new URL(url).hostname === host)
      ? ['/']
      : ['/recuperarPassword', '/invitacionChat']
    ).map((pathPrefix) => ({ scheme: 'https', host, pathPrefix })),
  }));
}

const image = (name: string) => `./src/images/${name}.png`;

type Plugins = NonNullable<ExpoConfig['plugins']>;

/**
 * Both names point to the same picture; they exist because two senders look the icon up under
 * different names.
 */
const noticeIcon = (name: string) => ({ name, path: image('notification-icon'), type: 'small' });

const BRAND_BLUE = '#1479BB';

const PLUGINS: Plugins = [
  // The logo has the size and the place that it has on the app's own first screen.
  ['expo-splash-screen', { image: image('quelva_blanco'), imageWidth: 114, backgroundColor: BRAND_BLUE }],
  ['expo-audio', { enableBackgroundPlayback: true }],
  'expo-camera',
  ['expo-sharing', { android: { enabled: true, singleShareMimeTypes: ['*/*'], multipleShareMimeTypes: ['*/*'] } }],
  'expo-location',
  'expo-speech-recognition',
  [
    'react-native-notify-kit',
    {
      android: {
        // Large uploads go on in the background.
        foregroundService: { types: ['dataSync'] },
        // The first is for the app's own notices, the second for the pushes that the system displays.
        icons: [noticeIcon('ic_notificacion'), noticeIcon('notification_icon')],
      },
    },
  ],
];

/**
 * Added only when a Google services file is configured, since Firebase's Android setup depends on
 * that file.
 */
const FIREBASE_PLUGINS: Plugins = [
  '@react-native-firebase/app',
  '@react-native-firebase/crashlytics',
  ['@react-native-firebase/messaging', { android: { notificationIcon: image('notification-icon') } }],
];

/** Libraries ask for these on behalf of functions that this app never uses. */
const UNUSED_PERMISSIONS = [
  'android.permission.SYSTEM_ALERT_WINDOW',
  'android.permission.ACCESS_WIFI_STATE',
  'android.permission.ACCESS_NOTIFICATION_POLICY',
  'android.permission.DOWNLOAD_WITHOUT_NOTIFICATION',
  'android.permission.ACCESS_ADSERVICES_AD_ID',
  'android.permission.ACCESS_ADSERVICES_ATTRIBUTION',
  'com.google.android.gms.permission.AD_ID',
];

export default (): ExpoConfig => {
  // `undefined` makes Expo treat the file as not given, and the same value decides below whether
  // the Firebase plugins are included.
  const googleServicesFile = setting('GOOGLE_SERVICES_FILE') || undefined;
  // Without a build number `versionCode` is 1. Android refuses to install a lower code over a
  // higher one, so a build that is to replace another needs the variable. Clear text is allowed in
  // the same profile in which `readConnection` accepts http, and the two must stay in step.
  return {
    name: 'Quelva',
    slug: 'quelva',
    scheme: 'quelvaapp',
    platforms: ['android', 'web'],
    // What shows of the window while a screen slides or the keyboard moves.
    backgroundColor: '#FFFFFF',
    orientation: 'portrait',
    icon: image('icon'),
    android: {
      package: setting('ANDROID_PACKAGE') || 'com.quelva.app',
      versionCode: Number(setting('BUILD_NUMBER') || 1),
      adaptiveIcon: { foregroundImage: image('adaptive-icon'), backgroundColor: BRAND_BLUE },
      // A backup would carry the person's data and the widget's copy of the session off the phone.
      allowBackup: false,
      blockedPermissions: UNUSED_PERMISSIONS,
      googleServicesFile,
      intentFilters: linkFilters(),
    },
    web: { output: 'single' },
    experiments: setting('PAGE') === 'gallery' ? { baseUrl: '/gallery' } : {},
    plugins: [
      ...PLUGINS,
      ...(googleServicesFile ? FIREBASE_PLUGINS : []),
      './scripts/withIntents.cjs',
      './scripts/withUnfolding.cjs',
      ['./scripts/withClearText.cjs', { allowed: readProfile() === 'development' }],
    ],
    extra: { settings: readSettings() },
  };
};
