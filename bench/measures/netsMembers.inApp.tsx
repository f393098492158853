/*
 * Measures two lists of people inside the app: the persons tab of a net, with large groups against
 * small ones, and the search in the person chooser, with 5000 people against 50. The tab gets its
 * members as a prop, while the chooser reads its people from the store, so these are dispatched
 * before it is drawn. The session's user is set before both and shares the people's entorno.
 */
import { getStore } from '@/core/store/store';
import { UsersNet } from '@/features/nets/components/members/PersonsTabs';
import { UsersSelect } from '@/features/nets/components/members/UsersSelect';
import { usersSlice } from '@/features/people/usersSlice';
import { userSlice } from '@/features/session/userSlice';
import { manyPeople } from '../../gallery/manyEntries';
import { type InAppMeasure, ratio } from '../measure';
import { openingsOf, openWhole, timesOf, type, work } from '../stage';

const entorno = { idEntorno: 1 };
const nothing = () => {};
const chooser = (visible: boolean) => ({ visible, load: { retry: nothing }, open: nothing, close: nothing });

/** Everybody is in every group. */
function matrixOf(groups: number, persons: number) {
  const personas = Object.fromEntries(manyPeople(persons).map((person) => [person.idPersona, person]));
  // A function, so that every group gets a table of its own instead of all pointing to one object.
  const table = () => Object.fromEntries(Object.keys(personas).map((id) => [id, { equipos: { '-1': true } }]));
  const personasPorGrupo = Object.fromEntries(Array.from({ length: groups }, (_, index) => [index + 1, table()]));
  return { matrix: { personasPorGrupo }, diccionario: { personas } };
}

const personsTab = (currentMembers: ReturnType<typeof matrixOf>) => (
  <UsersNet
    net={{ idRed: 1 }}
    currentMembers={currentMembers}
    submit={async () => undefined}
    chooser={chooser(false)}
  />
);

async function search(size: number) {
  // The people are dispatched and drawn before the timing starts; what is timed is the typing and
  // the wait until the first row has gone.
  await openWhole(() => {
    const users = manyPeople(size).map((person) => ({ ...person, entorno }));
    getStore().dispatch(usersSlice.actions.USERS_GET_USERS_TO_INVITE_SUCCESS({ users }));
    return <UsersSelect chooser={chooser(true)} listed={[]} onSelectItems={nothing} />;
  });
  // Finds a screenful in both sizes, but not the first row.
  return work(() =>
    probe.timeUntil(
      () => type('persona2'),
      () => !probe.shows('persona1@'),
    ),
  );
}

export const measure: InAppMeasure = async () => {
  getStore().dispatch(userSlice.actions.USER_SET_USER_DATA({ user: { idPersona: 0, entorno } }));
  // Membership grows with both numbers: 3 groups of 20 make 60 entries, 200 groups of 2000 make
  // 400,000.
  const tab = await openingsOf([matrixOf(3, 20), matrixOf(200, 2000)], personsTab);
  return [
    ratio('Persons tab: 200 groups of 2000 against 20 members', tab, 1.5),
    ratio('Person chooser: search of 5000 against 50', await timesOf([50, 5000], search, 7), 2),
  ];
};
