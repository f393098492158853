import jpeg from 'jpeg-js';
import { chanceOf, noiseOf } from './chance';
import { lights } from './lights';
import { birds } from './parts';
import { places } from './places';
import { Sheet } from './sheet';

const SIZE = 1440;
const QUALITY = 90;

/** A JPEG for a day, counted from any origin. The places take turns, each in another light on its return. */
export function landscape(day: number, size = SIZE): Buffer {
  const chance = chanceOf(day);
  const place = places[day % places.length];
  const light = place?.lights[Math.floor(day / places.length) % place.lights.length] ?? lights.morning;
  const sun = { x: chance() < 0.5 ? chance(0.41, 0.45) : chance(0.61, 0.66), y: chance(0.36, 0.44) };
  const scene = { sheet: new Sheet(size), light, chance, noise: noiseOf(chance), sun };
  place?.draw(scene);
  birds(scene);
  return jpeg.encode({ width: size, height: size, data: scene.sheet.toBytes() }, QUALITY).data;
}
