/*
 * Settings home: a header with the person's name, email and entorno, above the list of options. It
 * also requests the personal data of the user's network as soon as idRed is known, and again if
 * idRed changes.
 */
import { useEffect } from 'react';
import { GroupedPage } from '@/components/ui/screen/RowGroup';
import { useAppDispatch, useMe } from '@/core/store/hooks';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { getPersonalData } from '@/features/nets/personalData';
import { HeaderLine, PersonHeader } from '@/features/people/components/PersonHeader';
import { Options } from '../components/Options';

export function Configuration() {
  const dispatch = useAppDispatch();
  const user = useMe();
  const idRed = user?.redMiQuelva?.idRed;

  // The profile and the contact card then open with the personal data at hand.
  useEffect(() => {
    if (idRed) void dispatch(getPersonalData(idRed));
  }, [dispatch, idRed]);

  // Has to come after the hooks, since React needs the same hooks to run on every render, with or
  // without a user.
  if (!user) return null;
  const header = (
    <PersonHeader person={user} name={bestUserName(user)} bandHeight={130}>
      <HeaderLine text={getTextWithoutHTML(user.email)} />
      <HeaderLine text={user.entorno?.nombre} />
    </PersonHeader>
  );
  return (
    <GroupedPage header={header}>
      <Options user={user} />
    </GroupedPage>
  );
}
