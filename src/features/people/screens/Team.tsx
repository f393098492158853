/*
 * Shows one team with its members and, for those who may change it, the ways to add or remove
 * people and to edit or delete the team. The team is read from the store by id, so changes that
 * reach the store show up here while the screen is open. `useMemberChanges` provides the adding
 * and the removal, and its `busy` flag puts a cover over the screen. Editing and deleting happen
 * on screens of their own, which are given the team as it is now.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { TileGrid } from '@/components/ui/screen/TileGrid';
import { useColumnScreenIcons } from '@/components/ui/screen/useColumnScreenIcons';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { useAppDispatch, useAppSelector, useMe } from '@/core/store/hooks';
import { isOnlyReadUser, isSameUser } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { getTeams } from '../actions/teams';
import { PersonTile } from '../components/PersonTile';
import { MemberPicker } from '../components/teams/MemberPicker';
import { TeamIcon } from '../components/teams/TeamIcon';
import { useMemberChanges } from '../components/teams/useMemberChanges';
import type { TeamRecord } from '../records';
import { findTeam } from '../teamsSlice';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /**
     * The whole record is passed, not just its id, so that there is something to show when the
     * store does not hold the team.
     */
    team: { team: TeamRecord };
  }
}

/**
 * Defined outside the component because it needs nothing from it, so the tiles get the same
 * function on each render.
 */
const openCard = (currentUser: PersonRecord) => push('userInfo', { currentUser });

export function Team({ route }: ScreenProps<'team'>) {
  const given = route.params.team;
  const dispatch = useAppDispatch();
  // Reads all the teams again after a reconnection, since changes announced while the socket was
  // down would have been missed.
  useOnReconnect(() => dispatch(getTeams()));
  // Prefers the store's record, which is kept up to date. The one from the route steps in while no
  // list is loaded, and also once the team has been removed from it, so the screen still has a
  // team to draw.
  const team = useAppSelector(({ teams }) => findTeam(teams.teams, given.idEquipo)) ?? given;
  const me = useMe();
  // The team's icon is drawn at two thirds of this size: 90 would give 60.
  const { iconSize } = useColumnScreenIcons();
  // Bound to the id of the team shown; `add` goes to the picker and `offerRemoval` to the long
  // press on a member.
  const { busy, add, offerRemoval } = useMemberChanges(team.idEquipo);
  // The picker is mounted only while this is true, so it starts afresh each time it is opened.
  const [picking, setPicking] = useState(false);
  // Controls the add button, the room left for it, the footer and the long press. The long press
  // has a further condition: people cannot remove themselves that way, so their own tile gets no
  // handler.
  const canChange = !isOnlyReadUser(me);
  // A team without a member list counts as empty here: the title is left out and the grid shows
  // its empty state. The picker below receives the list as it came, possibly undefined.
  const members = team.integrantes ?? [];

  return (
    <>
      <View style={styles.header}>
        <TeamIcon size={(iconSize * 2) / 3} iconName={team.icono} color={team.color} />
        <Text role="heading" numberOfLines={2} style={styles.name}>
          {team.nombre}
        </Text>
      </View>
      <View style={AppStyles.container}>
        {members.length > 0 && <Text style={styles.title}>{t('MSG_integrantes_del_equipo')}</Text>}
        <TileGrid
          items={members}
          keyOf={({ idPersona }) => idPersona}
          renderTile={(person) => (
            <PersonTile
              person={person}
              managerColor={AppColors.success}
              onPress={openCard}
              onLongPress={canChange && !isSameUser(person, me) ? offerRemoval : undefined}
            />
          )}
          empty={<EmptyState icon="users" title={t('MSG_no_hay_integrantes')} />}
          roomForButton={canChange}
        />
        {canChange && (
          <FloatingActionButton
            label={t('MVL_anadir_integrantes')}
            icon={{ name: 'user-plus', color: AppColors.white, size: 22 }}
            onPress={() => setPicking(true)}
          />
        )}
      </View>
      {canChange && (
        <FooterScreen
          leftComponent={<RemoveButton label={t('MSG_eliminar_equipo')} onPress={() => push('deleteTeam', { team })} />}
          confirmBtnText={t('MSG_editar')}
          confirmBtnAction={() => push('newTeam', { team })}
        />
      )}
      {picking && <MemberPicker members={team.integrantes} onChoose={add} onClose={() => setPicking(false)} />}
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  header: { alignItems: 'center', gap: 10, padding: 16, borderBottomWidth: 1, borderBottomColor: AppColors.lightGray },
  name: { fontSize: 20, fontWeight: '600', textAlign: 'center', color: AppColors.secondary },
  title: { paddingHorizontal: 16, paddingTop: 14, fontSize: 15, fontWeight: '600', color: AppColors.closeIconColor },
});
