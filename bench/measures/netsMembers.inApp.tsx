import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { View } from 'react-native';
import { Providers } from '@/app/Providers';
import { getStore } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import { UsersNet } from '@/features/nets/components/members/PersonsTabs';
import { UsersSelect } from '@/features/nets/components/members/UsersSelect';
import { usersSlice } from '@/features/people/usersSlice';
import { userSlice } from '@/features/session/userSlice';
import { manyPeople } from '../../gallery/manyEntries';
import { timeUntil, type } from '../longList';
import { type Figure, type InAppMeasure, median } from '../measure';

const ROUNDS = 10;
const SEARCH_REST = 500;

const entorno = { idEntorno: 1 };
const nothing = () => {};
const chooser = (visible: boolean) => ({ visible, load: { retry: nothing }, open: nothing, close: nothing });
const shows = (text: string) => document.body.textContent.includes(text);

/** Everybody is in every group. */
function matrixOf(groups: number, persons: number) {
  const personas = Object.fromEntries(manyPeople(persons).map((person) => [person.idPersona, person]));
  const table = () => Object.fromEntries(Object.keys(personas).map((id) => [id, { equipos: { '-1': true } }]));
  const personasPorGrupo = Object.fromEntries(Array.from({ length: groups }, (_, index) => [index + 1, table()]));
  return { matrix: { personasPorGrupo }, diccionario: { personas } };
}

/** Each goes first as often as the other: a list pays for clearing away the one before it. */
async function compare<Size>(name: string, few: Size, many: Size, time: (size: Size) => Promise<number>, goal: number) {
  const rounds: Record<'few' | 'many', number>[] = [];
  for (let round = 0; round < ROUNDS; round += 2) {
    rounds.push({ few: await time(few), many: await time(many) }, { many: await time(many), few: await time(few) });
  }
  const longer = median(rounds.map((round) => round.many));
  return [
    { name, value: longer, unit: 'ms' },
    { name: '  against the small one', value: longer / median(rounds.map((round) => round.few)), unit: '×', goal },
  ] satisfies Figure[];
}

export const measure: InAppMeasure = async () => {
  const { dispatch } = getStore();
  const root = createRoot(document.body.appendChild(document.createElement('div')));
  const draw = (content: ReactNode) =>
    flushSync(() =>
      root.render(
        <Providers>
          <View style={{ height: 700 }}>{content}</View>
        </Providers>,
      ),
    );
  dispatch(userSlice.actions.USER_SET_USER_DATA({ user: { idPersona: 0, entorno } }));

  async function openTab(currentMembers: ReturnType<typeof matrixOf>) {
    draw(null);
    await sleep(100);
    const tab = { net: { idRed: 1 }, currentMembers, submit: async () => undefined };
    return timeUntil(
      () => draw(<UsersNet {...tab} chooser={chooser(false)} />),
      () => shows('@'),
    );
  }

  async function search(size: number) {
    draw(null);
    const users = manyPeople(size).map((person) => ({ ...person, entorno }));
    dispatch(usersSlice.actions.USERS_GET_USERS_TO_INVITE_SUCCESS({ users }));
    draw(<UsersSelect chooser={chooser(true)} listed={[]} onSelectItems={nothing} />);
    await sleep(300);
    // Finds a screenful in both sizes, but not the first row.
    const time = await timeUntil(
      () => type('persona2'),
      () => !shows('persona1@'),
    );
    return time - SEARCH_REST;
  }

  return [
    ...(await compare(
      'Persons tab, 200 groups of 2000 against 20 members',
      matrixOf(3, 20),
      matrixOf(200, 2000),
      openTab,
      1.5,
    )),
    ...(await compare('Person chooser, search of 5000 against 50', 50, 5000, search, 2)),
  ];
};
