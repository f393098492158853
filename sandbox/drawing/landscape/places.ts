/*
 * Composes whole landscapes from the painting parts and lists the lights each may appear in. A
 * place paints from the back to the front: sky first, then far land, then nearer land and what
 * stands on it. Heights run from 0 at the top to 1 at the bottom, so land at a larger level is
 * lower and nearer. Water comes after all that it mirrors and before the boats and the foreground.
 */
import { ease } from './chance';
import { type Light, lights } from './lights';
import {
  building,
  cypress,
  landAt,
  mountains,
  pine,
  ridge,
  rolling,
  type Scene,
  sailingBoat,
  sky,
  water,
  wood,
} from './parts';
import { type Line, mix } from './sheet';

/** An upright phone shows only the middle half of the width, a wide window the middle of the height. */
export type Place = { draw: (scene: Scene) => void; lights: Light[] };

const { dawn, morning, golden, sunset, mist, spring, desert, twilight, night } = lights;

function foregroundPines(scene: Scene) {
  const { chance, light } = scene;
  const ground = rolling(scene, 0.99, 0.03, 4);
  // Lowest around 0.52 and up to 0.19 higher at the sides, which frames the view.
  const bank: Line = (x) => ground(x) - ease(0, 0.5, Math.abs(x - 0.52)) * 0.19;
  ridge(scene, bank, 1);
  for (const x of [0.01, 0.06, 0.11, 0.17, 0.24, 0.3, 0.35, 0.69, 0.745, 0.82, 0.88, 0.93, 0.98]) {
    // Trees grow towards the edges: before the random factor, 0.35 at x = 0.01 but 0.16 at x =
    // 0.35.
    const height = (0.05 + Math.abs(x - 0.52) * 0.62) * chance(0.75, 1.15);
    pine(scene, x + chance(-0.01, 0.01), bank(x) + 0.015 + height * 0.12, height * 1.1, light.near);
  }
}

function lake(scene: Scene) {
  const shore = 0.61;
  sky(scene, shore);
  mountains(scene, shore, 0.28, 0.25, 0.43);
  ridge(scene, rolling(scene, shore - 0.04, 0.04, 5, 4), 0.35, shore);
  const banks: Line = (x) => shore + 0.004 - ease(0.02, 0.55, Math.abs(x - 0.5)) * 0.06;
  // The inner `ridge` runs first, being an argument, so the bank is painted before its trees.
  wood(scene, banks, 0.04, ridge(scene, banks, 0.68, shore));
  water(scene, shore, 1);
  foregroundPines(scene);
}

function forest(scene: Scene) {
  sky(scene, 0.58);
  mountains(scene, 0.66, 0.3, 0.16, 0.44);
  [0.56, 0.61, 0.67, 0.74, 0.83].forEach((level, index) => {
    const line = rolling(scene, level, 0.06 + index * 0.012, 3.4, 2);
    const colourAt = ridge(scene, line, 0.18 + index * 0.16, level + 0.25, 0.9);
    // Trees are 1.6 times as tall as on the ridge behind, from 0.012 to about 0.079.
    wood(scene, line, 0.012 * 1.6 ** index, colourAt);
  });
  foregroundPines(scene);
}

function hills(scene: Scene) {
  const { sheet, light, chance, noise } = scene;
  sky(scene, 0.54);
  ridge(scene, rolling(scene, 0.5, 0.07, 5, 5), 0, 0.7, 0.8);
  [0.55, 0.6, 0.665, 0.745, 0.86].forEach((level, index) => {
    const nearness = 0.14 + index * 0.15;
    const phase = index * 2.6 + chance(0, 1.2);
    const line: Line = (x) => level + Math.sin(x * (9 - index) + phase) * (0.014 + index * 0.006);
    const [land, shade] = [landAt(light, nearness), landAt(light, nearness + 0.22)];
    const crest = mix(land, light.horizon, 0.32);
    sheet.under(line, level + 0.22, (x, y, depth) => {
      const field = mix(crest, shade, depth * (11 - index) + noise(x * 5, y * 16) * 0.25);
      // Dividing by the depth makes the rows spread out from a point above the crest. Every second
      // hill gets them; -1 lies below the first bound of `ease` and leaves the others plain.
      const furrows = index % 2 ? Math.sin(((x - 0.5) / (depth + 0.07) + depth * 14) * (34 - index * 5)) : -1;
      return mix(field, shade, ease(-0.2, 0.5, furrows) * ease(0, 0.03, depth) * 0.3);
    });
    const start = index % 2 ? chance(0.52, 0.58) : chance(0.35, 0.42);
    const height = 0.014 * 1.62 ** index;
    // Painted before the cypresses of its hill, which may then stand in front.
    if (index === 2) building(scene, start + 0.1, line(start + 0.1) + 0.008, 0.04, 0.021);
    for (const grove of [start - 0.36, start, start + 0.37]) {
      for (let tree = 0; tree < 5 - Math.floor(index / 2); tree++) {
        const x = grove + height * (tree * 0.42 + chance(0, 0.12));
        cypress(scene, x, line(x) + height * 0.08, height * chance(0.7, 1.1), landAt(light, nearness + 0.36));
      }
    }
  });
}

