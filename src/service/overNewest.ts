import type { ServerAction } from './callServer';

/**
 * For a method that takes all fields of a record, of which the person has changed a few: the others go out as the
 * server has them now. As the form had read them, they would undo what a colleague has changed since. `read` tells its
 * failures: see `toldIfFails`.
 */
export const overNewest =
  <Newest, Result>(read: ServerAction<Newest>, save: (newest: Newest) => ServerAction<Result>): ServerAction<Result> =>
  async (dispatch) => {
    const newest = await dispatch(read);
    return newest.ok ? dispatch(save(newest.data)) : newest;
  };
