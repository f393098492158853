/*
 * Paints the parts that a landscape is put together from: sky, land, trees, water, birds, boats
 * and buildings. The painters work straight on the sheet of the scene, so a later call covers an
 * earlier one and the order of calls makes the depth. A line can serve several of them: `ridge`
 * fills the land below it and returns its crest colours, and `wood` plants along it. Random values
 * come from the one `chance` of the scene, so an added or moved draw shifts those after it.
 */
import { type Chance, clamp, ease, type Noise } from './chance';
import type { Light } from './lights';
import { type Colour, type Line, mix, type Sheet } from './sheet';

export type Scene = { sheet: Sheet; light: Light; chance: Chance; noise: Noise; sun: { x: number; y: number } };

/** The colour of land, from 0 in the distance to 1 in the foreground. */
export const landAt = ({ far, middle, near }: Light, nearness: number) =>
  nearness < 0.5 ? mix(far, middle, nearness * 2) : mix(middle, near, nearness * 2 - 1);

/**
 * 1 at the sun, 0.5 at a distance of `reach` and 0.2 at twice that, so it fades without an edge.
 */
const glowAt = ({ sun }: Scene, x: number, y: number, reach: number) =>
  1 / (1 + ((x - sun.x) ** 2 + (y - sun.y) ** 2) / reach ** 2);

export function sky(scene: Scene, horizon: number) {
  const { sheet, light, chance, noise, sun } = scene;
  const clearness = chance(-0.02, 0.12);
  // Goes 0.1 past the horizon so that there is colour behind land whose line dips below it.
  sheet.under(
    () => 0,
    horizon + 0.1,
    (x, y) => {
      const low = y / horizon;
      const air = mix(mix(light.zenith, light.sky, low / 0.62), light.horizon, ease(0.42, 0.98, low));
      const lit = mix(air, light.horizon, glowAt(scene, x, y, 0.2) * (light.night ? 0.3 : 0.55));
      // Clouds flatten towards the horizon, as a ceiling does.
      const distance = 1 / (horizon + 0.22 - y);
      // Noise below `clearness` gives no cloud, so a higher draw means a clearer sky. The 0.22 in
      // `distance` keeps its divisor above 0 down to the end of the painted strip.
      const cloud = ease(clearness, 0.62, noise((x - 0.5) * distance * 1.5 + 20 + y * 2, distance * 6.5, 4));
      const clouded = mix(lit, light.cloud, cloud * (light.night ? 0.3 : 0.8) * ease(1.05, 0.7, low));
      return mix(clouded, light.sun, glowAt(scene, x, y, 0.045) * (light.night ? 0.45 : 0.9));
    },
  );
  for (let star = 0; light.night && star < 700; star++) {
    const [y, radius] = [chance(0, horizon), 0.0004 + chance() ** 8 * 0.0011];
    sheet.oval(chance(), y, radius, radius, light.sun, chance(0.4, 1) * (1 - y / horizon));
  }
  sheet.oval(sun.x, sun.y, 0.03, 0.03, light.sun);
}

/** A range whose faces catch the sun, with snow above `snowLine`. */
export function mountains(scene: Scene, foot: number, height: number, nearness: number, snowLine = 0) {
  const { sheet, light, chance, noise, sun } = scene;
  const lane = chance(0, 60);
  // The summits stand away from the sun, which then shows in the gap.
  const side = sun.x < 0.5 ? 1 : -1;
  // The offsets leave a gap from -0.3 to 0.2 around the sun. The one at 0.2 is the main summit
  // with the full height; the others reach 55 to 90% of it.
  const peaks = [-0.75, -0.52, -0.3, 0.2, 0.38, 0.58, 0.8].map((away) => ({
    x: sun.x + side * (away + chance(-0.04, 0.04)),
    top: foot - height * (away === 0.2 ? 1 : chance(0.55, 0.9)),
    slope: chance(0.62, 0.85),
  }));
  const rock = landAt(light, nearness);
  const sunny = mix(rock, light.horizon, 0.3);
  // A smaller `top` is higher up, so the tallest peak is painted first and lower ones stand in
  // front of it.
  for (const peak of peaks.sort((a, b) => a.top - b.top)) {
    const own = lane + peak.x * 9;
    const crest: Line = (x) => peak.top + Math.abs(x - peak.x) * peak.slope + noise(x * 18, own, 5) * 0.02;
    sheet.under(crest, foot, (x, y, depth) => {
      const down = Math.max(y - peak.top, 0) + 0.012;
      // Gullies fan out from the summit.
      const fan = (x - peak.x) / down + noise(x * 5 + own, y * 34, 3) * 0.24;
      const gully = noise(fan * 4.6 + own, y * 5, 3);
      const lit = ease(-0.014, 0.014, fan * Math.sign(sun.x - peak.x) * 0.42 + gully);
      // Bounds in falling order turn `ease` round: 1 above the snow line and 0 below it.
      const snow = ease(0.001, -0.001, y - snowLine - gully * 0.05 + depth * 0.05);
      const snowy = mix(mix(light.sky, rock, 0.45), mix(light.sun, light.cloud, 0.45), lit);
      const face = mix(mix(rock, sunny, lit * 0.85 + gully * 0.4), snowy, snow);
      return mix(face, mix(light.horizon, light.far, 0.4), ease(foot - height * 0.6, foot + 0.03, y) * 0.8);
    });
  }
}

