/*
 * Tests contact cards from stored text to server. The first tests are plain calculations: reading
 * and writing designs, fitting frames on cards of various heights, and building a vCard that an
 * independent parser reads back. The last one runs the card actions against the sandbox and checks
 * what the store holds after each step.
 */
import { appOnSandbox } from '@test/sandbox';
import ICAL from 'ical.js';
import { expect, test } from 'vitest';
import { activeContactCard, editContactCard, getActiveContactCard, getContactCard, getContactCards } from './actions';
import { DEFAULT_CONFIGURATION, type ElementId, fitOnCard, readDesign, writeDesign } from './cardDesign';
import { buildVCard } from './vCard';

const { signIn } = await appOnSandbox();

/**
 * The width of 500 matters: it limits how far right the emblem may stand.
 */
const designOf = (posicionesElementos: string, configuracionElementos: string) =>
  readDesign({ idTarjetaContacto: 1, posicionesElementos, configuracionElementos }, 500);

test.each([
  ['no JSON', '{', ''],
  ['no objects', 'null', '[1]'],
  [
    'wrong types',
    '{"companyImage":null,"userName":{"x":"1"}}',
    '{"linearGradientColors":[1,2],"companySize":0,"companyColor":{},"linearGradianAngleCenter":3}',
  ],
])('a design of %s is the default one', (_, positions, configuration) => {
  // The same width on both sides, so that the emblem's limit cannot make them differ.
  expect(designOf(positions, configuration)).toEqual(readDesign(undefined, 500));
});

test('a stored design lies over the defaults, keeps its unknown keys, and its emblem stays in the window', () => {
  const design = designOf(
    '{"companyImage":{"x":900,"y":4}}',
    '{"showCompany":false,"linearGradientAngle":0,"later":1}',
  );
  // The emblem is 80 wide, so in a window of 500 its x of 900 becomes 420. The name is not in the
  // stored text and keeps its default.
  expect(design.positions).toMatchObject({ companyImage: { x: 420, y: 4 }, userName: { y: 363.66 } });
  // An angle of 0 is kept, as only keys ending in `Size` must be above zero. The unknown key
  // survives the round trip.
  expect(JSON.parse(writeDesign(design).configuracionElementos)).toEqual({
    ...DEFAULT_CONFIGURATION,
    showCompany: false,
    linearGradientAngle: 0,
    later: 1,
  });
});

/**
 * Also sets the order of the tops in the table below. No font sizes are given, so no frame counts
 * as wrapped.
 */
const HEIGHTS: [ElementId, number][] = [
  ['companyImage', 60],
  ['userImage', 200],
  ['userName', 30],
  ['userPosition', 30],
  ['contactData', 80],
];

// On the design's phone the position lies over the picture's lower edge, which it keeps doing.
test.each([
  [900, [10, 300, 650, 480, 760]],
  [620, [10, 300, 510, 480, 540]],
  [530, [10, 210, 420, 390, 450]],
])('on a card of %d the frames that move up cover none that they did not cover', (height, tops) => {
  // `company` has a place but no height above, so it is not drawn and pushes nothing.
  const designed = { companyImage: 10, userImage: 300, userName: 650, userPosition: 480, contactData: 760, company: 5 };
  const positions = Object.fromEntries(Object.entries(designed).map(([id, y]) => [id, { x: 0, y }]));
  const fitted = fitOnCard(positions as Parameters<typeof fitOnCard>[0], HEIGHTS, height);
  // On a height of 530 the contact data ends up at 530 - 80 = 450, the name at 420 and the
  // position at 390. The picture was designed 180 above the position, so it goes to 210 and is
  // still overlapped by 20.
  expect(HEIGHTS.map(([id]) => fitted[id].y)).toEqual(tops);
});

test.each([
  [31, 363.66],
  // Three lines of a long name.
  [91, 414.33 - 91],
])('a name of %d points stands at %d, clear of the job below it', (height, top) => {
  const { positions } = readDesign(undefined, 400);
  // A text counts as wrapped above 2.2 times its font size, here 57.2. At 31 the name stays where
  // it was designed; at 91 it has to end where the job begins, at 414.33.
  const drawn = fitOnCard(
    positions,
    [
      ['userName', height, 26],
      ['userPosition', 30, 25],
    ],
    800,
  );
  expect(drawn).toMatchObject({ userName: { y: top }, userPosition: positions.userPosition });
});

test("another program's parser reads the vCard, whatever its values hold", () => {
  // Holds what could break a vCard: separators, a backslash, a line break followed by a closing
  // line, an HTML entity and a placeholder for a missing surname.
  const person = {
    nombre: 'Iñaki',
    apellido1: 'Urrutia; Sáez',
    apellido2: '<NO DEFINIDO>',
    email: 'i&#38;d@example.org',
    entorno: { nombre: 'Oculta' },
    ocupacion: { cargo: 'Obra, \\ taller\nEND:VCARD' },
  };
  // Longer than the 75 octets recommended for a vCard line, and it must still come back whole.
  const photo = `iVBOR${'A'.repeat(300)}`;
  const card = new ICAL.Component(
    ICAL.parse(buildVCard(person, { ...DEFAULT_CONFIGURATION, showCompany: false }, { phone: '600', photo })),
  );
  // In jCal a property is an array of name, parameters, type and value, so index 3 is the value. A
  // missing property gives undefined.
  const value = (name: string) => card.getFirstProperty(name)?.jCal[3];
  // The placeholder surname is left out, the entity is decoded, and the hidden company gives no
  // `org`.
  expect(['n', 'title', 'tel', 'email', 'org', 'photo'].map(value)).toEqual([
    ['Urrutia; Sáez', 'Iñaki', '', '', ''],
    person.ocupacion.cargo,
    '600',
    'i&d@example.org',
    undefined,
    photo,
  ]);
});

test('one card is active at a time, and only when the server agrees', async () => {
  const regular = await signIn('regular');
  // Collects the ids of all active cards, so a second active one would show up.
  const active = ({ getState }: typeof regular) =>
    getState().contactCards.contactCards.flatMap((card) => (card.activa ? card.idTarjetaContacto : []));
  await regular.dispatch(getContactCards());
  await regular.dispatch(activeContactCard({ idTarjetaContacto: 2 }));
  // The server declined this user's request, so card 1 is still the active one in the store.
  expect(active(regular)).toEqual([1]);

  const manager = await signIn('manager');
  await manager.dispatch(getContactCards());
  await manager.dispatch(activeContactCard({ idTarjetaContacto: 2 }));
  expect(active(manager)).toEqual([2]);
  await manager.dispatch(editContactCard({ idTarjetaContacto: 3, activa: true }));
  // The edit alone does not touch the store. Fetching card 3 brings it in as active, and card 2
  // must then stop being so.
  await manager.dispatch(getContactCard({ idTarjetaContacto: 3 }));
  expect(active(manager)).toEqual([3]);
  expect(await manager.dispatch(getActiveContactCard())).toMatchObject({ data: { idTarjetaContacto: 3 } });
});
