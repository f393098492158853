import { useMemo } from 'react';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useAppSelector, useMyId } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { getMemberNetGroup } from '../../actions/groups';
import type { NetRecord } from '../../records';

const WHOLE_NET = 0;

/** The members of a net but the signed-in person. Those of an earlier visit show until the answer is in. */
export function useNetMembers({ idRed }: NetRecord) {
  const load = useLoad(getMemberNetGroup, { idRed, idGrupo: WHOLE_NET });
  useOnReturn(load.refresh);
  const all = useAppSelector(({ groups }) => groups.netGroupMembers?.[`${idRed}:${WHOLE_NET}`]);
  const myId = useMyId();
  return { load, members: useMemo(() => all?.filter(({ idPersona }) => !sameId(idPersona, myId)), [all, myId]) };
}
