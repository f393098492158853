/*
 * Asks which persons may see a file, starting from the earlier readers or, without any, from
 * everybody. The opener sorts the persons and the dialog keeps the ticks.
 */
import { useState } from 'react';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { CheckListModal } from '@/containers/CheckListModal';
import { describePerson, PERSON_ROW_HEIGHT } from '@/containers/picker/PersonRow';
import { idOf } from '@/containers/picker/useCheckedPeople';
import type { PersonRecord } from '@/core/records';
import { getUserFromStore } from '@/core/store/selectors';
import { findUsers } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import type { UploadedFileRecord } from '../records';

/**
 * Always an object when confirmed, even with personasPuedenVer undefined for everybody, so callers
 * can tell that from a closed dialog.
 */
type Choice = Pick<UploadedFileRecord, 'personasPuedenVer'>;
type Props = OverlayControls<Choice> & { users: readonly PersonRecord[]; readers?: readonly number[]; author: number };

/** Asks who of `users` will see a file. The author always does. With nobody excluded the choice holds no list. */
export function chooseReaders(users: readonly PersonRecord[], readers?: readonly number[]) {
  const author = Number(getUserFromStore()?.idPersona);
  // 0 for the author and 1 for others, so the subtraction puts the author first; equal values fall
  // through to the names.
  const isOther = (person: PersonRecord) => Number(idOf(person) !== author);
  const sorted = [...users].sort(
    (a, b) => isOther(a) - isOther(b) || (a.nombreCompleto ?? '').localeCompare(b.nombreCompleto ?? ''),
  );
  return openOverlay<Choice>((controls) => (
    <UsersCanShowFile users={sorted} readers={readers} author={author} {...controls} />
  ));
}

function UsersCanShowFile({ users, readers, author, resolve, dismiss }: Props) {
  // An empty readers list is kept as it is and ticks only the author, whose row is disabled.
  const [checked, setChecked] = useState<ReadonlySet<number>>(() => new Set(readers ?? users.map(idOf)).add(author));
  // Tests the persons shown and not the number of ticks, since readers may hold ids outside users.
  const isEverybody = users.every((person) => checked.has(idOf(person)));
  return (
    <CheckListModal
      title={t('MSG_quien_vera_este_archivo')}
      items={users}
      idOf={idOf}
      find={findUsers}
      describe={(person) => ({ ...describePerson(person), disabled: idOf(person) === author })}
      rowHeight={PERSON_ROW_HEIGHT}
      checked={checked}
      onChange={setChecked}
      onConfirm={() => resolve({ personasPuedenVer: isEverybody ? undefined : [...checked].sort((a, b) => a - b) })}
      onClose={dismiss}
    />
  );
}
