import { useLoad } from '@/components/ui/screen/useLoad';
import { useMyId } from '@/core/store/hooks';
import type { ServerAction } from '@/service/callServer';

/** The home's tabs never close, so they load again for another person and for another `key`. */
export function useLiveLoad<Result>(action: () => ServerAction<Result>, key?: string) {
  const idPersona = useMyId();
  return useLoad(idPersona ? (_: unknown) => action() : undefined, [idPersona, key]);
}
