import { darken, pickTextColorBasedOnBgColor, strToColorTable } from '@/components/ui/ColorUtils';

const readableOnWhite = (color: string): string =>
  pickTextColorBasedOnBgColor(color, 'dark', 'light') === 'dark' ? color : readableOnWhite(darken(color, 5));

/** The colour of a skill's name. The pale ones of the table are deepened until they can be read as text. */
export const skillColor = (name?: string) => readableOnWhite(strToColorTable(name));
