/*
 * Measures ticket lists, a ticket's details and a metaform's table with large content against
 * small, and counts the rows that one vote redraws. The openings get their data ready-made,
 * through the store for the list and as props for the others. For the vote, a list of 2000 is
 * opened last and stays on screen. Each ticket adds its number to a shared set when its scope's
 * name is read, so clearing the set before the vote leaves just the redraws.
 */
import { PagedList } from '@/components/ui/screen/PagedList';
import { getStore } from '@/core/store/store';
import { MetaFormData } from '@/features/forms/metaforms/MetaFormData';
import type { ResultRow } from '@/features/forms/metaforms/runMetaform';
import { IncidenceItem } from '@/features/incidences/components/list/IncidenceItem';
import { IncidenceDetails } from '@/features/incidences/components/ticket/IncidenceDetails';
import { incidencesSlice } from '@/features/incidences/incidencesSlice';
import type { IncidenceRecord } from '@/features/incidences/records';
import { count, type InAppMeasure, ratio, upTo } from '../measure';
import { openingsOf, openWhole, time, wholePages } from '../stage';

const { actions } = incidencesSlice;

const nothing = async () => {};

/** The rows that have been drawn: each reads its ticket's number. */
const drawn = new Set<number>();

/**
 * One repetition is 45 characters, so 4 make a text of 180 and 2300 one of 103,500, the 100 kB of
 * the figure's name.
 */
const paragraphs = (count: number) => '<p>Atasca el <b>papel</b> desde el lunes.</p>'.repeat(count);

const ticket = (idTicket: number, texto = paragraphs(4)): IncidenceRecord => ({
  idTicket,
  texto,
  titulo: 'La impresora',
  ambito: {
    idAmbito: 1,
    // Every ticket has a scope object of its own, so that the getter knows which row is reading
    // it.
    get nombre() {
      drawn.add(idTicket);
      return 'Informática';
    },
  },
  permisos: { puedoSupervisar: true },
});

/**
 * Fills the store while the element is being made, so the rows find their tickets there; the list
 * itself gets ids and not records.
 */
function list(incidences: IncidenceRecord[]) {
  getStore().dispatch(actions.INCIDENCES_GET_INCIDENCES({ incidences, isFirst: true }));
  const ids = incidences.map(({ idTicket }) => idTicket);
  return (
    <PagedList
      pages={wholePages(ids)}
      ids={ids}
      Row={IncidenceItem}
      rowProps={{ supervisorMode: true }}
      icon="bug"
      empty=""
    />
  );
}

const affecting = (count: number) => (
  <IncidenceDetails
    goToTask={nothing}
    ticket={{ ...ticket(1), personasHanVotado: upTo(count).map((idPersona) => ({ idPersona })) }}
  />
);

/**
 * Builds finished results with 20 fields a row, so 5000 rows hold 100,000 values against 1000 for
 * 50. The rows share one datos object, which keeps the making of the data cheap.
 */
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
  // Both lists have 20 tickets, so the length of the texts is all that differs.
  const texts = await openingsOf([paragraphs(4), paragraphs(2300)], (text) =>
    list(upTo(20).map((id) => ticket(id, text))),
  );
  const persons = await openingsOf([5, 500], affecting);
  const table = await openingsOf([50, 5000], results);

  await openWhole(() => list(upTo(2000).map((id) => ticket(id))));
  // Opening the list has marked the rows it drew; without this they would count as redrawn by the
  // vote.
  drawn.clear();
  // The vote goes to ticket 1, from the start of the list, where its row is mounted and can be
  // redrawn.
  const vote = { idTicket: 1, numVotos: 2, addVote: true, isMine: false };
  time(() => getStore().dispatch(actions.INCIDENCES_ADD_REMOVE_VOTE_INCIDENCE_SOCKET(vote)));

  return [
    ratio('Tickets: texts of 100 kB against short ones', texts, 1.3),
    count('Tickets: redrawn by one vote, 2000 held', drawn.size, 1),
    ratio('Ticket: 500 affected persons against 5', persons, 1.2),
    ratio('Metaform: open 5000 rows against 50', table, 1.5),
  ];
};
