/** Hue in degrees; saturation and brightness from 0 to 1. */
export type Hsv = { hue: number; saturation: number; brightness: number };

/**
 * Accepts both cases but not the short form with three digits; undefined is tested as an empty
 * text and fails.
 */
export const isHexColor = (text: string | undefined): text is string => /^#[0-9a-f]{6}$/i.test(text ?? '');

export function toHex({ hue, saturation, brightness }: Hsv) {
  // The turns give red, green and blue in that order. For hue 120 at full saturation and
  // brightness the sectors are 1, 5 and 3, the levels 0, 1 and 0, and the result "#00ff00".
  const channels = [5, 3, 1].map((turn) => {
    const sector = (turn + hue / 60) % 6;
    const level = brightness * (1 - saturation * Math.max(0, Math.min(sector, 4 - sector, 1)));
    return Math.round(level * 255)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${channels.join('')}`;
}

export function toHsv(hex: string): Hsv {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16) / 255);
  const brightness = Math.max(red, green, blue);
  const range = brightness - Math.min(red, green, blue);
  // A grey has no hue, and going on would divide by zero.
  if (!range) return { hue: 0, saturation: 0, brightness };
  let sector = 4 + (red - green) / range;
  if (brightness === red) sector = (green - blue) / range;
  else if (brightness === green) sector = 2 + (blue - red) / range;
  // Adding 360 lifts a negative hue: "#ff00fe" has a sector near -1, about -59.8 degrees, and
  // becomes about 300.2.
  return { hue: (sector * 60 + 360) % 360, saturation: range / brightness, brightness };
}

/** Points are measured from the wheel's centre, in radii; red lies at the right and hues run clockwise. */
export const colorAt = (x: number, y: number) => ({
  hue: ((Math.atan2(y, x) * 180) / Math.PI + 360) % 360,
  saturation: Math.min(Math.hypot(x, y), 1),
});

export const pointOf = (hue: number, distance: number) => ({
  x: Math.cos((hue * Math.PI) / 180) * distance,
  y: Math.sin((hue * Math.PI) / 180) * distance,
});
