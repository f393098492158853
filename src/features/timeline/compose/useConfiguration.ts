/*
 * Collects what a composer needs to settle where a publication goes: the net, group, identity and
 * private person chosen so far, plus the lists each of them is picked from. The loads form a
 * chain, since each gets its action only once the choice before it is known and stays idle until
 * then. Nets lead to groups, the group leads to form templates, and a complete choice leads to the
 * people who can be mentioned. A net or group fixed by the activity or the route skips its own
 * load.
 */
import { useState } from 'react';
import { useLoad } from '@/components/ui/screen/useLoad';
import type { RouteParams } from '@/core/navigation/params';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { getUsersCanBeMentioned } from '@/features/activities/actions/reads';
import { getTemplatesFormByIds } from '@/features/nets/actions/formTemplates';
import { getGroupsByNet } from '@/features/nets/actions/groups';
import { getNets } from '@/features/nets/actions/nets';
import { canPublish, hasGroupForms } from '@/features/nets/GroupUtils';
import { useGroups } from '@/features/nets/hooks';
import { estaRedCifrada, isNetBlocked, sortNets } from '@/features/nets/NetUtils';
import type { NetRecord } from '@/features/nets/records';
import { type Choices, chooseGroup, isComplete } from './choices';

export type Configuration = ReturnType<typeof useConfiguration>;

/** What has been chosen for a publication, and what can be chosen under it. */
export function useConfiguration(params: NonNullable<RouteParams['newActivityConfiguration']>) {
  const { activity, shareForm } = params;
  const user = useMe();
  const writer = { user, activity };
  const givenNet = activity?.red ?? params.net;
  const givenGroup = activity?.grupo ?? params.group;
  // The initializer runs on the first render alone, so later params do not reset the choices. A
  // group that comes without a net is left out, because `givenNet && givenGroup` is then
  // undefined.
  const [choices, setChoices] = useState<Choices>(() => chooseGroup(givenNet, givenNet && givenGroup, writer));
  /** The group of a suggestion, until its net's groups are in. */
  const [awaited, setAwaited] = useState<number>();
  const { selectedNet: net, selectedGroup: group, selectedIdentity, selectedUserNewThread } = choices;

  const netsLoad = useLoad(givenNet ? undefined : getNets, { simplificado: 0 });
  const allNets = useAppSelector(({ nets }) => nets.nets);
  // The 0 is only there to fill the argument: without a net there is no action to send it with.
  const groupsLoad = useLoad(net && !givenGroup ? getGroupsByNet : undefined, { idRed: net?.idRed ?? 0 });
  const groups = useGroups(net).groups?.filter((one) => canPublish(one) && (!shareForm || hasGroupForms(one))) ?? [];
  // State is set while rendering, so React renders again before it draws the outdated choice.
  // Clearing `awaited` is what ends the loop. If the suggested group is not among those that can
  // be published in, `find` yields undefined and the net stands without a group.
  if (awaited && groupsLoad.data) {
    setAwaited(undefined);
    setChoices(
      chooseGroup(
        net,
        groups.find(({ idGrupo }) => sameId(idGrupo, awaited)),
        writer,
      ),
    );
  }

  // Empty ids are dropped, so [7, 0, 9] asks for [7, 9]. When none are left, no templates are
  // requested.
  const formIds = group?.idsFormulariosPlantillas?.flatMap((id) => id || []) ?? [];
  const formsLoad = useLoad(formIds.length ? getTemplatesFormByIds : undefined, { idsPlantillasFormularios: formIds });

  const complete = isComplete(choices, writer);
  const place = {
    idActividad: activity?.idActividad ?? null,
    idRed: net?.idRed,
    idGrupo: group?.idGrupo,
    idIdentidad: selectedIdentity?.idIdentidad ?? null,
  };
  const everybody = useLoad(complete ? getUsersCanBeMentioned : undefined, place);
  const idPersonaHiloPrivado = selectedUserNewThread?.idPersona;
  // The same query narrowed to a private thread. `audience` switches to it once a person is
  // chosen, while `candidates` keeps listing everybody.
  const inPrivate = useLoad(idPersonaHiloPrivado ? getUsersCanBeMentioned : undefined, {
    ...place,
    idPersonaHiloPrivado,
  });

  return {
    writer,
    choices,
    setChoices,
    complete,
    givenNet,
    givenGroup,
    // The choices are replaced, not merged: a group, identity or person picked under the former
    // net must not survive into the new one.
    chooseNet(selectedNet: NetRecord, idGrupo?: number) {
      setChoices({ selectedNet });
      setAwaited(idGrupo);
    },
    nets: () =>
      sortNets(
        allNets?.filter((one) => !isNetBlocked(one) && !estaRedCifrada(one)),
        { user },
      ),
    groups,
    /** Reads again what could not be read: a list that is only unknown must not be shown as empty. */
    unread: {
      net: !allNets && netsLoad.failure && netsLoad.retry,
      group: groups.length === 0 && groupsLoad.failure && groupsLoad.retry,
      person: !everybody.data && everybody.failure && everybody.retry,
    },
    formTemplates: formsLoad.data?.templates ?? [],
    candidates: everybody.data?.users,
    audience: idPersonaHiloPrivado ? inPrivate : everybody,
    hasNets: !!allNets?.length,
    /** Nothing can be chosen yet. */
    waiting: (netsLoad.loading && !allNets) || (groupsLoad.loading && (!!awaited || groups.length === 0)),
    failed: [netsLoad, groupsLoad, formsLoad, everybody, inPrivate].filter(({ failure }) => failure),
  };
}
