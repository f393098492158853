import { onSessionEnd } from '@/core/sessionScope';
import type { Outcome, ServerAction } from './callServer';

/** For a catalogue that several screens ask for: whoever asks while it is being read gets the same answer. */
export function shareRunning<Result>(read: ServerAction<Result>): ServerAction<Result> {
  let running: Promise<Outcome<Result>> | undefined;
  onSessionEnd(() => {
    running = undefined;
  });
  return async (dispatch) => {
    const own = running ?? dispatch(read);
    running = own;
    const outcome = await own;
    if (running === own) running = undefined;
    return outcome;
  };
}
