/*
 * Checks what happens to a record in the store when the server sends it again. For tasks, tickets
 * and nets, one action puts a full record in place and another brings it anew, first short and
 * then whole; the state is compared after each. A last test does the same for a link that is
 * opened again.
 */
import { signedInStore } from '@test/store';
import { expect, test } from 'vitest';
import type { Action } from '@/core/store/store';
import { incidencesSlice } from '@/features/incidences/incidencesSlice';
import { linksSlice } from '@/features/links/linksSlice';
import { netsSlice } from '@/features/nets/netsSlice';
import { tasksSlice } from '@/features/tasks/tasksSlice';

type Fields = Record<string, unknown>;
/**
 * Taken from the test store itself, so the table's selectors follow any change in the shape of the
 * state.
 */
type State = ReturnType<Awaited<ReturnType<typeof signedInStore>>['getState']>;

/** Where a server's record comes over a held one: how it comes, where it lies, and what only some answers bring. */
const PLACES: [string, Fields, (record: never) => Action, (record: never) => Action, (state: State) => unknown][] = [
  [
    'task',
    {},
    (task) => tasksSlice.actions.TASKS_GET_TASK_SUCCESS({ task }),
    (task) => tasksSlice.actions.TASKS_ADD_TASKS({ tasks: [task] }),
    ({ tasks }) => tasks.tasks[1],
  ],
  [
    'ticket',
    { _completo: true, comentarios: [{ idComentario: 1 }] },
    (incidence) => incidencesSlice.actions.INCIDENCES_GET_INCIDENCE_BY_ID({ incidence }),
    (ticket) => incidencesSlice.actions.INCIDENCES_GET_INCIDENCES({ incidences: [ticket], isFirst: true }),
    ({ incidences }) => incidences.incidences[1],
  ],
  [
    'net',
    { grupos: [{ idGrupo: 1 }] },
    (net) => netsSlice.actions.NETS_GET_SUCCESS({ nets: [net] }),
    (net) => netsSlice.actions.NETS_GET_BY_ID_SUCCESS({ net }),
    ({ nets }) => nets.nets?.[0],
  ],
];

test.each(PLACES)(
  'what a whole %s leaves out is no longer so, and a short one changes only what it tells',
  async (...place) => {
    // `hold` puts the first record in the store, `renew` sends the later ones, and `held` finds
    // the result. `rare` holds the fields that must outlast even a whole record, such as a
    // ticket's `comentarios`.
    const [, rare, hold, renew, held] = place;
    const { dispatch, getState } = await signedInStore();
    // Every record carries all three ids, so the same object serves each slice, which finds its
    // own.
    const ids = { idTarea: '1', idTicket: 1, idRed: 1 };
    const before = {
      ...ids,
      publica: true,
      tags: [{ tag: 'obra' }],
      urlImagen: 'a.png',
      permisos: { puedeEditar: true },
    };
    // The three slices expect different records; `never` lets one table and one test body serve
    // them all.
    dispatch(hold({ ...before, ...rare } as never));
    // Without `permisos` the record is a short one: the title is added, and `publica`, `tags` and
    // the rest stay.
    dispatch(renew({ ...ids, titulo: 'Corto' } as never));
    expect(held(getState())).toEqual({ ...before, ...rare, titulo: 'Corto' });
    // With `permisos`, even empty, it is a whole one: `publica`, `tags` and `urlImagen` must go,
    // while `rare` stays.
    dispatch(renew({ ...ids, titulo: 'Entero', permisos: {} } as never));
    expect(held(getState())).toEqual({ ...ids, ...rare, titulo: 'Entero', permisos: {} });
  },
);

test('a link opened again is no longer over', async () => {
  const { dispatch, getState } = await signedInStore();
  dispatch(linksSlice.actions.LINKS_GET_LINKS_SUCCESS([{ idLink: 1, caducado: true }]));
  dispatch(linksSlice.actions.LINKS_CHANGE_SUCCESS({ idLink: 1, link: { idLink: 1, caducidad: 24 } }));
  // `caducado` must not survive from the old link, which a plain merge of the two would let
  // happen. `toEqual` would accept it as undefined.
  expect(getState().links.links).toEqual([{ idLink: 1, caducidad: 24 }]);
});
