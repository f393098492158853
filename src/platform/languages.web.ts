/*
 * Hands over the browser's own language list, which is already ordered by preference.
 */
import type { PreferredLanguages } from './languages';

export const preferredLanguages: PreferredLanguages = () => navigator.languages;
