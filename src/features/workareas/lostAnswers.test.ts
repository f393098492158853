/*
 * Describes the changes to work areas as rows for `testLostAnswers`, which runs them on an app
 * joined to the sandbox. Each row names a server method, makes the change through the app's own
 * action in `press`, and in `held` reads the outcome from the sandbox's world, not from the app's
 * store.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { allWorkAreas, demoWorkAreas, type WorkArea } from '../../../sandbox/features/workareas/model';
import * as areas from './actions';

const app = await appOnSandbox();

const idAreaTrabajo = demoWorkAreas.lake;
const list = { idAreaTrabajo, idColumna: 11 };
const all = () => allWorkAreas(app.sandbox.world);
/**
 * Brings each reading down to a number: a size stays as it is, `true` becomes 1 and `false` 0. An
 * area that is gone gives NaN, which differs from an empty one's 0.
 */
const inArea = (count: (area: WorkArea) => unknown) => async () => {
  const area = all().get(idAreaTrabajo);
  return Number(area && count(area));
};
/**
 * The key of the first card in list 11, or 0 if that list has none.
 */
const firstCard = () =>
  [...(all().get(idAreaTrabajo)?.cards ?? [])].find(([, card]) => card.idColumna === 11)?.[0] ?? 0;
/**
 * Set by `openBoard` and read inside `press` and `held`. Those must stay functions, or they would
 * take the 0 from when the table was built.
 */
let card = 0;
/**
 * Loads both the list the card leaves, 11, and the one it goes to, 12.
 */
const openBoard = () => {
  card = firstCard();
  return [
    areas.getWorkAreas(),
    areas.getWorkAreaBoardItems(list),
    areas.getWorkAreaBoardItems({ ...list, idColumna: 12 }),
  ];
};

const rows: LostAnswer[] = [
  {
    method: 'areasTrabajo_addAreaTrabajo',
    makes: true,
    press: () => areas.saveWorkArea({ nombre: 'Cubiertas ', idEntidad: 11 }),
    held: async () => all().size,
  },
  {
    method: 'areasTrabajo_updateAreaTrabajo',
    // The format of `roleKey`: person 14, as a supervisor.
    press: () => areas.saveWorkArea({ idAreaTrabajo, nombre: 'Cubiertas', idsPersonasAsociadasAdd: ['14:1'] }),
    held: inArea(({ members }) => members.size),
  },
  {
    method: 'areasTrabajo_updateAreaTrabajo',
    name: 'without oneself',
    who: 11,
    press: () => areas.saveWorkArea({ idAreaTrabajo, idsPersonasAsociadasDel: [11] }),
    held: inArea(({ members }) => members.size),
  },
  {
    method: 'areasTrabajo_updateAreaTrabajo',
    name: 'no longer as a supervisor',
    who: 11,
    // Person 11 is sent as an addition with role 0. The number of members would not show a changed
    // role, so `held` reads the member's own entry.
    press: () => areas.saveWorkArea({ idAreaTrabajo, idsPersonasAsociadasAdd: ['11:0'] }),
    held: inArea(({ members }) => members.get(11)),
  },
  {
    method: 'areasTrabajo_updateAreaTrabajo',
    name: 'hidden',
    press: () => areas.hideWorkArea({ idAreaTrabajo, oculta: true }),
    held: inArea(({ hiddenBy }) => hiddenBy.size),
  },
  {
    method: 'areasTrabajo_setAreaTrabajoFavorita',
    press: () => areas.setFavoriteWorkArea({ idAreaTrabajo, favorita: false }),
    held: inArea(({ favouriteOf }) => favouriteOf.size),
  },
  {
    method: 'areasTrabajo_delAreaTrabajo',
    press: () => areas.deleteWorkArea({ idAreaTrabajo }),
    // Counts the areas, since the one that `inArea` would look into is to disappear.
    held: async () => all().size,
  },
  {
    method: 'areasTrabajo_addColumna',
    makes: true,
    press: () => areas.addColumnWorkArea({ idAreaTrabajo, nombre: 'Ideas ' }),
    held: inArea(({ columns }) => columns.length),
  },
  {
    method: 'areasTrabajo_updateColumna',
    press: () => areas.renameColumnWorkArea({ ...list, nombre: 'Pronto' }),
    held: inArea(({ columns }) => columns.some(({ nombre }) => nombre === 'Pronto')),
  },
  {
    method: 'areasTrabajo_delColumna',
    press: () => areas.deleteColumnWorkArea(list),
    held: inArea(({ columns }) => columns.length),
  },
  {
    method: 'areasTrabajo_addEntidad',
    open: openBoard,
    press: () => areas.moveEntityInWorkArea({ ...list, idColumna: 12, id: card, orden: 70_000 }),
    held: inArea(({ cards }) => cards.get(card)?.idColumna === 12),
  },
  {
    method: 'areasTrabajo_delEntidad',
    open: openBoard,
    press: () => areas.deleteEntityToWorkArea({ idAreaTrabajo, id: card }),
    held: inArea(({ cards }) => cards.size),
  },
];

// The row is spread last, so its own `who` or `open` wins over these defaults.
testLostAnswers(
  app,
  rows.map((row) => ({ who: 'manager', open: () => [areas.getWorkAreas()], ...row })),
);
