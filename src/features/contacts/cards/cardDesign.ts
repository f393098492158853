import { isRecord } from '@/core/utils/isRecord';
import { sortByKeys } from '@/core/utils/sortByKeys';
import type { ContactCardRecord } from './contactCardsSlice';

export type Point = { x: number; y: number };
export type Size = { width: number; height: number };

export const COMPANY_IMAGE = { width: 80, height: 60 };

/** The top left corner of each element's frame, in points from that of the card. */
const DEFAULT_POSITIONS = {
  userImage: { x: 0, y: 129.142 },
  userPosition: { x: 0, y: 414.33 },
  userName: { x: 0, y: 363.66 },
  company: { x: 0, y: 63.996 },
  contactData: { x: 0, y: 537.33 },
  companyImage: { x: 350, y: 9.33 },
};

export const DEFAULT_CONFIGURATION = {
  useImage: null as boolean | null,
  useImageUri: null as string | null,
  useGradient: true,
  linearGradientColors: ['#1479BB', '#d60a7e'],
  cardBackgroundColor: '#1479BB',
  /** Degrees: 0 runs upwards, 90 to the right. */
  linearGradientAngle: 180,
  /** Fractions of the card. Stored designs spell the key this way. */
  linearGradianAngleCenter: { x: 0.5, y: 0.640625 },
  companyColor: '#FFFFFF',
  userNameColor: '#FFFFFF',
  userPositionColor: '#FFFFFF',
  listElementsTextColor: '#FFFFFF',
  listElementsIconColor: '#FFFFFF',
  showCompany: true,
  showUserName: true,
  showUserPosition: true,
  showUserEmail: true,
  showUserPhone: true,
  companySize: 36,
  userNameSize: 26,
  userPositionSize: 25,
  listElementsTextSize: 16,
  listElementsIconSize: 18,
};

export type ElementId = keyof typeof DEFAULT_POSITIONS;
export type CardConfiguration = typeof DEFAULT_CONFIGURATION;
export type Positions = Record<ElementId, Point>;
export type ContactCardDesign = { positions: Positions; configuration: CardConfiguration };

const isColor = (value: unknown) => typeof value === 'string' && /^#[\da-f]{3,8}$/i.test(value);

/** Whether a stored value can stand in the place of that default. */
function fits(key: string, value: unknown, usual: unknown): boolean {
  if (key === 'useImageUri') return typeof value === 'string';
  if (usual === null || typeof usual === 'boolean') return typeof value === 'boolean';
  // Android cannot draw a text without a size.
  if (typeof usual === 'number') return typeof value === 'number' && (value > 0 || !key.endsWith('Size'));
  if (typeof usual === 'string') return isColor(value);
  if (Array.isArray(usual)) return Array.isArray(value) && value.length > 1 && value.every(isColor);
  return isRecord(value) && typeof value.x === 'number' && typeof value.y === 'number';
}

function overDefaults<Half extends Record<string, unknown>>(text: string | undefined, defaults: Half): Half {
  let stored: unknown;
  try {
    stored = JSON.parse(text ?? '');
  } catch {
    return defaults;
  }
  const sound = Object.entries(isRecord(stored) ? stored : {}).filter(
    ([key, value]) => !Object.hasOwn(defaults, key) || fits(key, value, defaults[key]),
  );
  return { ...defaults, ...Object.fromEntries(sound) };
}

/** A card's design for a window of that width; without a card, the default one. What cannot be read counts as missing. */
export function readDesign(card: ContactCardRecord | undefined, width: number): ContactCardDesign {
  const positions = overDefaults(card?.posicionesElementos, DEFAULT_POSITIONS);
  const { x, y } = positions.companyImage;
  return {
    positions: { ...positions, companyImage: { x: Math.min(x, width - COMPANY_IMAGE.width), y } },
    configuration: overDefaults(card?.configuracionElementos, DEFAULT_CONFIGURATION),
  };
}

/** A text comes with its font size. */
type Drawn = [id: ElementId, height: number, fontSize?: number];

/**
 * Where the drawn frames stand on a card of that height. Designs come from phones of any height: a frame that would end
 * below the card moves up, and pushes those up that it would come to cover. A text moves up too where it wraps into more
 * lines than were designed.
 */
export function fitOnCard(positions: Positions, drawn: Drawn[], cardHeight: number): Positions {
  const fitted = { ...positions };
  const upwards = sortByKeys(drawn, ([id]) => -positions[id].y);
  for (const [index, [id, height, fontSize = Infinity]] of upwards.entries()) {
    const { x, y } = positions[id];
    const limits = upwards.slice(0, index).map(([below]) => {
      const room = positions[below].y - y;
      const hasWrapped = height > 2.2 * fontSize && room >= fontSize;
      return fitted[below].y - (hasWrapped ? height : Math.min(height, room));
    });
    fitted[id] = { x, y: Math.max(0, Math.min(y, cardHeight - height, ...limits)) };
  }
  return fitted;
}

export const writeDesign = ({ positions, configuration }: ContactCardDesign) => ({
  posicionesElementos: JSON.stringify(positions),
  configuracionElementos: JSON.stringify(configuration),
});
