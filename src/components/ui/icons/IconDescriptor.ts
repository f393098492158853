import type { GlyphName } from './glyphs';

/** The font of a descriptor. Each reader knows only some of these spellings: see `readers.ts`. */
export type IconType =
  | 'Glyphicons'
  | 'glyphicons'
  | 'FontAwesome5Pro'
  | 'FontAwesome'
  | 'FontAwesome6Pro'
  | 'font-awesome'
  | 'fontAwesome'
  | 'fontAwesome6'
  | 'IconFontAwesome6Pro'
  | 'Quelva'
  | 'quelva'
  | 'IconQuelva'
  | 'identity';

/** How a record, a menu entry or an option names its icon. */
export interface IconDescriptor {
  type?: IconType;
  /** Only an "identity" goes without one. */
  name?: GlyphName;
  color?: string;
  solid?: boolean;
  size?: number;
  /** With the type "identity": the identity's picture. */
  urlImageIdentity?: string;
}
