/*
 * Draws one person as a grid tile: avatar, role icon, unread badge and a one-line name. The role
 * marks depend on the signed-in user in the store as well as on the record, so the same person can
 * look different to a manager and to somebody else. The tile is memoised and hands its own person
 * to the press callbacks, so a grid can pass one and the same function to all its tiles.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { Badge } from '@/components/ui/Badge';
import { Icon } from '@/components/ui/icons/Icon';
import { tileStyles } from '@/components/ui/screen/TileGrid';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { cappedCount } from '@/core/utils/numbers';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';

interface Props {
  person: PersonRecord;
  unread?: number;
  /** Tells a manager who is a basic user, besides who is a manager. */
  marksBasicUser?: boolean;
  managerColor?: string;
  onPress: (person: PersonRecord, unread: number) => void;
  onLongPress?: (person: PersonRecord) => void;
}

export const PersonTile = memo(function PersonTile(props: Props) {
  const { person, unread = 0, marksBasicUser, managerColor = AppColors.gestor, onPress, onLongPress } = props;
  // Without this, both role flags below stay false, so a viewer who is not a manager sees neither
  // icon nor name colour.
  const seesRoles = useAppSelector(({ user }) => !!user.user?.gestor);
  const manager = seesRoles && !!person.gestor;
  // Excluding managers keeps at most one role icon on the tile; both icons use the same absolute
  // position and would otherwise overlap.
  const basic = seesRoles && !manager && !!(marksBasicUser && person.interno && person.nomina);
  const name = bestUserName(person);
  // Parts that do not apply are false and get filtered out before joining. The label speaks the
  // full unread count, while the badge shows the capped one.
  const spoken = [
    name,
    manager && t('MSG_gestor'),
    basic && t('MSG_basico'),
    unread > 0 && `${t('MSG_notificaciones')}: ${unread}`,
  ];
  return (
    <Touchable
      label={spoken.filter(Boolean).join(', ')}
      onPress={() => onPress(person, unread)}
      onLongPress={onLongPress && (() => onLongPress(person))}
      style={[tileStyles.tile, !!person.bloqueada && styles.blocked]}
    >
      <View>
        <PersonAvatar person={person} size={60} statusSize={12} />
        {manager && <Icon name="crown" solid size={15} color={AppColors.gestor} style={styles.role} />}
        {basic && <Icon name="baby" size={20} color={AppColors.basicUser} style={styles.role} />}
        {unread > 0 && <Badge value={cappedCount(unread)} style={styles.unread} />}
      </View>
      <Text numberOfLines={1} style={[tileStyles.name, manager && { color: managerColor }]}>
        {name}
      </Text>
    </Touchable>
  );
});

const styles = StyleSheet.create({
  blocked: { backgroundColor: 'rgba(153, 153, 153, 0.2)' },
  role: { position: 'absolute', top: -2, right: 58 },
  unread: { position: 'absolute', top: -4, left: 48 },
});
