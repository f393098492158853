/*
 * Shows who reacted to a message and with what. The reactions arrive keyed by person id; each key
 * is matched to a chat member to get the person, and each row then uses that person's id to find
 * the reaction again for its icon.
 */
import { Icon } from '@/components/ui/icons/Icon';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { AppStyles } from '@/components/ui/theme';
import { MemberRow } from '@/containers/MemberRow';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { sameId } from '@/core/utils/sameId';
import { sortFirstMeByName } from '@/core/utils/UserUtils';
import { findReaction } from '../reactions';

export function ListPersonReactions({ route }: ScreenProps<'listPersonReactions'>) {
  const { reactions = {}, chatMembers } = route.params;
  // Object keys are strings, hence sameId and not a strict comparison. An id with no matching
  // member yields an empty array, which flatMap drops, so that person gets no row.
  const persons = Object.keys(reactions).flatMap(
    (id) => chatMembers?.find(({ persona }) => sameId(persona?.idPersona, id))?.persona ?? [],
  );
  return (
    <List
      style={AppStyles.container}
      data={sortFirstMeByName(persons, undefined)}
      keyExtractor={({ idPersona }) => String(idPersona)}
      renderItem={({ item }) => {
        // A reaction that findReaction does not know leaves the row without an icon, but the
        // person stays listed.
        const given = findReaction(reactions[String(item.idPersona)]?.reaccion);
        const right = given && (
          <Icon name={given.icon.name} solid size={20} color={given.icon.color} label={given.name} />
        );
        return <MemberRow member={item} right={right} onPress={() => push('userInfo', { currentUser: item })} />;
      }}
      ListFooterComponent={ListFinalMark}
    />
  );
}
