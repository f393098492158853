/*
 * Lists the people who can be suggested for a net and opens the chosen one in
 * suggestMembersNetInGroups. The list joins the members held in the store with people whom the
 * user adds here, who live only in this screen's state. The next screen receives a callback that
 * takes an added person out again once the suggestions are sent.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { isSameUser } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getSuggestMembersMatrix } from '../actions/members';
import { ListButtons, MARKS } from '../components/members/ItemList';
import { PersonsList, withAdded } from '../components/members/PersonsTabs';
import { UsersSelect, useUsersChooser } from '../components/members/UsersSelect';
import { NetLine } from '../components/NetHeading';
import { byFullName } from '../InvitationsUtils';
import { isNetOwner } from '../NetUtils';

export function SuggestMembersNet({ route }: ScreenProps<'suggestMembersNet'>) {
  const { net } = route.params;
  const load = useLoad(getSuggestMembersMatrix, { idRed: net.idRed });
  // The members are read again on coming back, since suggestions may have been sent meanwhile.
  useOnReturn(load.refresh);
  const members = useAppSelector(({ nets }) => nets.suggesMembers?.[net.idRed]);
  const [added, setAdded] = useState<PersonRecord[]>([]);
  const chooser = useUsersChooser();

  const persons = useMemo(() => {
    // Owners get key 0 and the rest 1, so owners come first in the list that byFullName gives.
    const ownerFirst = (user: PersonRecord) => (isNetOwner({ net, user }) ? 0 : 1);
    return withAdded(sortByKeys(byFullName(members?.diccionario?.personas), ownerFirst), added);
  }, [members, added, net]);

  // Runs later, from the screen opened on top of this one. It filters the state of that moment
  // instead of the list captured when the row was pressed, so people added in between are kept.
  const removeAddedItem = (person: PersonRecord) =>
    setAdded((before) => before.filter((other) => !isSameUser(other, person)));

  // A failed load replaces the list even when older members are in the store. While a reload runs,
  // the list stays in place under the cover. A person counts as added when the very same object is
  // in the added list, not merely one with the same id.
  return (
    <View style={AppStyles.container}>
      <NetLine net={net} />
      {members && !load.failure ? (
        <PersonsList
          persons={persons}
          header={
            <>
              <InfoTextBox message={t('MVL_sugiere_personas_para_la_red')} />
              <ListButtons buttons={[{ title: t('MSG_anadir_personas'), onPress: chooser.open }]} />
            </>
          }
          marksOf={(user) => [isNetOwner({ net, user }) && MARKS.owner]}
          isAdded={(person) => added.includes(person)}
          onPress={(member) => push('suggestMembersNetInGroups', { member, net, removeAddedItem })}
        />
      ) : (
        <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_los_integrantes')} />
      )}
      <UsersSelect chooser={chooser} listed={persons} onSelectItems={(chosen) => setAdded([...chosen, ...added])} />
      {load.loading && members && <BusyCover />}
    </View>
  );
}
