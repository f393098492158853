import { useSyncExternalStore } from 'react';
import { StyleSheet, Text, type TextProps } from 'react-native';
import { areFontsLoaded, onFontsLoaded } from '@/platform/fonts';
import { AppColors } from '../theme';
import type { IconFamily } from './fontFiles';
import { findGlyph, type GlyphiconName, type GlyphName, type IconFont, type QuelvaGlyphName } from './glyphs';
import type { IconDescriptor } from './IconDescriptor';
import { type ReaderName, readIcon } from './readers';

interface Common extends TextProps {
  size?: number;
  color?: string;
  /** What a screen reader speaks; without it the glyph is decoration. */
  label?: string;
}

export interface GlyphProps extends Common {
  name: GlyphName;
  /** Needed only for the few names that two fonts share. */
  font?: IconFont;
  solid?: boolean;
  light?: boolean;
}

interface DescriptorProps extends Common {
  icon: IconDescriptor | null | undefined;
  reader: ReaderName;
}

/** A glyph by its name, or a descriptor as one of the readers draws it. It is a square of `size`. */
export function Icon(props: GlyphProps | DescriptorProps) {
  if (!('reader' in props)) return <Glyph {...props} />;
  const { icon, reader, ...rest } = props;
  const glyph = readIcon(icon, reader, rest);
  return glyph ? <Glyph {...rest} {...glyph} /> : null;
}

export function GlyphiconsIcon(props: Common & { name: GlyphiconName }) {
  return <Glyph {...props} font="glyphicons" />;
}

export function QuelvaGlyphIcon(props: Common & { name: QuelvaGlyphName }) {
  return <Glyph {...props} font="quelva" />;
}

function Glyph({ name, font, solid, light, size = 12, color = AppColors.black, label, style, ...rest }: GlyphProps) {
  const loaded = useSyncExternalStore(onFontsLoaded, areFontsLoaded);
  const glyph = findGlyph(name, font);
  const families: Record<IconFont, IconFamily> = {
    general: solid ? 'icons-solid' : light ? 'icons-light' : 'icons-regular',
    glyphicons: 'glyphicons',
    quelva: 'glyph-quelva',
  };
  const role = rest.onPress ? 'button' : 'img';
  return (
    <Text
      allowFontScaling={false}
      {...(label ? { role, 'aria-label': label } : { 'aria-hidden': !rest.onPress })}
      {...rest}
      style={[
        styles.glyph,
        { fontSize: size, lineHeight: size, color },
        style,
        // Android remembers a family that it once failed to find, so none is named too early.
        loaded ? { fontFamily: families[glyph.font] } : { minWidth: size, minHeight: size },
      ]}
    >
      {loaded && String.fromCodePoint(glyph.code)}
    </Text>
  );
}

const styles = StyleSheet.create({
  glyph: { fontWeight: 'normal', fontStyle: 'normal', includeFontPadding: false, userSelect: 'none' },
});
