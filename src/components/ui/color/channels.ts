import { clamp } from '@/core/utils/numbers';

type Channels = [red: number, green: number, blue: number];

/** The first six hexadecimal digits; an alpha pair after them is ignored. */
function channelsOf(color: string | null | undefined): Channels | undefined {
  const digits = /^#?([\da-f]{6})/i.exec(color ?? '')?.[1];
  if (!digits) return undefined;
  const value = Number.parseInt(digits, 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
}

function linear(channel: number): number {
  const share = channel / 255;
  return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
}

/** The text colour that reads best. A background that can't be read counts as dark. */
export function pickTextColorBasedOnBgColor(background: string | null | undefined, onDark: string, onLight: string) {
  const [r, g, b] = channelsOf(background) ?? [0, 0, 0];
  return 0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b) > 0.179 ? onLight : onDark;
}

/** Both answers are truthy: compare with "claro". */
export function isLightColor(color: string | null | undefined): 'claro' | 'oscuro' {
  const [r, g, b] = channelsOf(color) ?? [0, 0, 0];
  return 299 * r + 587 * g + 114 * b > 186_000 ? 'claro' : 'oscuro';
}

/** Takes exactly six digits, with or without "#". */
export function hexToRgba<Alpha>(color: string | null | undefined, a: Alpha) {
  const channels = color?.replace(/^#/, '').length === 6 ? channelsOf(color) : undefined;
  return channels && { r: channels[0], g: channels[1], b: channels[2], a };
}

export function hexToRgbaString(color: string | null | undefined, alpha: number | string): string | undefined {
  const rgba = hexToRgba(color, alpha);
  return rgba && `rgba(${rgba.r}, ${rgba.g}, ${rgba.b}, ${rgba.a})`;
}

/** A colour that can't be read comes back as it is. */
export function lighten(color: string, percent: number): string {
  const amount = Math.trunc((255 * percent) / 100);
  const shaded = channelsOf(color)?.map((channel) => clamp(channel + amount, 0, 255));
  return shaded ? `#${shaded.map((channel) => channel.toString(16).padStart(2, '0')).join('')}` : color;
}

export function darken(color: string, percent: number): string {
  return lighten(color, -percent);
}