/**
 * The lane is drawn once per call, so the returned line gives the same height each time it is
 * asked. More `bends` means narrower hills.
 */
export function rolling({ noise, chance }: Scene, level: number, swing: number, bends: number, octaves = 2): Line {
  const lane = chance(0, 60);
  return (x) => level + noise(x * bends + lane, lane, octaves) * swing;
}

/** A ridge that sinks into the mist of its valley. */
export function ridge(scene: Scene, line: Line, nearness: number, bottom = 1, mist = 0.5) {
  const { sheet, light } = scene;
  const land = landAt(light, nearness);
  const haze = mix(light.horizon, light.far, 0.35 + nearness * 0.65);
  const ink = (x: number, y: number, depth: number) =>
    mix(mix(land, haze, ease(0, 0.13, depth) * mist * (1 - nearness)), light.horizon, glowAt(scene, x, y, 0.13) * 0.45);
  sheet.under(line, bottom, ink);
  // At depth 0 the mist has no share, so trees in this colour match the very crest.
  return (x: number) => ink(x, line(x), 0);
}

export function pine({ sheet, chance, noise }: Scene, x: number, foot: number, height: number, colour: Colour) {
  const tiers = 5 + height * 42;
  const lane = chance(0, 60);
  const bough = (part: number, side: number) => {
    // The fraction of `tier` runs from 0 to 1 within a tier, so boughs widen from 42% to their
    // full reach and then jump back in. The added 1 keeps it positive at the top of the left side,
    // where 0.2 is taken off.
    const tier = part * tiers + side * 0.2 + 1;
    const reach = (0.42 + 0.58 * (tier % 1)) * (1 + noise(Math.floor(tier) * 3, lane + side * 5) * 0.6);
    const needles = 1 + noise(part * height * 900, lane + side) * 0.3;
    return x + side * height * Math.max(part < 0.92 ? part * 0.21 * reach * needles : 0, 0.012 * part);
  };
  sheet.figure(foot - height, foot, (part) => [bough(part, -1), bough(part, 1)], colour);
}

export function cypress({ sheet, noise }: Scene, x: number, foot: number, height: number, colour: Colour) {
  // The angle ends at 0.9π, short of π, so the sine doesn't go below 0 and its fractional power
  // stays a number. Before the noise, the foot keeps about 44% of the widest reach.
  const half = (part: number) =>
    height * 0.11 * Math.sin(Math.PI * part ** 1.35 * 0.9) ** 0.7 * (1 + noise(part * 30, x * 50) * 0.25);
  sheet.figure(foot - height, foot, (part) => [x - half(part), x + half(part)], colour);
}

/** Pines along a line, in groves. */
export function wood(scene: Scene, line: Line, height: number, colourAt: (x: number) => Colour) {
  const { chance, noise } = scene;
  // Steps of 8 to 30% of the height let the trees overlap. A height of 0 would never get across.
  for (let x = 0; x < 1; x += height * chance(0.08, 0.3)) {
    const tall = height * chance(0.6, 1) * clamp(0.8 + noise(x * 7, height * 400));
    pine(scene, x, line(x) + tall * 0.22, tall, colourAt(x));
  }
}

