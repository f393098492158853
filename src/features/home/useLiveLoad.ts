import { useLoad } from '@/components/ui/screen/useLoad';
import { useToday } from '@/components/ui/useToday';
import { useMyId } from '@/core/store/hooks';
import type { ServerAction } from '@/service/callServer';

/**
 * The home's tabs never close, so they load again for another person, and on another day: what is upcoming is another
 * then, and dates such as "yesterday" are drawn anew.
 */
export function useLiveLoad<Result>(action: () => ServerAction<Result>) {
  const idPersona = useMyId();
  return useLoad(idPersona ? (_: unknown) => action() : undefined, [idPersona, useToday()]);
}
