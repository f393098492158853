/*
 * Opens the home routes; `iconsFolder` takes the first icon the server lists, and needs one.
 */
import type { DesktopIconRecord } from '@/features/home/desktop/records';
import type { Rows } from '../row';

export const home = {
  home: {},
  islandsSelector: {},
  iconsFolder: {
    async params({ ask }) {
      const [{ idIcono }] = await ask<[DesktopIconRecord]>('iconos_getIconosDeIdPersona');
      return { idIcono };
    },
  },
} satisfies Rows;
