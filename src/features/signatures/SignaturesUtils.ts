import { clamp } from '@/core/utils/numbers';
import type { TextKey } from '@/i18n';

export type Size = { width: number; height: number };

/** Every page counts as an upright A4, in points. */
export const PAGE: Size = { width: 595, height: 842 };

const SMALLEST_BOX: Size = { width: 125, height: 60 };

/** The visible stamps of a signature with a certificate. */
export const signaturesTypes = {
  larga: { width: 550, height: 60, puedeRotar: true },
  corta: { width: 300, height: 60, puedeRotar: true },
  qr: { width: 60, height: 60, puedeRotar: false },
};

export type StampKind = keyof typeof signaturesTypes;

export type Turn = 0 | 90 | 180 | 270;

/** A stamp or a box on the page, in points: its upper left corner from the page's, and its size when upright. */
export type Marker = Size & { x: number; y: number; turn: Turn };

export const FIRST_BOX: Marker = { ...SMALLEST_BOX, x: 0, y: 0, turn: 0 };

/** Upside down counts as upright. */
export const orientationOf = ({ turn }: Pick<Marker, 'turn'>) => (turn === 180 ? 0 : turn);

/** How far it reaches across and down the page. */
export const extentOf = ({ width, height, turn }: Marker): Size =>
  orientationOf({ turn }) ? { width: height, height: width } : { width, height };

/** A tall box is wider than the page once it lies on its side. */
export function fitsOnPage(marker: Marker) {
  const { width, height } = extentOf(marker);
  return width <= PAGE.width && height <= PAGE.height;
}

/** Moves it back as far as it sticks out, as it may after a drag, a turn or a new size. */
export function keptOnPage(marker: Marker): Marker {
  const { width, height } = extentOf(marker);
  const within = (value: number, room: number) => clamp(value, 0, room);
  return { ...marker, x: within(marker.x, PAGE.width - width), y: within(marker.y, PAGE.height - height) };
}

export type Placement = { posicionX: number; posicionY: number; orientacion: number };

/** The server measures to the lower left corner, from the page's. */
export const placementOf = (marker: Marker): Placement => ({
  posicionX: Math.round(marker.x),
  posicionY: Math.round(Math.max(0, PAGE.height - marker.y - extentOf(marker).height)),
  orientacion: orientationOf(marker),
});

/** The lower left and upper right corners for the signing app, which takes none on the page's side edges. */
export function autofirmaRectangleOf({ x, y, width, height }: Marker) {
  const lx = Math.round(x) || 1;
  const ry = PAGE.height - Math.round(y);
  return { lx, ly: ry < height ? 1 : ry - height, rx: Math.min(lx + width, PAGE.width) - 1, ry };
}

/** The size in two typed texts, or why there is none. */
export function readBoxSize(typed: { width: string; height: string }): Size | TextKey {
  if ([typed.width, typed.height].some((text) => !/^\s*[+-]?\d+(\.\d*)?\s*$/.test(text))) return 'MVL_solo_numeros';
  const [width, height] = [Number.parseInt(typed.width, 10), Number.parseInt(typed.height, 10)];
  if (width < SMALLEST_BOX.width || height < SMALLEST_BOX.height) return 'MSG_tamano_minimo_alcanzado';
  if (width > PAGE.width || height > PAGE.height) return 'MSG_la_firma_se_sale_de_los_margenes_del_documento';
  return { width, height };
}
