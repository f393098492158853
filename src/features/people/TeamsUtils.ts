/*
 * Holds the colours and pictures that can be chosen for a team, and turns the server's name of a
 * picture into the glyph to draw. Both lists of choices call `t` while the module loads, so their
 * labels keep the language that `t` answers in at that moment.
 */
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { t } from '@/i18n';

/** Teams store these very texts, so their spelling must stay. */
export const colors = {
  rojo: 'red',
  amarillo: 'rgb(255, 214, 0)',
  verde: '#25B174',
  azul: '#1E5F8E',
  celeste: '#428bca',
  blanco: 'white',
  violeta: '#7A00B3',
  alizarin: '#E84C3D',
  nubes: '#ECF0F1',
  gris: '#95A5A5',
  zanahoria: '#E77E22',
  medianoche: '#2D3E50',
  negro: '#000000',
} as const;

/**
 * The order here is the order of the list. White is in `colors` but is not among these choices, so
 * twelve of the thirteen colours are listed.
 */
export const availablesColors = [
  { text: t('MSG_rojo'), value: colors.rojo },
  { text: t('MSG_amarillo'), value: colors.amarillo },
  { text: t('MSG_verde'), value: colors.verde },
  { text: t('MSG_azul'), value: colors.azul },
  { text: t('MSG_celeste'), value: colors.celeste },
  { text: t('MSG_violeta'), value: colors.violeta },
  { text: t('MSG_alizarin'), value: colors.alizarin },
  { text: t('MSG_nubes'), value: colors.nubes },
  { text: t('MSG_gris'), value: colors.gris },
  { text: t('MSG_zanahoria'), value: colors.zanahoria },
  { text: t('MSG_medianoche'), value: colors.medianoche },
  { text: t('MSG_negro_COLOR'), value: colors.negro },
];

/** `value` is the server's name of the picture that the app draws as `glyph`. */
export const availablesIcons: { text: string; value: string; glyph: GlyphName }[] = [
  { text: t('MSG_usuario'), value: 'glyphicons-user', glyph: 'user' },
  { text: t('MSG_bandera'), value: 'glyphicons-flag', glyph: 'flag-alt' },
  { text: t('MSG_maleta'), value: 'glyphicons-briefcase', glyph: 'briefcase' },
  { text: t('MSG_torre'), value: 'glyphicons-tower', glyph: 'chess-rook-alt' },
  { text: t('MSG_fuego'), value: 'glyphicons-brightness-increase', glyph: 'fire' },
  { text: t('MSG_hoja'), value: 'glyphicons-leaf', glyph: 'leaf' },
  { text: t('MSG_marca'), value: 'glyphicons-map-marker', glyph: 'map-marker' },
  { text: t('MSG_llave_inglesa'), value: 'glyphicons-wrench', glyph: 'wrench' },
  { text: t('MSG_estrella'), value: 'glyphicons-star', glyph: 'star' },
];

/**
 * The name must match exactly: 'glyphicons-tower' gives 'chess-rook-alt'. A missing name, or one
 * that is not in the list, falls back to 'user', so callers always get a glyph.
 */
export const getIconName = (icono?: string): GlyphName =>
  availablesIcons.find(({ value }) => value === icono)?.glyph ?? 'user';
