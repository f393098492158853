/*
 * Gives the editor and the web view the same sample HTML, and opens the log as the developer.
 */
import type { Rows } from '../row';

const html = '<p>Hola, <b>equipo</b>: <a href="https://example.org">el plan</a></p>';

export const shared = {
  textEditor: { params: () => ({ initHTML: html, canMention: true, canAddImages: true, onClose() {} }) },
  webViewContent: { params: () => ({ text: html }) },
  log: { as: 'developer' },
} satisfies Rows;
