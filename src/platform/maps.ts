import { isIOS } from './os';

export type MapPlace = { name: string; point?: [latitude: number, longitude: number] };

/** The address that shows a place in the phone's maps: at its coordinates, or else by its name. */
export function mapAddress({ name, point }: MapPlace): string {
  const query = encodeURIComponent(name);
  if (isIOS) return `maps://?q=${query}${point ? `&ll=${point.join(',')}` : ''}`;
  return point ? `geo:0,0?q=${point.join(',')}&z=10` : `geo:0,0?q=${query}`;
}
