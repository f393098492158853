import { useLoad } from '@/components/ui/screen/useLoad';
import { useAppSelector, useMyId } from '@/core/store/hooks';
import type { ServerAction } from '@/service/callServer';

/**
 * The home's tabs never close, so they load again for another person, and on another day: what is upcoming is another
 * then, and dates such as "yesterday" are drawn anew.
 */
export function useLiveLoad<Result>(action: () => ServerAction<Result>) {
  const idPersona = useMyId();
  // Read anew at every change of the store, and so also when the app returns.
  const today = useAppSelector(() => new Date().toDateString());
  return useLoad(idPersona ? (_: unknown) => action() : undefined, [idPersona, today]);
}
