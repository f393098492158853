/*
 * Loads the icon fonts, then marks the loading as over and tells the listeners.
 */
import { loadAsync } from 'expo-font';
import { createListeners } from './listeners';

export type LoadFonts = (iconFontFiles: Record<string, number>) => Promise<void>;
export type OnFontsLoaded = (listener: () => void) => () => void;

const listeners = createListeners<void>();
let loaded = false;

/** Roboto is the phone's own; only the icon fonts are loaded. */
export const loadFonts: LoadFonts = async (iconFontFiles) => {
  // One font's failure neither rejects nor stops the others: loaded turns true and the listeners
  // are told all the same.
  await Promise.allSettled(Object.entries(iconFontFiles).map(([family, file]) => loadAsync(family, file)));
  loaded = true;
  listeners.emit();
};

export const areFontsLoaded = () => loaded;

export const onFontsLoaded: OnFontsLoaded = listeners.add;
