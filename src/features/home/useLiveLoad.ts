import { useLoad } from '@/components/ui/screen/useLoad';
import { useMyId } from '@/core/store/hooks';
import type { ServerAction } from '@/service/callServer';
import { useOnReconnect } from '@/service/socket/useOnReconnect';

/** The home's tabs never close, so they load again for another person, another `key`, and after a gap in the pushes. */
export function useLiveLoad(action: () => ServerAction, key?: string) {
  const idPersona = useMyId();
  const load = useLoad(idPersona ? (_: unknown) => action() : undefined, [idPersona, key]);
  useOnReconnect(() => load.loading || load.retry());
  return load;
}