/** Mirrors what stands above the shore. `swell` is about 1 for a lake. */
export function water(scene: Scene, shore: number, swell: number) {
  const { sheet, light, noise, sun } = scene;
  const deep = mix(light.zenith, light.near, 0.45);
  // Reads pixels already on the sheet, so what is to be mirrored has to be painted before, and
  // what comes later gets no reflection.
  sheet.under(
    () => shore,
    1,
    (x, y, depth) => {
      const distance = 1 / (depth + 0.09);
      const wave = noise((x - 0.5) * distance * 5 + 30, distance * 34, 2);
      const bend = wave * swell * (0.003 + depth * 0.035);
      // With the shore at 0.61, a point at 0.7 shows what is at 0.52, give or take the bend. The
      // limit just above the shore keeps it from reading water that was painted a moment ago.
      const mirrored = sheet.colourAt(x + bend, Math.min(shore - 0.002, 2 * shore - y + bend * swell));
      const path = ease(0.04 + depth * 0.36, 0, Math.abs(x - sun.x)) * ease(0.45, 0, depth);
      const glitter = ease(0.5 - path * 0.5, 0.7 - path * 0.5, wave) * path * swell * 0.3;
      return mix(mix(mirrored, deep, 0.14 + swell * 0.04 + depth * 1.15 - wave * 0.025 * swell), light.sun, glitter);
    },
  );
}

export function birds({ sheet, light, chance, sun }: Scene) {
  const colour = mix(light.middle, light.near, 0.5);
  for (let bird = 0; !light.night && bird < 5; bird++) {
    const x = 1 - sun.x + bird * 0.022 + chance(-0.008, 0.008);
    const y = 0.25 - bird * 0.008 + chance(-0.018, 0.018);
    const [span, lift] = [chance(0.005, 0.009), chance(0.3, 0.7)];
    // A bird is a row of small dots from wing tip to wing tip. The sine peaks about three quarters
    // of the way out, so the tips bend down again.
    for (let along = -1; along <= 1; along += 0.05) {
      const thick = 0.0009 - Math.abs(along) * 0.0005;
      const rise = Math.sin(Math.abs(along) * 2.1) * lift + along * 0.15;
      sheet.oval(x + along * span, y - rise * span, thick, thick, colour, 0.6);
    }
  }
}

export function sailingBoat({ sheet, light }: Scene, x: number, y: number, height: number) {
  const cloth = mix(light.sun, light.sky, 0.12);
  const boom = y - height * 0.13;
  sheet.oval(x, y + height * 0.03, height * 0.5, height * 0.05, light.near, 0.25);
  sheet.figure(y - height, boom, (part) => [x - height * 0.42 * part ** 0.85, x], cloth);
  const jib = (part: number): [number, number] => [x + height * 0.03, x + height * (0.03 + 0.3 * part)];
  sheet.figure(y - height * 0.85, boom, jib, mix(cloth, light.far, 0.3));
  const hull = (part: number): [number, number] => [
    x - height * (0.44 - part * 0.08),
    x + height * (0.44 - part * 0.16),
  ];
  sheet.figure(y - height * 0.1, y, hull, light.near);
}

/** A white building with a red roof and a lit window: a cottage, or with a narrow `width` a lighthouse. */
export function building({ sheet, light }: Scene, x: number, foot: number, width: number, height: number) {
  const across = (half: number): [number, number] => [x - half, x + half];
  const wall = mix(light.sun, light.far, light.night ? 0.6 : 0.15);
  const eaves = foot - height;
  // A wall over twice as high as it is wide makes a lighthouse: 0.012 by 0.07 tapers, 0.04 by
  // 0.021 is a cottage.
  const taper = height > width * 2 ? 0.3 : 0;
  const shaded = (at: number) => (at > x + width * 0.15 ? mix(wall, light.middle, 0.4) : wall);
  sheet.figure(eaves, foot, (part) => across((width / 2) * (1 + part * taper * 2)), shaded);
  const roof = (part: number) => across(width * (taper ? part * 0.75 : 0.36 + part * 0.22));
  sheet.figure(eaves - width * (taper ? 0.7 : 0.26), eaves, roof, mix(0xc2452d, light.near, 0.25));
  // Half the width of the window. In a lighthouse the sill is two panes below the eaves and the
  // window two panes tall, so the lamp sits right under the roof.
  const pane = taper ? width * 0.42 : width * 0.07;
  const sill = eaves + (taper ? pane * 2 : height * 0.62);
  sheet.figure(sill - pane * 2, sill, () => across(pane), 0xffc94d);
  if (taper) sheet.figure(sill, sill + width * 0.2, () => across(width * 0.8), light.near);
}
