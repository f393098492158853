import { useCallback, useEffect, useState } from 'react';
import type { PersonRecord } from '@/core/records';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { getUserById } from '../../actions/users';
import { useUserInfo } from '../../useUserInfo';

const isComplete = ({ __schema }: PersonRecord) => !!__schema?.some((name) => name.includes('persona-completa'));

/**
 * The best record of the person whom a card was opened with: the directory's, which pushes keep current, or else the
 * complete one, looked up once; with their live state. A partial entry of the directory only renews the fields that it
 * has. Undefined when the server knows no such person.
 */
export function useShownPerson(given: PersonRecord): PersonRecord | undefined {
  const dispatch = useAppDispatch();
  const held = useUserInfo(given.idPersona);
  const live = useAppSelector(({ users }) => users.usersGeneralStatus[String(given.idPersona)]);
  const [lookup, setLookup] = useState<{ of: PersonRecord; found?: PersonRecord }>();

  const lookUp = useCallback(
    async (forzar: boolean) => {
      if (given.idPersona === undefined) return;
      const outcome = await dispatch(getUserById({ idPersona: given.idPersona, forzar }));
      if (outcome.ok && (outcome.data || !forzar)) setLookup({ of: given, found: outcome.data });
    },
    [dispatch, given],
  );

  useEffect(() => {
    if (!isComplete(given)) void lookUp(false);
  }, [given, lookUp]);
  useOnReconnect(() => lookUp(true));

  const known = lookup?.of === given ? lookup.found : given;
  const person = held && !isComplete(held) ? { ...known, ...held } : (held ?? known);
  return person && live ? { ...person, estado: live } : person;
}
