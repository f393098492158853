/*
 * Shows the teams of a net together with teams just chosen for invitation, and lets the user
 * choose more. A choice made in the dialog goes to `add` of `useInvitations`, which turns each
 * team into pairs of person and team, asks for confirmation and submits them. Until that ends, the
 * chosen teams stay in `added` and are listed beside those found in the members matrix. Pressing a
 * team opens the screen for inviting its persons.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { useLoad } from '@/components/ui/screen/useLoad';
import { findBy } from '@/components/ui/select/useSearch';
import { AppColors } from '@/components/ui/theme';
import { CheckListModal } from '@/containers/CheckListModal';
import { push } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { getTeams } from '@/features/people/actions/teams';
import { TeamIcon } from '@/features/people/components/teams/TeamIcon';
import { t } from '@/i18n';
import { getEquiposDeLaRed, othersIn, personsOf, valuesOf } from '../../InvitationsUtils';
import type { MemberTeam } from '../../routes';
import { ItemList, ListButtons, NoDataSection } from './ItemList';
import { type TabProps, useInvitations } from './useInvitations';

const FACES = 3;
/**
 * One shared empty set, so that clearing the checks always gives the same object.
 */
const NONE: ReadonlySet<number> = new Set();

/**
 * Turned into a number because the checks are kept in a `Set<number>`, where '7' would not match
 * 7.
 */
const idOf = ({ idEquipo }: MemberTeam) => Number(idEquipo);
const findTeams = findBy(({ nombre }: MemberTeam) => nombre);

export const describeTeam = ({ nombre = '', icono, color }: MemberTeam) => ({
  picture: <TeamIcon size={45} iconName={icono} color={color} />,
  title: nombre,
});

export function TeamsNet(tab: TabProps) {
  const { net, currentMembers } = tab;
  const me = useMe();
  const [choosing, setChoosing] = useState(false);
  // Every person that `othersIn` gives for the team becomes one pair with that team's id, so a
  // team of three others yields three pairs.
  const { added, add, retryButton } = useInvitations(tab, t('MSG_invitar_equipos'), (team: MemberTeam) =>
    othersIn(team, me).map((idPersona) => [idPersona, team.idEquipo]),
  );
  const view = useMemo(() => getEquiposDeLaRed(currentMembers), [currentMembers]);
  // Teams of the matrix come first, sorted by name, then the added ones it does not hold yet. If
  // the matrix has teams 1 and 2 and `added` has 2 and 5, the list is 1, 2, 5: without the filter,
  // 2 would appear twice under the same key. The added objects are passed on uncopied, which the
  // `includes` test for the row's mark relies on.
  const teams = [...sortByKeys(valuesOf(view), ({ nombre }) => nombre), ...added.filter((team) => !view[idOf(team)])];

  return (
    <>
      <List
        data={teams}
        keyExtractor={(team) => String(idOf(team))}
        ListHeaderComponent={
          <>
            <InfoTextBox title={t('MSG_equipos')} message={t('MVL_anadir_personas_de_un_equipo')} />
            <ListButtons
              buttons={[{ title: t('MSG_anadir_equipos'), onPress: () => setChoosing(true) }, retryButton]}
            />
          </>
        }
        ListEmptyComponent={<NoDataSection message={t('MVL_no_se_han_anadido_equipos')} />}
        renderItem={({ item }) => (
          <ItemList
            {...describeTeam(item)}
            below={<Faces team={item} />}
            added={added.includes(item)}
            onPress={() => push('inviteMembersNetInGroups', { typeElement: 'team', member: item, net })}
          />
        )}
      />
      <TeamsSelect visible={choosing} listed={teams} onSelectItems={add} onClose={() => setChoosing(false)} />
    </>
  );
}

/**
 * Shows at most `FACES` avatars and counts the rest: five persons give three avatars and "+2",
 * while exactly three give no counter.
 */
function Faces({ team }: { team: MemberTeam }) {
  const persons = personsOf(team);
  return (
    <View style={styles.faces}>
      {persons.slice(0, FACES).map(({ idPersona, urlImagen = '' }) => (
        <UserQuelvaAvatar key={idPersona} size={26} source={{ uri: normalizeQuelvaUrlImage(urlImagen) }} />
      ))}
      {persons.length > FACES && <Text style={styles.more}>+{persons.length - FACES}</Text>}
    </View>
  );
}

type SelectProps = {
  visible: boolean;
  listed: MemberTeam[];
  onSelectItems: (teams: MemberTeam[]) => void;
  onClose: () => void;
};

function TeamsSelect({ visible, listed, onSelectItems, onClose }: SelectProps) {
  // With no action to run while the dialog is closed, the teams are not asked for until it is
  // visible.
  const load = useLoad(visible ? getTeams : undefined);
  const own = useAppSelector(({ teams }) => teams.teams);
  const [checked, setChecked] = useState(NONE);
  // Stays undefined until the user's teams are in the store, which tells the dialog apart from an
  // empty list. Teams already on the screen are left out by id.
  const offered = own?.filter((team) => !listed.some((other) => idOf(other) === idOf(team)));
  return (
    <CheckListModal
      visible={visible}
      title={t('MSG_seleccionar_equipos')}
      items={offered}
      load={load}
      idOf={idOf}
      find={findTeams}
      describe={(team) => ({
        ...describeTeam(team),
        lines: [t('TEMPLATE_X_integrantes', { num: personsOf(team).length })],
      })}
      rowHeight={68}
      checked={checked}
      onChange={setChecked}
      onConfirm={() => {
        // `checked` here is still the set of this render, so clearing the state first does not
        // empty the selection filtered below. The dialog is told to close before the teams are
        // handed over, because `add` goes on to open a confirmation.
        onClose();
        setChecked(NONE);
        onSelectItems(sortByKeys(offered?.filter((team) => checked.has(idOf(team))) ?? [], idOf));
      }}
      onClose={onClose}
    />
  );
}

const styles = StyleSheet.create({
  faces: { flexDirection: 'row', alignItems: 'center', gap: 5, marginTop: 4 },
  more: { fontSize: 16, color: AppColors.textSecondary },
});
