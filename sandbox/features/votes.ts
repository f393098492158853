/*
 * Holds the polls of a world and counts their votes. A poll's votes map a person's id to the id of
 * the chosen candidate, so a person has at most one vote and voting again replaces it. No totals
 * are stored: `resultsOf` counts afresh from the map for the poll screen, for a chat message and
 * after a vote.
 */
import { type Call, type Feature, method } from '../core/feature';
import { fixed, text } from '../core/params';
import { demand, refuse } from '../core/refusal';
import { defineState } from '../core/world';
import { persons } from '../directory/persons';

export const demoPolls = { islands: 'islas', dinner: 'cena' };

type Poll = { titular: string; candidates: Record<string, string>; votes: Map<number, string> };

const ISLANDS = [
  'el-hierro',
  'fuerteventura',
  'gran-canaria',
  'la-gomera',
  'la-palma',
  'lanzarote-chinijos',
  'tenerife',
];

function poll(titular: string, candidates: Poll['candidates'], choices: string): Poll {
  const ids = Object.keys(candidates);
  // Each character of `choices` is a position in `ids`, and its index plus 11 is the voter's id.
  // In '101121' person 11 picks position 1, which is candidate '2', and person 12 picks position
  // 0, candidate '1'.
  return {
    titular,
    candidates,
    votes: new Map([...choices].map((choice, index) => [11 + index, ids[Number(choice)] ?? ''])),
  };
}

const polls = defineState(
  () =>
    new Map([
      [
        demoPolls.islands,
        poll('¿Qué isla es?', Object.fromEntries(ISLANDS.map((id) => [id, id])), '6626462606163656426'),
      ],
      [
        demoPolls.dinner,
        poll('¿Qué día hacemos la cena de equipo?', { 1: 'Jueves', 2: 'Viernes', 3: 'Sábado' }, '101121'),
      ],
    ]),
);

type Asking = Pick<Call, 'world' | 'me'>;

const pollById = ({ world }: Asking, id: string) => polls(world).get(id) ?? refuse('No existe la votación');

function resultsOf(call: Asking, id: string) {
  const { candidates, votes } = pollById(call, id);
  // Results depend on who asks: a person without a vote gets null in `tuVoto`.
  const mine = votes.get(call.me.idPersona);
  const count = (candidate: string) => {
    const total = [...votes.values()].filter((vote) => vote === candidate).length;
    // Shares are rounded one by one, so they need not add up to 100: 4, 1 and 1 of 6 votes give
    // 67, 17 and 17. With no votes the divisor becomes 1, which gives 0 rather than NaN.
    return [candidate, { total, porcentaje: Math.round((100 * total) / (votes.size || 1)) }];
  };
  return {
    tuVoto: mine ? { idCandidato: mine } : null,
    recuento: Object.fromEntries(Object.keys(candidates).map(count)),
    totalVotos: votes.size,
  };
}

/** The `votacion` of a chat message. */
export function quizRecord(call: Asking, idVotacion: string) {
  const { titular, candidates } = pollById(call, idVotacion);
  const candidatos = Object.entries(candidates).map(([idCandidato, nombre]) => ({ idCandidato, nombre }));
  return { idVotacion, titular, candidatos, resultados: resultsOf(call, idVotacion) };
}

export const votes: Feature = {
  methods: {
    votaciones_getResultados: method({ idVotacion: text, decimales: fixed(0) }, (call, { idVotacion }) =>
      resultsOf(call, idVotacion),
    ),

    votaciones_votar: method({ idVotacion: text, idCandidato: text }, (call, { idVotacion, idCandidato }) => {
      const { candidates, votes } = pollById(call, idVotacion);
      // Only the poll's own ids pass, not names that objects inherit, such as `toString`. This
      // must come before the vote is stored.
      demand(Object.hasOwn(candidates, idCandidato));
      votes.set(call.me.idPersona, idCandidato);
      // The message carries just the poll's id, since the results hold a `tuVoto` that differs
      // from person to person.
      call.push.toPersons(persons(call.world).keys(), { tipo: 'votaciones', subtipo: 'votado', data: { idVotacion } });
      return resultsOf(call, idVotacion);
    }),
  },
};
