/*
 * Opens the selector of people with the team's members taken out, reading the people from the
 * store and loading them if they are missing.
 */
import { useMemo } from 'react';
import { useLoad } from '@/components/ui/screen/useLoad';
import { UsersSelector } from '@/containers/UsersSelector';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getUsersInNetGroupToChat } from '../../actions/users';

interface Props {
  members: PersonRecord[] | undefined;
  /** Gets at least one person, by ascending id. */
  onChoose: (persons: PersonRecord[]) => void;
  onClose: () => void;
}

/** Offers those who are not in the team yet. */
export function MemberPicker({ members, onChoose, onClose }: Props) {
  const users = useAppSelector((state) => state.users.users);
  // Passing undefined asks for no load when the store already has the people.
  const load = useLoad(users ? undefined : getUsersInNetGroupToChat);
  const candidates = useMemo(() => {
    // Ids are compared as text, so 16 and '16' count as the same person. Without `members` the set
    // is empty and everybody is offered.
    const inTeam = new Set(members?.map(({ idPersona }) => String(idPersona)));
    return users?.filter(({ idPersona }) => !inTeam.has(String(idPersona)));
  }, [users, members]);

  return (
    <UsersSelector
      modalVisible
      multiSelection
      title={t('MVL_seleccionar_usuarios')}
      data={candidates}
      load={load}
      onSelectItems={onChoose}
      onCloseModal={onClose}
    />
  );
}
