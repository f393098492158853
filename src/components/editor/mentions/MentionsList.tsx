/*
 * Shows a horizontal strip of candidates for a mention, or a message when there are none. Each
 * cell pairs an icon, chosen by the sort of candidate, with a name, and a press hands the whole
 * candidate back to the caller. The component keeps no state: the caller decides when the strip is
 * open and what it lists.
 */
import { StyleSheet, Text, View } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { Icon } from '@/components/ui/icons/Icon';
import { List } from '@/components/ui/screen/List';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { bestUserName, getUserPersonalStatus } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { isEveryone, type MentionCandidate } from './tracking';
import { UserMentionWithIdentityIcon } from './UserMentionWithIdentityIcon';

type Props<Candidate> = {
  open?: boolean;
  /**
   * Null, undefined and an empty list all lead to the message that there is nobody to mention.
   */
  suggestionsData?: readonly Candidate[] | null;
  /**
   * Taps persist in the list, so the first press arrives here while the keyboard stays up.
   */
  onUserSelected: (candidate: Candidate) => void;
};

/**
 * Used both for the cell's style and for `getItemLayout`, which must agree: the list takes the
 * cell at index 3 to begin at 300 without measuring it. A margin or separator between cells would
 * have to be counted there too.
 */
const CELL = { width: 100, height: 60 };

/** The strip of persons to mention, for the editor and for plain inputs. */
export function MentionsList<Candidate extends MentionCandidate>({
  open,
  suggestionsData,
  onUserSelected,
}: Props<Candidate>) {
  // Closing unmounts the list, so the next opening starts at the first candidate.
  if (!open) return null;
  return (
    <View role="group" aria-label={t('MSG_menciones')} style={styles.band}>
      {suggestionsData?.length ? (
        <List
          horizontal
          data={suggestionsData}
          keyboardShouldPersistTaps="always"
          showsHorizontalScrollIndicator={false}
          windowSize={3}
          keyExtractor={({ idPersona }) => String(idPersona)}
          getItemLayout={(_, index) => ({ index, length: CELL.width, offset: CELL.width * index })}
          renderItem={({ item }) => <Suggestion candidate={item} onPress={() => onUserSelected(item)} />}
        />
      ) : (
        <Text role="status" style={styles.nobody}>
          {t('MVL_no_hay_personas_a_las_que_mencionar')}
        </Text>
      )}
    </View>
  );
}

function Suggestion({ candidate, onPress }: { candidate: MentionCandidate; onPress: () => void }) {
  // Serves as the accessible name too, which stays whole where the visible line is cut off.
  const label = `@${bestUserName(candidate)}`;
  return (
    <Touchable label={label} style={styles.cell} onPress={onPress}>
      <View style={[AppStyles.containerCentered, styles.icon]}>
        <CandidateIcon candidate={candidate} />
      </View>
      <Text numberOfLines={1} style={styles.name}>
        {label}
      </Text>
    </Touchable>
  );
}

/**
 * The order of the tests decides: a candidate with `tieneIdentidad` gets the identity icon even if
 * `isEveryone` also holds for it. Only the remaining ones get an avatar with mood and status.
 */
function CandidateIcon({ candidate }: { candidate: MentionCandidate }) {
  const uri = normalizeQuelvaUrlImage(candidate.urlImagen) ?? '';
  if (candidate.tieneIdentidad) return <UserMentionWithIdentityIcon urlImage={uri} />;
  if (isEveryone(candidate)) return <Icon name="users" size={25} color={AppColors.primary} />;
  return (
    <UserQuelvaAvatar
      size={34}
      source={{ uri }}
      userMood={candidate.estadoAnimo}
      currentUserStatus={getUserPersonalStatus(candidate)}
      personalUserStatusIconSize={6}
    />
  );
}

/**
 * The band has the height of a cell whether it holds the list or the message, so the layout around
 * it does not jump when the suggestions change.
 */
const styles = StyleSheet.create({
  band: { height: CELL.height, justifyContent: 'center', backgroundColor: AppColors.lightGray },
  cell: { ...CELL, alignItems: 'center', gap: 3, paddingHorizontal: 4 },
  icon: { width: 35, height: 35 },
  name: { maxWidth: '100%', fontSize: 11, color: AppColors.secondary },
  nobody: { padding: 10, fontSize: 16, textAlign: 'center', color: AppColors.error },
});
