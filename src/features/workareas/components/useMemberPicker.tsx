/*
 * Lets a screen choose members among the people in the store. The hook keeps only whether the
 * picker is shown; the member list stays with the caller, who gets each new one through
 * `onChange`.
 */
import { useMemo, useState } from 'react';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { UsersSelector } from '@/containers/UsersSelector';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { getUsersInNetGroupToChat } from '@/features/people/actions/users';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { withPicked } from '../members';
import type { WorkAreaMember } from '../records';

/** The people picker of a work area: `open` fetches the people first where need be, and `picker` is to be drawn. */
export function useMemberPicker(
  owner: PersonRecord | null | undefined,
  members: readonly WorkAreaMember[],
  onChange: (members: WorkAreaMember[]) => void,
) {
  const users = useAppSelector(({ users }) => users.users);
  // The owner is kept apart from the members, so he cannot be picked as one. Without loaded people
  // this stays undefined.
  const candidates = useMemo(
    () => users?.filter(({ idPersona }) => !sameId(idPersona, owner?.idPersona)),
    [users, owner],
  );
  const [shown, setShown] = useState(false);
  const { busy, submit } = useSubmit();

  // `busy` belongs to the fetch made here, not to saving the members.
  async function open() {
    if (users) return setShown(true);
    await submit(toldIfFails(getUsersInNetGroupToChat()), () => setShown(true));
  }

  // While closed this is `false`, which React draws as nothing, so each opening mounts a new
  // picker.
  const picker = shown && (
    <UsersSelector
      modalVisible
      multiSelection
      title={t('MVL_seleccionar_usuarios')}
      data={candidates}
      selectedUsers={members}
      onSelectItems={(chosen, listed) => onChange(withPicked(members, chosen, listed))}
      onCloseModal={() => setShown(false)}
    />
  );
  return { open, busy, picker };
}
