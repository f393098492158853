/*
 * Shows the people of a net in four tabs: members, identities, supervisors and received
 * suggestions. All of them feed PersonsList, differing in who is listed, which marks are shown and
 * which typeElement is passed on when a row is tapped. The first three take their people from
 * useOtherMembers, which leaves out the current user. UsersNet additionally merges in people just
 * chosen but not yet part of the member list.
 */
import { type ReactElement, useMemo } from 'react';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { describePerson } from '@/containers/picker/PersonRow';
import { idOf } from '@/containers/picker/useCheckedPeople';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { useMyId } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { byFullName, getPersonasDeLaRed, getSegurenciasDeLaRed, NO_TEAM, rolesOf } from '../../InvitationsUtils';
import { ROLE_NAMES } from '../../memberModes';
import type { Member } from '../../routes';
import { ItemList, ListButtons, MARKS, type Mark, NoDataSection } from './ItemList';
import { type Chooser, UsersSelect } from './UsersSelect';
import { type TabProps, useInvitations } from './useInvitations';

type ListProps = {
  persons: readonly Member[];
  header: ReactElement;
  empty?: ReactElement;
  marksOf?: (person: Member) => (Mark | false | undefined)[];
  isAdded?: (person: Member) => boolean;
  onPress: (person: Member) => void;
};

/**
 * The person's id is the list key, so persons must not contain the same id twice. Marks and the
 * added look are computed per row as it renders.
 */
export function PersonsList({ persons, header, empty, marksOf, isAdded, onPress }: ListProps) {
  return (
    <List
      data={persons}
      keyExtractor={({ idPersona }) => String(idPersona)}
      windowSize={5}
      ListHeaderComponent={header}
      ListEmptyComponent={empty}
      renderItem={({ item }) => (
        <ItemList
          {...describePerson(item)}
          marks={marksOf?.(item)}
          added={isAdded?.(item)}
          onPress={() => onPress(item)}
        />
      )}
    />
  );
}

/** Those of `added` who aren't listed yet, after the others. */
export function withAdded<Person extends PersonRecord>(listed: Person[], added: Person[]) {
  // Only ids from listed are checked. Listed 1, 2 with added 2, 3 gives 1, 2, 3, where 2 is the
  // listed object. Repeats within added itself would pass through.
  const ids = new Set(listed.map(idOf));
  return [...listed, ...added.filter((person) => !ids.has(idOf(person)))];
}

function useOtherMembers({ net, currentMembers }: TabProps) {
  const myId = useMyId();
  // Memoised so that the array keeps its identity between renders until members, net or user
  // change; the merge in UsersNet depends on that.
  return useMemo(
    () => byFullName(getPersonasDeLaRed({ currentMembers, net })).filter(({ idPersona }) => !sameId(idPersona, myId)),
    [currentMembers, net, myId],
  );
}

const pendingMark = ({ hasInvitation }: Member) => hasInvitation && MARKS.pending;

export function UsersNet({ chooser, ...tab }: TabProps & { chooser: Chooser }) {
  const { net, currentMembers } = tab;
  const members = useOtherMembers(tab);
  // The callback names the targets of an invitation as pairs of person and team. Here each person
  // yields one pair with NO_TEAM, meaning the invitation isn't tied to a team.
  const { added, add, retryButton } = useInvitations(tab, t('MSG_invitar_usuarios'), ({ idPersona }: Member) => [
    [idPersona, NO_TEAM],
  ]);
  const persons = useMemo(() => withAdded(members, added), [members, added]);

  function marksOf(person: Member) {
    // Ownership outranks any role. Otherwise the first entry of rolesOf is used, and a person
    // without roles gets no such mark.
    const role = person.isNetOwner ? 'owner' : rolesOf(currentMembers, person)[0];
    return [person.fromTeam && MARKS.fromTeam, pendingMark(person), role && MARKS[role]];
  }

  // The added look and the tap test compare objects, not ids. That works because withAdded passes
  // the chosen objects through unchanged. Once the member list contains the same id, its own
  // object is shown instead, so the row loses the highlight and can be opened. Chosen people who
  // aren't listed yet can't be opened.
  return (
    <>
      <PersonsList
        persons={persons}
        header={
          <>
            <InfoTextBox title={t('MSG_personas')} message={t('MVL_gestionar_las_personas_de_la_red')} />
            <ListButtons buttons={[{ title: t('MSG_anadir_personas'), onPress: chooser.open }, retryButton]} />
          </>
        }
        marksOf={marksOf}
        isAdded={(person) => added.includes(person)}
        onPress={(member) => !added.includes(member) && push('inviteMembersNetInGroups', { member, net })}
      />
      <UsersSelect chooser={chooser} listed={persons} onSelectItems={add} />
    </>
  );
}

/**
 * Only the pending mark is shown here, and the identity type tells the next screen what is being
 * edited.
 */
export function Identities(tab: TabProps) {
  return (
    <PersonsList
      persons={useOtherMembers(tab)}
      header={<InfoTextBox title={t('MSG_identidades')} message={t('MVL_gestionar_las_identidades_de_la_red')} />}
      marksOf={(person) => [pendingMark(person)]}
      onPress={(member) => push('inviteMembersNetInGroups', { typeElement: 'identity', member, net: tab.net })}
    />
  );
}

export function Supervisors(tab: TabProps) {
  function roleLine(person: Member): Mark | undefined {
    // The spread copy drops the icon but keeps text and colour, so the owner line looks like the
    // role lines below, which have no icon either.
    if (person.isNetOwner) return { ...MARKS.owner, icon: undefined };
    // Takes the last role, where the members tab takes the first. The text comes from ROLE_NAMES,
    // while the colour is shared with MARKS and makes the line bold.
    const role = rolesOf(tab.currentMembers, person).at(-1);
    return role && { text: ROLE_NAMES[role], color: MARKS[role].color };
  }
  return (
    <PersonsList
      persons={useOtherMembers(tab)}
      header={
        <InfoTextBox title={t('MSG_supervisores_y_vips')} message={t('MVL_gestionar_los_supervisores_de_la_red')} />
      }
      marksOf={(person) => [pendingMark(person), roleLine(person)]}
      onPress={(member) => push('inviteMembersNetInGroups', { typeElement: 'supervisors', member, net: tab.net })}
    />
  );
}

/**
 * Works from the suggestions in the member matrix instead of the net's people, so the current user
 * isn't filtered out here. This is the one tab that passes a text for an empty list.
 */
export function ReceivedSuggestionsUsers({ net, currentMembers }: TabProps) {
  return (
    <PersonsList
      persons={useMemo(() => byFullName(getSegurenciasDeLaRed(currentMembers)), [currentMembers])}
      header={
        <InfoTextBox title={t('MSG_sugerencias_recibidas')} message={t('MVL_gestionar_las_sugerencias_de_la_red')} />
      }
      empty={<NoDataSection message={t('MSG_no_tiene_sugerencias_pendientes_en_esta_red')} />}
      onPress={(member) => push('inviteMembersNetInGroups', { typeElement: 'suggestions', member, net })}
    />
  );
}
