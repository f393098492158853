import { AppColors } from '../theme';
import type { IconFont } from './glyphs';
import type { IconDescriptor, IconType } from './IconDescriptor';

interface Reader {
  /** The types that it tells apart from its fallback. */
  fonts?: Partial<Record<IconType, IconFont>>;
  /** The font of every other type: the general one unless told; null draws nothing. */
  fallback?: IconFont | null;
  /** For a descriptor without a colour, or for all of them with `fixedColor`. */
  color?: string;
  fixedColor?: boolean;
  size?: number;
  sizeByFont?: Partial<Record<IconFont, number>>;
  /** The descriptor's `size` replaces the reader's. */
  ownSize?: boolean;
  /** The descriptor's `solid` decides unless a style is told. */
  weight?: 'regular' | 'solid' | 'light';
}

const { darkGray, primary, secondary, white, highlight } = AppColors;
const quelva = { quelva: 'quelva' } as const;
const glyphicons = { glyphicons: 'glyphicons' } as const;

const optionRow: Reader = {
  fonts: {
    Glyphicons: 'glyphicons',
    FontAwesome: 'general',
    FontAwesome5Pro: 'general',
    FontAwesome6Pro: 'general',
    Quelva: 'quelva',
  },
  fallback: null,
  color: darkGray,
};

/** How each kind of screen draws a descriptor. Where a colour or size is missing, the screen gives it. */
const readers = {
  actionSheet: { ...optionRow, size: 22 },
  select: { ...optionRow, size: 18 },
  selectForm: { size: 18, ownSize: true },
  selectForm2: { fonts: glyphicons, size: 25 },
  formRow: { size: 26 },
  peoplePicker: { size: 32 },
  sidebarItem: { fonts: quelva, color: primary, size: 20, sizeByFont: { quelva: 22 } },
  plusButton: { fonts: quelva, ownSize: true, weight: 'solid' },
  plusMenu: { fonts: quelva, color: white, size: 22, ownSize: true, weight: 'solid' },
  supportChat: { fonts: quelva, color: primary, fixedColor: true, size: 20, weight: 'regular' },
  taskDetail: { fonts: { IconQuelva: 'quelva' }, color: secondary, size: 22 },
  notification: {
    fonts: { FontAwesome6Pro: 'general' },
    fallback: 'glyphicons',
    size: 22,
    sizeByFont: { glyphicons: 20 },
    weight: 'regular',
  },
  searchCategory: {
    fonts: { FontAwesome: 'general' },
    fallback: 'glyphicons',
    color: primary,
    fixedColor: true,
    size: 16,
    weight: 'solid',
  },
  dock: { color: white },
  desktop: { fonts: quelva, weight: 'solid' },
  configurationMenu: { color: highlight, fixedColor: true, size: 23, weight: 'regular' },
  fileInformation: {
    fonts: glyphicons,
    color: highlight,
    fixedColor: true,
    size: 21,
    sizeByFont: { glyphicons: 20 },
    weight: 'regular',
  },
  template: { fonts: glyphicons, size: 14, weight: 'solid' },
  registrationFormat: {
    fonts: { FontAwesome: 'general' },
    fallback: null,
    color: darkGray,
    fixedColor: true,
    size: 14,
    weight: 'regular',
  },
  advancedConfiguration: { size: 24, weight: 'regular' },
  shareSelector: { size: 26, ownSize: true, weight: 'light' },
} satisfies Record<string, Reader>;

export type ReaderName = keyof typeof readers;

/** What the screen sets: a size replaces the reader's, a colour serves descriptors without one. */
interface Screen {
  size?: number;
  color?: string;
}

/** The glyph that a reader draws for a descriptor, or nothing. An identity's picture is drawn by its row. */
export function readIcon(icon: IconDescriptor | null | undefined, readerName: ReaderName, screen: Screen = {}) {
  if (!icon?.name || icon.type === 'identity') return undefined;
  const reader: Reader = readers[readerName];
  const { fallback = 'general' } = reader;
  const font = (icon.type && reader.fonts?.[icon.type]) ?? fallback;
  if (!font) return undefined;
  const weight = reader.weight ?? (icon.solid ? 'solid' : 'regular');
  return {
    font,
    name: icon.name,
    size: (reader.ownSize ? icon.size : undefined) ?? screen.size ?? reader.sizeByFont?.[font] ?? reader.size,
    color: reader.fixedColor ? reader.color : (icon.color ?? screen.color ?? reader.color),
    solid: weight === 'solid',
    light: weight === 'light',
  };
}
