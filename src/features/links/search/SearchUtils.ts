/*
 * Holds the rules of the search that need no component: the categories on offer, the line saying
 * where a hit lies, the splitting of a text for highlighting and the opening of a hit. What they
 * share is the hit's `idEntidad`, on which most of the choices turn. A notebook arrives as a net
 * of a special type, so `isNotebook` is asked before the general case for nets.
 */
import { typeEntities as kinds } from '@/components/ui/EntitiesUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { push } from '@/core/navigation/navigation';
import { sanitizeTextToSearch } from '@/core/utils/TextUtils';
import { sentenceCase } from '@/core/utils/text/letters';
import { type TextKey, t } from '@/i18n';
import { DONE, type ServerAction } from '@/service/callServer';
import { openEntity } from '../decodeLink';
import type { SearchResultRecord } from './records';

const NOTEBOOK_NET = 9;

/**
 * The icon family follows from the glyph: `cluster` and `paperclip` belong to Glyphicons, the rest
 * to FontAwesome. Names are translated when this module loads, not on each render.
 */
const category = (id: number, key: TextKey, name: GlyphName) => {
  const icon: IconDescriptor = {
    type: name === 'cluster' || name === 'paperclip' ? 'Glyphicons' : 'FontAwesome',
    name,
  };
  return { id, name: sentenceCase(t(key)), icon };
};

/**
 * Id 0 is also the default of `idEntidad` in `searchInNetGroup`, so this category sets no limit by
 * kind.
 */
export const ALL_KINDS = category(0, 'MSG_todo', 'asterisk');

export const searchSelectorOptions = [
  ALL_KINDS,
  category(kinds.red, 'MSG_redes', 'cluster'),
  category(kinds.persona, 'MSG_personas', 'users'),
  category(kinds.actividad, 'MSG_actividades', 'file-alt'),
  category(kinds.fichero, 'MSG_archivos', 'paperclip'),
  category(kinds.mensaje, 'MSG_mensajes', 'envelope'),
  category(kinds.tarea, 'MSG_tareas', 'check'),
  category(kinds.pagina, 'MSG_paginas_de_libretas', 'sticky-note'),
];

export const isNotebook = ({ idEntidad, red }: SearchResultRecord) =>
  idEntidad === kinds.red && Number(red?.tipoRed?.idTipoRed) === NOTEBOOK_NET;

/**
 * Lists the places from the outermost inwards. Entries may be undefined or false, and
 * `getPosition` filters those out before joining.
 */
function placeOf({ idEntidad, red, grupo, fichero, entorno }: SearchResultRecord) {
  // A file attached to a message is placed by the message's subject, so this precedes the general
  // handling of files.
  if (idEntidad === kinds.fichero && fichero?.idMensaje)
    return [`${t('MSG_mensaje_privado')}: ${fichero.asunto ?? ''}`];
  if (idEntidad === kinds.mensaje) return [t('MSG_mensajes')];
  if (idEntidad === kinds.persona) return [t('MSG_personas'), entorno?.nombre];
  if (idEntidad === kinds.red) return [entorno?.nombre];
  if (idEntidad !== kinds.actividad && idEntidad !== kinds.tarea && idEntidad !== kinds.fichero) return [];
  // An id of -1 means no net, so its names are dropped. For a net B in environment A with group
  // -1, the result is A and B, and `false` for the group.
  const net = Number(red?.idRed) === -1 ? undefined : red;
  return [net?.entorno?.nombre, net?.nombre, Number(grupo?.idGrupo) !== -1 && grupo?.nombre];
}

export const getPosition = (hit: SearchResultRecord) => placeOf(hit).filter(Boolean).join('  >  ');

/** The text in pieces: those at odd places hold what was searched, whatever their case and accents. */
export function splitAtMatches(text: string, searched: string): string[] {
  const needle = sanitizeTextToSearch(searched);
  if (!needle) return [text];
  // Folding may change a letter's length, so each folded letter remembers where it came from.
  const letters = text.split('').map((letter) => (letter === ' ' ? letter : sanitizeTextToSearch(letter)));
  // Maps each place in the folded text to its letter in the original. If the second letter folded
  // into two, the origins would begin 0, 1, 1, 2.
  const origins = letters.flatMap((letter, index) => letter.split('').map(() => index));
  const folded = letters.join('');
  const pieces: string[] = [];
  let taken = 0;
  for (let at = folded.indexOf(needle); at >= 0; at = folded.indexOf(needle, at + needle.length)) {
    // Searching "mio" in "Camión" finds it at 2, so start is 2 and end is 4 + 1 = 5, giving "Ca",
    // "mió" and "n". The `max` matters when two matches fall in one letter that folded into
    // several: the second starts at `taken`, so no text is repeated.
    const [start, end] = [Math.max(origins[at] ?? 0, taken), (origins[at + needle.length - 1] ?? 0) + 1];
    // Pushes two pieces at a time, plain then match, even if one is empty; this is what keeps the
    // matches at odd places.
    pieces.push(text.slice(taken, start), text.slice(start, end));
    taken = end;
  }
  return [...pieces, text.slice(taken)];
}

/**
 * Most kinds go through `openEntity`, whose outcome is returned to the caller. Activities and
 * people are pushed directly, which gives no outcome, so `DONE` answers for them.
 */
export const goToElement =
  (hit: SearchResultRecord): ServerAction =>
  async (dispatch) => {
    const { id, idEntidad, persona, fichero, red } = hit;
    if (isNotebook(hit)) return dispatch(openEntity({ tipo: 'libreta', idLibreta: red?.idRed }));
    if (idEntidad === kinds.red) return dispatch(openEntity({ tipo: 'red', idRed: red?.idRed }));
    if (idEntidad === kinds.fichero) return dispatch(openEntity({ tipo: 'fichero', idFichero: fichero?.idFichero }));
    if (idEntidad === kinds.tarea) return dispatch(openEntity({ tipo: 'tarea', idTarea: id }));
    if (idEntidad === kinds.pagina) return dispatch(openEntity({ tipo: 'pagina', idPagina: id }));
    if (idEntidad === kinds.mensaje) return dispatch(openEntity({ tipo: 'mensaje', idMensaje: id }));
    if (idEntidad === kinds.actividad) push('activities', { idActivity: id });
    if (idEntidad === kinds.persona && persona) push('userInfo', { currentUser: persona });
    return DONE;
  };
