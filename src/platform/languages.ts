import { getLocales } from 'expo-localization';

/** The person's languages as tags such as "pt-BR", the most wanted first. */
export type PreferredLanguages = () => readonly string[];

export const preferredLanguages: PreferredLanguages = () => getLocales().map((locale) => locale.languageTag);
