/*
 * Shows the person's teams as a grid of tiles read from the store. The load fills the store, and
 * coming back to the screen refreshes it, so changes made on the screens opened from here can
 * show. A press opens the team; a long press offers to edit or delete it.
 */
import { Text } from 'react-native';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { TileGrid, tileStyles } from '@/components/ui/screen/TileGrid';
import { useColumnScreenIcons } from '@/components/ui/screen/useColumnScreenIcons';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { Touchable } from '@/components/ui/Touchable';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { isOnlyReadUser } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getTeams } from '../../actions/teams';
import type { TeamRecord } from '../../records';
import { TeamIcon } from './TeamIcon';
import { DELETE_OPTION, EDIT_OPTION } from './teamOptions';

/**
 * Only opens the screen for the chosen option; the change itself is made there. Closing the sheet
 * without a choice matches neither id, so nothing happens.
 */
async function offerOptions(team: TeamRecord) {
  const chosen = await chooseOption([EDIT_OPTION, DELETE_OPTION]);
  if (chosen?.id === 'edit') push('newTeam', { team });
  if (chosen?.id === 'delete') push('deleteTeam', { team });
}

export function Teams() {
  const teams = useAppSelector((state) => state.teams.teams);
  // One flag governs the long press, the button for a new team and the room that the grid leaves
  // for it, so they appear and vanish together.
  const canChange = useAppSelector(({ user }) => !isOnlyReadUser(user.user));
  const { iconSize } = useColumnScreenIcons();
  const load = useLoad(getTeams);
  useOnReturn(load.refresh);

  // Tests for a missing list, not an empty one: an empty array passes and reaches the grid's
  // `empty` content.
  if (!teams) return <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_los_equipos')} />;
  return (
    <>
      <TileGrid
        items={teams}
        keyOf={({ idEquipo }) => idEquipo}
        renderTile={(team) => (
          <Touchable
            label={team.nombre}
            onPress={() => push('team', { team })}
            onLongPress={canChange ? () => offerOptions(team) : undefined}
            style={tileStyles.tile}
          >
            <TeamIcon size={(iconSize * 2) / 3} iconName={team.icono} color={team.color} />
            <Text numberOfLines={1} style={tileStyles.name}>
              {team.nombre}
            </Text>
          </Touchable>
        )}
        empty={<EmptyState icon="users" title={t('MVL_todavia_no_tienes_equipos')} />}
        roomForButton={canChange}
      />
      {canChange && <FloatingActionButton label={t('MSG_crear_equipo')} onPress={() => push('newTeam')} />}
    </>
  );
}
