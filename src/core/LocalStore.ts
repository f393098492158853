import dayjs from 'dayjs';
import { device } from '@/platform/device';
import { AppConfig } from './AppConfig';
import { isSoundPerson } from './isSoundPerson';
import type { PersonRecord } from './records';
import { wipeCredentials } from './storage/credentials';
import { read, readFlag, readNumber, readText, remove, removeAll, removeAllBut, write } from './storage/database';
import { isUnsent, unsentStore } from './storage/unsent';
import { normalizeFileName } from './utils/TextUtils';

export { getCredentials, getUserCredentialsToRequest, setCredentials } from './storage/credentials';
export { initDatabase } from './storage/database';
export type { Credentials } from './storage/secure';
export { clearError, getError, type StoredErrorRecord, setError } from './storage/storedError';

type Id = number | string;

// The wipe

/** Forgets everything but the PIN. A session that expired by itself passes `keepWriting` to spare what is unsent. */
export async function clearDatabase({ keepWriting = false }: { keepWriting?: boolean } = {}) {
  if (keepWriting) removeAllBut(isUnsent);
  else removeAll();
  await wipeCredentials();
}

/** What belongs to the phone or to the session, which goes on under the other account. */
const KEPT_AT_SWITCH = [
  'isUserLogged',
  'user',
  'userLogged',
  'deviceToken',
  'isActiveFingerprint',
  'userAgent',
  'needDestroy',
  'lastTimeGetQuelvaImage',
  'currentMovie',
  'hideInfoLogin',
];

/** After an account switch. What is unsent stays: it is filed by person, and waits for theirs to return. */
export const forgetFormerPerson = () => removeAllBut((key) => isUnsent(key) || KEPT_AT_SWITCH.includes(key));

export const setNeedDestroyDatabase = () => write('needDestroy', Date.now());

/** Answers true once. */
export function getNeedDestroyDatabase() {
  const asked = Boolean(readNumber('needDestroy'));
  remove('needDestroy');
  return asked;
}

// The person and the device

export type UserLogged = { idPersona?: number; idEntornoPersona?: number; interno?: number };

/** A cached record that the app cannot start with is dropped, so that the server is asked instead. */
export function getUserData(): PersonRecord | undefined {
  const cached = read('user');
  if (isSoundPerson(cached)) return cached;
  remove('user');
}

export const setUserData = (user: PersonRecord) => write('user', user);
export const getUserLogged = () => read<UserLogged>('userLogged') ?? {};
export const setUserLogged = (login: { idPersona?: number; idEntorno?: number; interno?: number }) =>
  write('userLogged', { idPersona: login.idPersona, idEntornoPersona: login.idEntorno, interno: login.interno });
export const getDeviceToken = () => readText('deviceToken');
export const setDeviceToken = (token: string) => write('deviceToken', token);
export const isActiveFingerprint = () => readFlag('isActiveFingerprint');
export const setActiveFingerprint = ({ active }: { active?: boolean }) =>
  active ? write('isActiveFingerprint', true) : remove('isActiveFingerprint');

// Also kept in memory, or the call that closes the session would write it back after the wipe.
let userAgent: string | undefined;

export async function getUserAgent() {
  userAgent ||= readText('userAgent');
  if (!userAgent) {
    userAgent = await device.userAgent().catch(() => '');
    if (userAgent) write('userAgent', userAgent);
  }
  return `${userAgent || 'Unknown'} (${AppConfig.appName})`;
}

// Drafts of activities and messages

export type StoredDraft = { publicId: Id; idBorrador?: Id };
type DraftName = { idPersona: Id; id: Id };

const drafts = <Draft extends StoredDraft>() => unsentStore<Draft>('draft');

export const getDraft = <Draft extends StoredDraft>({ idPersona, id }: DraftName) => drafts<Draft>().get(idPersona, id);
export const getDrafts = <Draft extends StoredDraft>({ idPersona }: { idPersona: Id }) =>
  drafts<Draft>().all(idPersona);
export const setDraft = <Draft extends StoredDraft>({ idPersona, data }: { idPersona: Id; data: Draft }) =>
  drafts().set(idPersona, data.publicId, data);
export const deleteDraft = ({ idPersona, id }: DraftName) => drafts().remove(idPersona, id);

// Emojis

export type EmojiUse = { id: string; cont: number; timestamp: number };

export const getEmojisMoreUsed = () => read<EmojiUse[]>('emojis');

export function updateEmojisMoreUsed(id: string) {
  const uses = getEmojisMoreUsed() ?? [];
  const earlier = uses.find((use) => use.id === id);
  const latest = { id, cont: (earlier?.cont ?? 0) + 1, timestamp: Date.now() };
  write('emojis', earlier ? uses.map((use) => (use === earlier ? latest : use)) : [...uses, latest]);
}

