import robotoItalic from '@fontsource-variable/roboto/files/roboto-latin-wght-italic.woff2';
import roboto from '@fontsource-variable/roboto/files/roboto-latin-wght-normal.woff2';
import type { LoadFonts, OnFontsLoaded } from './fonts';

/** In the web build an asset is its address. */
const face = (family: string, file: number, more: string) =>
  `@font-face{font-family:"${family}";src:url("${file}");${more}}`;

/**
 * Texts and inputs without a family ask for the system's font, which on a phone is Roboto. A browser downloads each
 * file when it first draws with it.
 */
export const loadFonts: LoadFonts = async (iconFontFiles) => {
  const style = document.createElement('style');
  style.textContent = [
    ...['Roboto', 'Segoe UI'].flatMap((family) => [
      face(family, roboto, 'font-weight:100 900;font-display:swap'),
      face(family, robotoItalic, 'font-weight:100 900;font-style:italic;font-display:swap'),
    ]),
    face('sans-serif-medium', roboto, 'font-weight:500;font-display:swap'),
    ...Object.entries(iconFontFiles).map(([family, file]) => face(family, file, 'font-display:block')),
  ].join('\n');
  document.head.append(style);
  // Nearly every screen draws with these, so they set out before it does.
  await Promise.allSettled(['Roboto', 'icons-regular'].map((family) => document.fonts?.load(`14px ${family}`)));
};

/** A browser redraws by itself when a font arrives. */
export const areFontsLoaded = () => true;
export const onFontsLoaded: OnFontsLoaded = () => () => {};
