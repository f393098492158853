/*
 * Builds an OpenStreetMap search for the coordinates, or for the name when there are none.
 */
import type { MapPlace } from './maps';

export const mapAddress = ({ name, point }: MapPlace) =>
  `https://www.openstreetmap.org/search?query=${encodeURIComponent(point?.join(',') ?? name)}`;
