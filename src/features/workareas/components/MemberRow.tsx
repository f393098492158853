/*
 * Shows a person of a work area as a row with avatar, details and role, and offers the menu for
 * that person. The row only reports presses, and the menu only returns what was chosen, so
 * carrying out a change is left to the caller.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { ListRow } from '@/components/ui/screen/ListRow';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { personDetails } from '@/containers/picker/PersonRow';
import { bestUserName } from '@/core/utils/UserUtils';
import { type TextKey, t } from '@/i18n';
import type { WorkAreaMember } from '../records';

/**
 * `as const` keeps the icon names and text keys as literal types instead of plain strings.
 */
const ROLES = {
  owner: { icon: 'user-crown', text: 'MSG_propietario', color: AppColors.chatMemberOwner },
  supervisor: { icon: 'user-ninja', text: 'MSG_supervisor', color: AppColors.chatMemberSupervisor },
} as const;

/**
 * Without `onMenu` the row has no options button.
 */
type Props = { member: WorkAreaMember; isOwner?: boolean; onPress?: () => void; onMenu?: () => void };

export function MemberRow({ member, isOwner, onPress, onMenu }: Props) {
  const name = bestUserName(member);
  // Being the owner comes first: an owner who is also marked as supervisor shows only the owner's
  // mark, and a plain member shows none.
  const role = isOwner ? ROLES.owner : member.supervisor ? ROLES.supervisor : undefined;
  // Each detail line is its own key, so the lines of one member have to differ from each other.
  return (
    <ListRow
      left={<PersonAvatar person={member} size={42} statusSize={12} />}
      title={name}
      subtitle={
        <>
          {personDetails(member).map((line) => (
            <ListItemTitle key={line} subtitle numberOfLines={1}>
              {line}
            </ListItemTitle>
          ))}
          {role && (
            <View style={styles.role}>
              <Icon name={role.icon} solid size={16} color={role.color} />
              <Text style={[styles.roleText, { color: role.color }]}>{t(role.text)}</Text>
            </View>
          )}
        </>
      }
      onPress={onPress}
      accessory={onMenu && <OptionsButton of={name} onPress={onMenu} />}
      style={styles.row}
    />
  );
}

/** The menu of a member: to change their role, or to `remove` them in those words. */
export async function chooseMemberOption({ supervisor }: WorkAreaMember, remove: TextKey) {
  // The role option is a switch: its text offers to undo the role for a supervisor and to grant it
  // to others, but its id is `role` both ways. The caller has to look at `supervisor` to know
  // which change was meant.
  const chosen = await chooseOption([
    {
      id: 'role',
      name: t(supervisor ? 'MSG_deshacer_supervisor' : 'MSG_hacer_supervisor'),
      icon: menuIcon('user-ninja', { solid: true }),
    },
    { id: 'remove', name: t(remove), icon: menuIcon('user-xmark', { solid: true }) },
  ] as const);
  // Undefined when the menu is closed without a choice.
  return chosen?.id;
}

const styles = StyleSheet.create({
  row: { flexGrow: 1, flexShrink: 1, paddingRight: 0 },
  role: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  roleText: { fontSize: 13, fontWeight: '500' },
});
