/*
 * Holds the table of the seven islands in the poll and draws each as a small map tile. A tile
 * needs only the record's `coast`, which goes straight into one SVG path.
 */
import Svg, { Circle, Path, Rect } from 'react-native-svg';

/** `id` is the poll's candidate, `path` the page on the tourism site, `coast` an outline in a square of 40. */
export type IslandRecord = { id: string; name: string; path: string; coast: string };

// biome-ignore format: a table
export const ISLANDS: IslandRecord[] = [
  { id: 'el-hierro', name: 'El Hierro', path: '/el-hierro/', coast: 'M6 21l7 1 7-3 4-7 7-3 3 5-3 7-4 3-3 8-5-4-9-2z' },
  { id: 'fuerteventura', name: 'Fuerteventura', path: '/fuerteventura/', coast: 'M27 5l5 1 1 8-2 9-3 4-9 2-4 6-8-1 1-2 5-1 5-5 2-7 4-7z' },
  { id: 'gran-canaria', name: 'Gran Canaria', path: '/gran-canaria', coast: 'M14 9l6 1 7 1 2-4 2 2-1 4 3 7-1 6-4 4-8 3-7-3-5-6v-6l5-4z' },
  { id: 'la-gomera', name: 'La Gomera', path: '/la-gomera', coast: 'M12 12l7-3 6 3 6 5 1 6-5 5-7 3-7-3-4-7z' },
  { id: 'la-palma', name: 'La Palma', path: '/la-palma', coast: 'M15 6l6 1 5-1 3 7-2 6 1 6-4 6-2 5-3-7-3-9-5-8z' },
  { id: 'lanzarote-chinijos', name: 'Lanzarote y Chinijos', path: '/lanzarote', coast: 'M32 12l3 3-2 9-6 5-9 2-4 4-8-1 3-5 2-5 8-4 7-1zM27 11l3-4 2 2-3 3zM28 3h3v2h-3z' },
  { id: 'tenerife', name: 'Tenerife', path: '/tenerife', coast: 'M4 18l7-1 10-2 5-6 10-2-1 4-7 6-2 8-5 7-7 2-4-7z' },
];

/** `sunny` is for those who insist. */
export function IslandThumbnail({ island, sunny }: { island: IslandRecord; sunny?: boolean }) {
  // The view box matches the 40 by 40 square of the outlines, so coordinates are used unscaled:
  // "M6 21l7 1" runs from 6,21 to 13,22. An outline may hold several closed shapes, as Lanzarote's
  // does for its islets. `sunny` changes the colours of sea and land, adds a sun in the corner and
  // sets the test id.
  return (
    <Svg width={40} height={40} viewBox="0 0 40 40" testID={sunny ? 'sunny-island' : undefined}>
      <Rect width={40} height={40} rx={4} fill={sunny ? '#ffd54f' : '#bfe3f7'} />
      <Path
        d={island.coast}
        fill={sunny ? '#e8387c' : '#b98a4b'}
        stroke="#fff6dc"
        strokeWidth={1.5}
        strokeLinejoin="round"
      />
      {sunny && <Circle cx={6} cy={6} r={4} fill="#ff8f00" />}
    </Svg>
  );
}
