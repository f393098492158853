/*
 * Maps the platform's numeric codes for entities, link types and mood levels to icons, colours and
 * translated texts. Each lookup goes through a table keyed by the code and has its own answer for
 * a code that the table lacks. The special moods are built here too, with the level that the mood
 * table reserves for them, so they pass through the same lookups as the server's phrases.
 */
import type { MoodPhraseRecord } from '@/core/records';
import { type TextKey, t } from '@/i18n';
import type { GlyphName } from './icons/glyphs';
import type { IconDescriptor } from './icons/IconDescriptor';
import { AppColors } from './theme';

/** The kinds of things on the platform, as they travel in `idEntidad`. */
export const typeEntities = {
  red: 1,
  persona: 2,
  actividad: 3,
  comentario: 4,
  fichero: 5,
  formulario: 7,
  mensaje: 8,
  metaformulario: 9,
  calendario: 10,
  tarea: 11,
  entorno: 12,
  conversacion: 14,
  busqueda: 15,
  carpeta: 16,
  libreta: 17,
  pagina: 19,
  areaTrabajo: 20,
  almacen: 21,
  evento: 22,
  proveedor: 23,
  recursoAlmacen: 24,
  url: 25,
  llamadaTelefono: 26,
  temporizador: 27,
  chatSoporte: 28,
  audioRoom: 29,
  reunion: 30,
  brimelLink: 31,
  reciente: 32,
  ambitoIncidencia: 34,
  seccionIncidencia: 35,
  ticketIncidencia: 36,
  bovedaAlmacenClaves: 37,
  secretoAlmacenClaves: 38,
  reservaRecurso: 1000001,
  solicitudBajaPersona: 1000005,
  queryAreaTrabajo: 80002,
  contactoTelefono: 80006,
} as const;

export const linksTypes = { private: 2, public: 3, desktopIcon: 4 } as const;
export const idAccion = { abrir: 1, nuevo: 2, print: 3 } as const;
/**
 * Shared by the first entry of getSpecialMoods, so the exported id and the listed mood cannot
 * drift apart.
 */
export const idFraseEstadoAnimoBirthday = 386;

/**
 * Covers just some of the entities; the others get no icon at all from getEntityIcon.
 */
const GLYPHS: Record<number, GlyphName> = {
  [typeEntities.actividad]: 'file-lines',
  [typeEntities.comentario]: 'file-dashed-line',
  [typeEntities.almacen]: 'warehouse-full',
  [typeEntities.evento]: 'calendar-days',
  [typeEntities.fichero]: 'file',
  [typeEntities.ticketIncidencia]: 'bug',
  [typeEntities.persona]: 'user',
  [typeEntities.solicitudBajaPersona]: 'user',
  [typeEntities.tarea]: 'check',
  [typeEntities.reunion]: 'handshake',
  [typeEntities.bovedaAlmacenClaves]: 'treasure-chest',
  [typeEntities.secretoAlmacenClaves]: 'treasure-chest',
  [typeEntities.conversacion]: 'comment',
};

/**
 * Callers must cope with undefined: the default 0 has no glyph, nor has an entity such as `url`.
 */
export function getEntityIcon(idEntidad = 0): IconDescriptor | undefined {
  // Its icon belongs to another family, so it is answered before the table, whose names are all
  // returned as FontAwesome6Pro.
  if (idEntidad === typeEntities.red) return { type: 'Glyphicons', name: 'cluster' };
  const name = GLYPHS[idEntidad];
  return name ? { type: 'FontAwesome6Pro', name } : undefined;
}

const LINK_TEXTS: Record<number, TextKey> = {
  [linksTypes.private]: 'MSG_enlace_privado',
  [linksTypes.public]: 'MSG_enlace_publico',
  [linksTypes.desktopIcon]: 'MSG_enlace_icono_escritorio',
};

/**
 * An unknown or omitted type gives an empty text, so no translation is looked up without a key.
 */
export function getTextEntityLinkType(idTipo = 0): string {
  const key = LINK_TEXTS[idTipo];
  return key ? t(key) : '';
}

/**
 * Used both as a key of the mood table and as the level of the moods built below; the two must
 * stay equal for those moods to get their colour.
 */
const SPECIAL_LEVEL = 4;
const MOOD_LEVELS: Record<number, { color: string; glyph: GlyphName }> = {
  1: { color: AppColors.colorMoodGood, glyph: 'face-smile-beam' },
  2: { color: AppColors.colorMoodRegular, glyph: 'face-meh' },
  3: { color: AppColors.colorMoodBad, glyph: 'face-frown-open' },
  [SPECIAL_LEVEL]: { color: AppColors.colorMoodSpecial, glyph: 'user-crown' },
};

/**
 * A level outside the table, including the default 0, is black: 3 gives colorMoodBad, 9 gives
 * black.
 */
export function getMoodColor(nivel = 0): string {
  return MOOD_LEVELS[nivel]?.color ?? AppColors.black;
}

export function getMoodFontAwesomeIcon(nivel = 0): GlyphName {
  return MOOD_LEVELS[nivel]?.glyph ?? 'face-surprise';
}

/** Only the special moods have an icon of their own. */
export type Mood = MoodPhraseRecord & { icon?: IconDescriptor };

/** The moods that the app puts in front of the server's phrases. */
export function getSpecialMoods(): Mood[] {
  // The phrase is translated when the list is requested, not when the module loads.
  const special = (idFraseEstadoAnimo: number, key: TextKey, name: GlyphName): Mood => ({
    idFraseEstadoAnimo,
    frase: t(key),
    nivel: SPECIAL_LEVEL,
    icon: { type: 'font-awesome', name },
  });
  return [
    special(idFraseEstadoAnimoBirthday, 'MSG_hoy_es_mi_cumpleanos', 'birthday-cake'),
    special(387, 'MSG_hoy_es_mi_aniversario_en_la_organizacion', 'user-tie'),
    special(388, 'MSG_hoy_es_mi_santo', 'angel'),
  ];
}
