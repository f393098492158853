/*
 * Draws one person as a list row with a picture, a name, details and, for an owner or a
 * supervisor, a coloured line that tells the role. What else appears depends on the callbacks
 * given: `onCheck` brings a column for a check box before the row, and `onMenu` an options button
 * at its end. The row keeps no state, so `checked` has to come back from the caller after each
 * change.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { DetailLines } from '@/components/ui/screen/ListItemTitle';
import { ListRow } from '@/components/ui/screen/ListRow';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { personDetails } from './picker/PersonRow';

/**
 * `as const` keeps the icon name and the text key as literal types instead of plain strings.
 */
const OWNER = { icon: 'user-crown', text: 'MSG_propietario', color: AppColors.chatMemberOwner } as const;
const SUPERVISOR = { icon: 'user-ninja', text: 'MSG_supervisor', color: AppColors.chatMemberSupervisor } as const;

type Props = {
  member: PersonRecord;
  isOwner?: boolean;
  isSupervisor?: boolean;
  checked?: boolean;
  /** Adds a check box. The owner, who cannot be removed, gets only its room, and no menu. */
  onCheck?: (checked: boolean) => void;
  onMenu?: () => void;
  /**
   * Belongs to the row alone: the check box lies beside the row and not in it.
   */
  onPress?: () => void;
  right?: ReactNode;
};

/** A member of a chat or of a work area. */
export function MemberRow({ member, isOwner, isSupervisor, checked, onCheck, onMenu, onPress, right }: Props) {
  // Also labels the check box and the options button, so that each tells whom it acts on.
  const name = bestUserName(member);
  // Ownership wins when both flags are set; with neither, `role` is falsy and the line is left
  // out.
  const role = isOwner ? OWNER : isSupervisor && SUPERVISOR;
  return (
    <View style={styles.frame}>
      {onCheck && (
        <View style={styles.check}>
          {!isOwner && <CheckBox hideLabel label={name} checked={checked} onChange={onCheck} />}
        </View>
      )}
      <ListRow
        left={<PersonAvatar person={member} size={40} statusSize={12} />}
        title={name}
        subtitle={
          <>
            <DetailLines lines={personDetails(member)} />
            {role && (
              <View style={styles.role}>
                <Icon name={role.icon} solid size={16} color={role.color} />
                <Text style={[styles.roleText, { color: role.color }]}>{t(role.text)}</Text>
              </View>
            )}
          </>
        }
        right={right}
        onPress={onPress}
        accessory={onMenu && !isOwner && <OptionsButton of={name} onPress={onMenu} />}
        style={styles.row}
      />
    </View>
  );
}

/**
 * The negative margin lets the row reach 14 under the check box column. The row is drawn later, so
 * `zIndex` is what keeps the check box on top where they overlap.
 */
const styles = StyleSheet.create({
  frame: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1, borderBottomColor: AppColors.lightGray },
  check: { zIndex: 1, width: TOUCH_TARGET, marginLeft: 4, marginRight: -14 },
  row: { flex: 1, paddingRight: 0 },
  role: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  roleText: { fontSize: 13, fontWeight: '500' },
});
