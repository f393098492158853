import { AppColors } from '../theme';
import type { IconFont } from './glyphs';
import type { IconDescriptor, IconType } from './IconDescriptor';

interface Reader {
  /** The types that it tells apart. */
  fonts?: Partial<Record<IconType, IconFont>>;
  /** Draws nothing for the other types, which otherwise take the general font. */
  strict?: boolean;
  /** For a descriptor without a colour. */
  color?: string;

  size?: number;
  sizeByFont?: Partial<Record<IconFont, number>>;
  /** The descriptor's `size` replaces the reader's. */
  ownSize?: boolean;
  /** Solid whatever the descriptor says. */
  solid?: boolean;
}

const { darkGray, primary, white } = AppColors;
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
  strict: true,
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
  plusButton: { fonts: quelva, ownSize: true, solid: true },
  plusMenu: { fonts: quelva, color: white, size: 22, ownSize: true, solid: true },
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

  const font = (icon.type && reader.fonts?.[icon.type]) ?? (reader.strict ? undefined : 'general');
  if (!font) return undefined;

  return {
    font,
    name: icon.name,
    size: (reader.ownSize ? icon.size : undefined) ?? screen.size ?? reader.sizeByFont?.[font] ?? reader.size,
    color: icon.color ?? screen.color ?? reader.color,
    solid: reader.solid ?? !!icon.solid,
  };
}