export function refreshEmojisMoreUsed(statistics: Record<string, { id: string; count: number; timestamp?: number }>) {
  const used = Object.values(statistics).filter(({ timestamp }) => timestamp);
  write(
    'emojis',
    used.map(({ id, count, timestamp }) => ({ id, cont: count, timestamp })),
  );
}

// Chats

type StoredChat = { idChat?: Id; idTipoChat?: number; ultimaModificacionMS?: number };

const PRIVATE_AND_GROUP_CHATS: unknown[] = [1, 2];

export const getChatNameByKey = (idChat: Id) => readText(`chat.${idChat}`);

/** Remembers each chat's title in the form that names the folder of its files. */
export function setChatsKeysNames<Chat extends StoredChat>(chats: readonly Chat[], titleOf: (chat: Chat) => string) {
  for (const chat of chats) {
    const [key, name] = [`chat.${chat.idChat}`, normalizeFileName(titleOf(chat)).toLowerCase()];
    if (readText(key) !== name) write(key, name);
  }
}

export const getChatsToShareSelector = <Chat extends StoredChat>() => read<Chat[]>('chatsToShareSelector') ?? [];

export function setChatsToShareSelector(chats?: readonly StoredChat[] | null) {
  const newestFirst = (chats ?? [])
    .filter((chat) => PRIVATE_AND_GROUP_CHATS.includes(chat.idTipoChat))
    .sort((a, b) => (b.ultimaModificacionMS ?? 0) - (a.ultimaModificacionMS ?? 0));
  write('chatsToShareSelector', newestFirst.slice(0, 4));
}

// Files

type Dimensions = { width: number; height: number };

export const getFileDimension = (idFichero: Id) => read<Dimensions>(`fileDimension.${idFichero}`);
export const setFileDimension = ({ idFichero, dimensions }: { idFichero: Id; dimensions: Dimensions }) =>
  write(`fileDimension.${idFichero}`, dimensions);
export const getAudioData = (idFichero: Id) => ({
  position: readNumber(`audioPosition.${idFichero}`) || 0,
  duration: readNumber(`audioDuration.${idFichero}`) || 0,
});
export const setAudioPosition = ({ idFichero, position }: { idFichero: Id; position: number }) =>
  write(`audioPosition.${idFichero}`, position);
export const setAudioDuration = ({ idFichero, duration }: { idFichero: Id; duration: number }) =>
  write(`audioDuration.${idFichero}`, duration);

// How often each choice was made when filing an incidence

type Scope = { idAmbito: Id };

const counts = (key: string) => read<Record<string, number>>(key) ?? {};

function countUse(key: string, choice: Id) {
  const before = counts(key);
  write(key, { ...before, [choice]: (before[choice] ?? 0) + 1 });
}

export const getIncidenceScopeUsed = () => counts('incidenceScopeUsed');
export const setIncidenceScopeUsed = (scope: Scope) => countUse('incidenceScopeUsed', scope.idAmbito);
export const getIncidenceSectionUsed = () => counts('incidenceSectionUsed');
export const setIncidenceSectionUsed = ({ scope, section }: { scope: Scope; section: { idSeccion: Id } }) =>
  countUse('incidenceSectionUsed', `${scope.idAmbito}-${section.idSeccion}`);
export const getIncidenceClasificationUsed = () => counts('incidenceClasificationUsed');
export const setIncidenceClasificationUsed = (used: { scope: Scope; clasification: { valor: Id } }) =>
  countUse('incidenceClasificationUsed', `${used.scope.idAmbito}-${used.clasification.valor}`);

// What the home screen shows once an hour or once a day

const thisHour = () => dayjs().format('DD-MM-YYYY_HH');
const moodDay = () => dayjs().format('DD-MM-YYYY');

export const getLastTimeGetQuelvaImage = () => readNumber('lastTimeGetQuelvaImage') || undefined;
export const setLastTimeGetQuelvaImage = () => write('lastTimeGetQuelvaImage', Date.now());
export const setMoviePhrase = (quote: object) => write('currentMovie', { ...quote, dateStr: thisHour() });

export function getMoviePhrase<Quote extends object>() {
  const quote = read<Quote & { dateStr: string }>('currentMovie');
  return quote?.dateStr === thisHour() ? quote : undefined;
}

export const canShowInfoLogin = (strDate: string) => readText('hideInfoLogin') !== strDate;
export const setHideInfoLogin = ({ show, strDate = '' }: { show?: boolean; strDate?: string }) =>
  show ? remove('hideInfoLogin') : write('hideInfoLogin', strDate);
export const canShowUserMood = () => readText('hideUserMood') !== moodDay();
export const setHideUserMood = (show: boolean) => (show ? remove('hideUserMood') : write('hideUserMood', moodDay()));
