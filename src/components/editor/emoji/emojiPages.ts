/*
 * Lists the picker's pages in the order of their tabs, each with its icon and its label's text
 * key.
 */
import type { GlyphName } from '@/components/ui/icons/glyphs';
import type { TextKey } from '@/i18n';

export type EmojiPage = { category: string; glyph: GlyphName; label: TextKey };

/**
 * Marks the page that is filled from the person's own uses; `EmojiIcon` also checks it to leave
 * out the tone mark.
 */
export const MORE_USED = 'more-used';

/**
 * Apart from the first, each `category` must match the data set's spelling exactly, because the
 * tables are looked up by it. A differing name would find no emojis.
 */
export const emojiPages: readonly EmojiPage[] = [
  { category: MORE_USED, glyph: 'clock', label: 'MVL_emojis_recientes' },
  { category: 'Smileys & Emotion', glyph: 'smile', label: 'MVL_caras_y_emociones' },
  { category: 'People & Body', glyph: 'user', label: 'MSG_personas' },
  { category: 'Animals & Nature', glyph: 'paw', label: 'MVL_animales_y_naturaleza' },
  { category: 'Food & Drink', glyph: 'coffee', label: 'MVL_comida_y_bebida' },
  { category: 'Activities', glyph: 'futbol', label: 'MSG_actividades' },
  { category: 'Travel & Places', glyph: 'car', label: 'MVL_viajes_y_lugares' },
  { category: 'Objects', glyph: 'lightbulb', label: 'MVL_objetos' },
  { category: 'Symbols', glyph: 'hashtag', label: 'MVL_simbolos' },
  { category: 'Flags', glyph: 'flag', label: 'MSG_banderas' },
];