function coast(scene: Scene) {
  const { sun, light } = scene;
  const shore = 0.57;
  const side = sun.x < 0.5 ? 1 : -1;
  // Land begins at `tip` and rises in the direction `towards`, 1 or -1. Before the tip the line
  // lies 0.002 under the shore, where `ridge` stops, so the open sea stays free of land.
  const headland = (tip: number, towards: number, height: number, rise: number): Line => {
    const rough = rolling(scene, 0, 0.3, 14, 5);
    return (x) => shore + 0.002 - ease(0, rise, (x - tip) * towards) ** 0.7 * height * (1 + rough(x));
  };
  sky(scene, shore);
  ridge(scene, headland(sun.x - side * 0.08, -side, 0.07, 0.35), 0.05, shore);
  ridge(scene, headland(sun.x + side * 0.1, side, 0.13, 0.45), 0.2, shore);
  const cape = headland(sun.x + side * 0.13, side, 0.05, 0.07);
  const tower = sun.x + side * 0.215;
  // The cape is painted after the tower and hides its foot, which is 0.008 under the line.
  building(scene, tower, cape(tower) + 0.008, 0.012, 0.07);
  ridge(scene, cape, 0.7, shore);
  water(scene, shore, 3);
  sailingBoat(scene, sun.x + side * 0.1, 0.7, 0.075);
  sailingBoat(scene, sun.x - side * 0.07, 0.605, 0.028);
  const rocks = rolling(scene, 1.03, 0.05, 12, 5);
  // Climbs on the side opposite the cape, so the view to the tower stays open.
  const shoreline: Line = (x) => rocks(x) - ease(-0.15, 0.6, (0.5 - x) * side) * 0.27;
  ridge(scene, shoreline, 1);
  for (const away of [0.33, 0.4, 0.46]) {
    pine(scene, 0.5 - side * away, shoreline(0.5 - side * away) + 0.04, away * 0.62, light.near);
  }
}

function dunes(scene: Scene) {
  const { sheet, light, chance, noise, sun } = scene;
  sky(scene, 0.55);
  ridge(scene, rolling(scene, 0.52, 0.05, 7, 5), 0, 0.7, 0.8);
  [0.54, 0.565, 0.6, 0.66, 0.76].forEach((level, index) => {
    const width = 0.22 + index * 0.13;
    const shade = landAt(light, 0.22 + index * 0.15);
    const sand = mix(landAt(light, 0.1 + index * 0.08), light.horizon, 0.45);
    // Starts left of the sheet so that the edge is covered too: for the first row, 0.5 % 0.22 -
    // 0.22 = -0.16.
    for (let summit = ((index * 0.41 + 0.5) % width) - width; summit < 1 + width; summit += width * chance(0.9, 1.2)) {
      const top = level + chance(-0.012, 0.012);
      const crest: Line = (x) =>
        top + Math.hypot(x - summit, 0.012) * 0.3 + Math.sin((x - summit) * 11) * 0.006 - 0.004;
      sheet.under(crest, level + 0.3, (x, y, depth) => {
        const spine = summit + Math.sin(((y - top) * 22) / width) * (y - top + 0.01) * 0.55;
        const lit = ease(-0.001, 0.001, (x - spine) * Math.sign(sun.x - summit));
        const ripples = index > 2 ? Math.sin((y + x * 0.25) * 620 + noise(x * 18, y * 24) * 14) * 0.035 : 0;
        // The lit side fades from sand to shade with depth, while the dark side slowly gains sand:
        // at depth 0.1 and without ripples, the shares of sand are 0.76 and 0.09.
        return mix(shade, sand, lit * (1 - depth * 2.4 + ripples) + (1 - lit) * depth * 0.9);
      });
    }
  });
}

/**
 * The order matters, as the day picks by position: day 7 gives place 2, the coast, and on this
 * second round its second light, morning.
 */
export const places: Place[] = [
  { draw: lake, lights: [dawn, morning, sunset, night, mist, twilight] },
  { draw: hills, lights: [golden, spring, dawn, mist, morning] },
  { draw: coast, lights: [sunset, morning, dawn, night, mist, twilight, golden] },
  { draw: forest, lights: [mist, twilight, golden, sunset, morning, dawn] },
  { draw: dunes, lights: [desert, sunset, desert, twilight, night] },
];
