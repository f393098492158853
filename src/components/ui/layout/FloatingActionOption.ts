/*
 * Describes one entry of a floating menu and reshapes its icon, passing `typeIcon` on as `type`
 * with the other fields unchanged.
 */
import type { GlyphName } from '../icons/glyphs';

export interface FloatingActionIcon {
  typeIcon?: 'quelva';
  name: GlyphName;
  color?: string;
  size?: number;
}

export interface FloatingActionOption {
  key?: string;
  title: string;
  color?: string;
  icon: FloatingActionIcon;
  action?: () => void;
}

export const descriptorOf = ({ typeIcon, ...icon }: FloatingActionIcon) => ({ type: typeIcon, ...icon });
