/*
 * Checks how the stored lists of a board behave when changes are refused, when answers arrive late
 * and when a task comes from elsewhere. Each test opens the board afresh, with its three lists
 * loaded, and follows the first card of list 10.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { addEntityToWorkArea, deleteEntityToWorkArea, getWorkAreaBoardItems, moveEntityInWorkArea } from '../actions';
import { findCard, listsOf } from '../workAreasSlice';

const { sandbox, signIn } = await appOnSandbox();

const idAreaTrabajo = 1;
const READ = 'areasTrabajo_getEntidadesDeIdAreaTrabajo';

async function openBoard() {
  const { dispatch, getState } = await signIn('manager');
  const read = (idColumna: number) => dispatch(getWorkAreaBoardItems({ idAreaTrabajo, idColumna }));
  await Promise.all([10, 11, 12].map(read));
  const lists = () => listsOf(getState().workAreas, idAreaTrabajo);
  const id = lists()?.[10]?.[0]?.idTarea ?? '';
  const move = (idColumna: number) => dispatch(moveEntityInWorkArea({ idAreaTrabajo, idColumna, id, orden: 0.5 }));
  return {
    dispatch,
    getState,
    read,
    lists,
    id,
    move,
    listOfCard: () => findCard(getState().workAreas, idAreaTrabajo, id)?.idColumna,
  };
}

test('two refused moves and a refused removal leave the board as it was', async () => {
  const { dispatch, lists, id, move, listOfCard } = await openBoard();
  const before = lists();
  sandbox.fail('areasTrabajo_addEntidad');
  sandbox.fail('areasTrabajo_delEntidad');
  const changes = [move(11), move(12), dispatch(deleteEntityToWorkArea({ idAreaTrabajo, id }))];
  // Nothing has been awaited yet, so this sees the removal already applied on top of both moves,
  // before any refusal arrives.
  expect(listOfCard()).toBeUndefined();
  await Promise.all(changes);
  expect(lists()).toEqual(before);
});

test('a list that was read before a move does not take the card back', async () => {
  const { read, move, listOfCard } = await openBoard();
  const release = sandbox.holdAnswer(READ, { times: 1 });
  const late = read(10);
  // Three reads from opening the board and the late one make four. Waiting for it ensures that the
  // read was sent before the move.
  await expect.poll(() => sandbox.calls(READ)).toHaveLength(4);
  await move(12);
  release();
  await late;
  expect(listOfCard()).toBe(12);
});

test('a task that is added from outside an open board comes last in its list, and only there', async () => {
  const { dispatch, lists, id, listOfCard } = await openBoard();
  await dispatch(addEntityToWorkArea({ idAreaTrabajo, idColumna: 11, id }));
  await expect.poll(() => lists()?.[11]?.at(-1)?.idTarea).toBe(id);
  // The card began in list 10, so finding it in 11 shows that it did not stay behind as well.
  expect(listOfCard()).toBe(11);
});
