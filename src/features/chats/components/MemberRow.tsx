/*
 * Lays out one person as a list row with avatar, best name and detail lines, and leaves room for
 * additions by the caller: `before` ahead of the row, `under` below the details, and the remaining
 * ones passed straight to ListRow.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { ListRow } from '@/components/ui/screen/ListRow';
import { AppColors } from '@/components/ui/theme';
import { personDetails } from '@/containers/picker/PersonRow';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { bestUserName } from '@/core/utils/UserUtils';
import { ChatUserAvatar } from './ChatIcon';

type Props = { person: PersonRecord; before?: ReactNode; under?: ReactNode; right?: ReactNode; accessory?: ReactNode };

/** A person among a chat's members or a message's reactions. A press opens their card. */
export function MemberRow({ person, before, under, ...ends }: Props) {
  // `before` stands outside ListRow, so pressing it does not trigger the row's own press.
  return (
    <View style={styles.frame}>
      {before}
      <ListRow
        {...ends}
        left={<ChatUserAvatar currentUser={person} size={35} />}
        title={bestUserName(person)}
        subtitle={
          <>
            {personDetails(person).map((line) => (
              <ListItemTitle key={line} subtitle numberOfLines={1}>
                {line}
              </ListItemTitle>
            ))}
            {under}
          </>
        }
        onPress={() => push('userInfo', { currentUser: person })}
        style={styles.row}
      />
    </View>
  );
}

/**
 * The frame draws the bottom line and the row drops its own, so that one line runs beneath
 * `before` as well.
 */
const styles = StyleSheet.create({
  frame: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1, borderBottomColor: AppColors.lightGray },
  row: { flex: 1, borderBottomWidth: 0 },
});
