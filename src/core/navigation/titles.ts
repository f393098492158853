/*
 * Makes header titles from route parameters. Texts are looked up when a title is asked for, not
 * when the route table is built.
 */
import { type TextKey, t } from '@/i18n';
import { sentenceCase } from '../utils/text/letters';
import type { HeaderParams } from './routeRow';

const LIST_TITLES: Partial<Record<string, TextKey>> = {
  files: 'MSG_archivos',
  mentions: 'MSG_menciones',
  likes: 'MSG_me_gusta',
  members: 'MSG_integrantes',
  usersTask: 'MSG_personas_asignadas_a_tarea__TAREA',
  filesForm: 'MVL_archivos_formulario',
  calls: 'MSG_llamadas',
};

/**
 * An empty title falls back to the key's text as well as a missing one.
 */
export const titleOr =
  (key: TextKey) =>
  ({ title }: HeaderParams) =>
    title || t(key);

export const capitalised =
  (...keys: TextKey[]) =>
  () =>
    sentenceCase(keys.map((key) => t(key)).join(' '));

export function listElementsTitle({ typeElement = '' }: HeaderParams) {
  // An unknown or missing typeElement has no key and gives an empty title.
  const key = LIST_TITLES[typeElement];
  return key ? t(key) : '';
}

export const notebookPageTitle = ({ notebookPage }: HeaderParams) =>
  t(notebookPage ? 'MSG_pagina' : 'MSG_nueva_pagina');
