import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Providers } from '@/app/Providers';
import { PagedList } from '@/components/ui/screen/PagedList';
import { getStore } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import { MetaFormData } from '@/features/forms/metaforms/MetaFormData';
import type { ResultRow } from '@/features/forms/metaforms/runMetaform';
import { IncidenceItem } from '@/features/incidences/components/list/IncidenceItem';
import { IncidenceDetails } from '@/features/incidences/components/ticket/IncidenceDetails';
import { incidencesSlice } from '@/features/incidences/incidencesSlice';
import type { IncidenceRecord } from '@/features/incidences/records';
import { type InAppMeasure, median } from '../measure';

const ROUNDS = 9;
const { actions } = incidencesSlice;
const Stack = createNativeStackNavigator();

const upTo = (length: number) => Array.from({ length }, (_, index) => index + 1);
const nothing = async () => {};

/** The rows that have been drawn: each reads its ticket's number. */
const drawn = new Set<number>();

const ticket = (
  idTicket: number,
  texto = '<p>Atasca el <b>papel</b> desde el lunes.</p>'.repeat(4),
): IncidenceRecord => ({
  idTicket,
  texto,
  titulo: 'La impresora',
  ambito: {
    idAmbito: 1,
    get nombre() {
      drawn.add(idTicket);
      return 'Informática';
    },
  },
  permisos: { puedoSupervisar: true },
});

function list(incidences: IncidenceRecord[]) {
  getStore().dispatch(actions.INCIDENCES_GET_INCIDENCES({ incidences, isFirst: true }));
  const ids = incidences.map(({ idTicket }) => idTicket);
  const pages = { ids, hasMore: false, reload: nothing, more: nothing, retry: nothing };
  return (
    <PagedList pages={pages} ids={ids} Row={IncidenceItem} rowProps={{ supervisorMode: true }} icon="bug" empty="" />
  );
}

const affecting = (count: number) => (
  <IncidenceDetails
    goToTask={nothing}
    ticket={{ ...ticket(1), personasHanVotado: upTo(count).map((idPersona) => ({ idPersona })) }}
  />
);

function results(count: number) {
  const campos = Object.fromEntries(
    upTo(20).map((index) => [index, { _id: String(index), nombre: `Campo ${index}`, index }]),
  );
  const datos = Object.fromEntries(upTo(20).map((index) => [index, { valor: `Valor ${index}` }]));
  const rows = new Map(
    upTo(count).map((idActividad): [number, ResultRow] => [idActividad, { idActividad, datos, valueToFilter: '' }]),
  );
  const found = { metaFormData: rows, metaFormTotal: count, metaFormBytes: 0, status: 'finished' } as const;
  return <MetaFormData metaForm={{ _id: '', idMetaformulario: 1, campos }} results={found} />;
}

export const measure: InAppMeasure = async () => {
  const frame = document.body.appendChild(document.createElement('div'));
  frame.style.cssText = 'position: fixed; inset: 0; display: flex';
  const root = createRoot(frame);
  const draw = (content: ReactNode) =>
    flushSync(() =>
      root.render(
        <Providers>
          <NavigationContainer>
            <Stack.Navigator>
              <Stack.Screen name="bench">{() => content}</Stack.Screen>
            </Stack.Navigator>
          </NavigationContainer>
        </Providers>,
      ),
    );

  async function time(make: () => ReactNode) {
    draw(null);
    const content = make();
    await sleep(150);
    const began = performance.now();
    draw(content);
    frame.getBoundingClientRect();
    return performance.now() - began;
  }
  async function ratio(few: () => ReactNode, many: () => ReactNode) {
    // The first drawing also runs the modules.
    await time(few);
    const ratios: number[] = [];
    for (let round = 0; round < ROUNDS; round++) ratios.push((await time(many)) / (await time(few)));
    return median(ratios);
  }

  const long = '<p>Atasca el <b>papel</b> desde el lunes.</p>'.repeat(2300);
  const texts = await ratio(
    () => list(upTo(20).map((id) => ticket(id))),
    () => list(upTo(20).map((id) => ticket(id, long))),
  );
  const persons = await ratio(
    () => affecting(5),
    () => affecting(500),
  );
  const table = await ratio(
    () => results(50),
    () => results(5000),
  );

  await time(() => list(upTo(2000).map((id) => ticket(id))));
  await sleep(2000);
  drawn.clear();
  const vote = { idTicket: 1, numVotos: 2, addVote: true, isMine: false };
  flushSync(() => getStore().dispatch(actions.INCIDENCES_ADD_REMOVE_VOTE_INCIDENCE_SOCKET(vote)));

  return [
    { name: 'Tickets: texts of 100 kB against short ones', value: texts, unit: '×', goal: 1.3 },
    { name: 'Tickets: redrawn by one vote, 2000 held', value: drawn.size, unit: '', goal: 1 },
    { name: 'Ticket: 500 affected persons against 5', value: persons, unit: '×', goal: 1.2 },
    { name: 'Metaform: open 5000 rows against 50', value: table, unit: '×', goal: 1.5 },
  ];
};
