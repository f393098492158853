/*
 * Describes changes to desktop icons and recent items for `testLostAnswers`, each with the server
 * method concerned. `open` fills the store, `press` picks its target from that state, and `held`
 * asks the sandbox directly, so that what the server keeps is judged apart from the store.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import * as recent from '@/features/recent/actions';
import type { RecentItemRecord } from '@/features/recent/records';
import { deleteDesktopIcon, getDesktopIcons, moveIconOutFolder } from './desktop/actions';
import type { DesktopIconRecord } from './desktop/records';

const app = await appOnSandbox();
const { callAs } = app.sandbox;

const icons = () => callAs<DesktopIconRecord[]>('regular', 'iconos_getIconosDeIdPersona');
/**
 * `items()` reads the recent items and `items(1)` the pinned ones. Both give a function, so the
 * server is asked when `held` runs and not when the table is built.
 */
const items = (getWIP?: 1) => async () =>
  (await callAs<{ recientes: RecentItemRecord[] }>('regular', 'recientes_getRecientes', { getWIP })).recientes;

testLostAnswers(app, [
  {
    method: 'iconos_eliminarIcono',
    vanishes: true,
    open: () => [getDesktopIcons()],
    press: ({ icons }) => deleteDesktopIcon({ idIcono: icons.levels?.desktop?.at(-1) ?? '' }),
    held: icons,
  },
  {
    method: 'iconos_separarIcono',
    vanishes: true,
    open: () => [getDesktopIcons()],
    press: ({ icons }) =>
      moveIconOutFolder({ idIcono: Object.values(icons.icons).find((icon) => icon?.idCarpeta)?.idIcono ?? '' }),
    // The icon itself outlives the move, so the list is narrowed to icons inside a folder, from
    // which it does vanish.
    held: async () => (await icons()).filter(({ idCarpeta }) => idCarpeta),
  },
  {
    method: 'recientes_marcar',
    press: () => recent.addFastList({ idMensaje: 77, asunto: 'Plazos' }),
    held: items(1),
  },
  {
    method: 'recientes_olvidar',
    vanishes: true,
    open: () => [recent.getRecentContent()],
    press: ({ recentContent }) =>
      recent.deleteRecentContent({ idReciente: recentContent.recentContentData?.[0]?.idReciente ?? '' }),
    held: items(),
  },
  {
    method: 'recientes_olvidar',
    vanishes: true,
    name: 'a pin',
    open: () => [recent.getRecentContent({ getWIP: 1 })],
    press: ({ recentContent }) =>
      recent.deleteRecentContent({ idReciente: recentContent.fastListData?.[0]?.idReciente ?? '' }),
    held: items(1),
  },
  {
    method: 'recientes_setColor',
    open: () => [recent.getRecentContent({ getWIP: 1 })],
    press: ({ recentContent }) =>
      recent.setColorItemFastList({ idReciente: recentContent.fastListData?.[1]?.idReciente ?? '', color: '#0057e7' }),
    // The item was there before too; filtering by the colour sent makes the change show in the
    // list.
    held: async () => (await items(1)()).filter(({ color }) => color === '#0057e7'),
  },
]);
