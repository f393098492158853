import { type ServerAction, toldIfFails } from './callServer';
import { surely } from './soon';

/**
 * For a method that takes all fields of a record, of which the person has changed a few: the others go out as the
 * server has them now. As the form had read them, they would undo what a colleague has changed since. A reading that
 * fails is told like a failed write, unless it is `quiet`: then the screen tells it.
 */
export const overNewest =
  <Newest, Result>(
    read: ServerAction<Newest>,
    save: (newest: Newest) => ServerAction<Result>,
    { quiet = false } = {},
  ): ServerAction<Result> =>
  async (dispatch) => {
    const newest = await dispatch(quiet ? surely(read) : toldIfFails(surely(read)));
    return newest.ok ? dispatch(save(newest.data)) : newest;
  };
