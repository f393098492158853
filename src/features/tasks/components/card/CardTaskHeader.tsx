/*
 * Draws a strip of faces that runs from the person who assigned a task, over an arrow, to the
 * persons it was assigned to. shownPeople decides who fits and which marks apply, and this code
 * turns that answer into sizes, rings and small icons. The same faces are then wrapped in a plain
 * view or in a button that opens the full list, depending on whether the caller passed a way to
 * get that list.
 */
import { StyleSheet, Text, View } from 'react-native';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { useMe } from '@/core/store/hooks';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { type Assigned, shownPeople } from '../../rules/people';

type Props = {
  task: Assigned;
  /** "mini" shows three of the assigned persons, and "normal" five. */
  mode?: 'mini' | 'normal';
  /** Whom a press lists. Without them nothing can be pressed. */
  listed?: () => PersonRecord[];
};

/** Who assigned the task to whom. */
export function CardTaskHeader({ task, mode = 'normal', listed }: Props) {
  const idUser = useMe()?.idPersona;
  const { personaAsigna, idPersonaEncargada, idCondicionCompletada } = task;
  // The limit is three faces in mini mode and five otherwise. more becomes the "+n" at the end,
  // forced puts a gavel on each face shown, and showsHand marks the person in charge alone.
  const { people, more, forced, showsHand } = shownPeople(task, idUser, mode === 'mini' ? 3 : 5);
  const isMe = (person?: PersonRecord) => sameId(person?.idPersona, idUser);

  // Kept apart from its wrapper so both returns below share it. The sign over the arrow is 1 when
  // idCondicionCompletada is exactly 1, and ∗ in the other cases, a missing value included.
  const faces = (
    <>
      <Face person={personaAsigna} large={isMe(personaAsigna)} />
      <View style={styles.arrow}>
        <Icon name="right" size={25} color={AppColors.success} />
        <Text style={styles.rule}>{idCondicionCompletada === 1 ? 1 : '∗'}</Text>
      </View>
      {people.map((person) => {
        // Being in charge brings the ring and the large size, even when that person is not the
        // current user. The user's own face is large as well, but gets no ring for that.
        const inCharge = sameId(person.idPersona, idPersonaEncargada);
        return (
          <View key={person.idPersona}>
            <Face person={person} large={inCharge || isMe(person)} ring={inCharge ? AppColors.gray : undefined} />
            {forced && <Icon name="gavel" solid size={isMe(person) ? 25 : 20} color="#FDD835" style={styles.gavel} />}
            {showsHand && inCharge && (
              <View style={styles.hand}>
                <Icon name="hand-point-up" size={18} color="#607d8b" />
              </View>
            )}
          </View>
        );
      })}
      {more > 0 && <Text style={styles.more}>+{more}</Text>}
    </>
  );
  if (!listed) return <View style={styles.strip}>{faces}</View>;
  // listed is called inside onPress, so the full list is built when someone asks for it and not on
  // each render.
  return (
    <Touchable
      label={t('MSG_personas_asignadas_a_tarea__TAREA')}
      onPress={() => push('listElements', { typeElement: 'usersTask', options: listed(), idPersonaEncargada })}
      style={styles.strip}
    >
      {faces}
    </Touchable>
  );
}

/**
 * A missing person or picture still yields a string for uri, so the avatar gets a complete source
 * object. The small size is 80 percent of the large one: 44 × 0.8 = 35.2.
 */
function Face({ person, large, ring }: { person?: PersonRecord; large: boolean; ring?: string }) {
  const uri = normalizeQuelvaUrlImage(person?.urlImagen) ?? '';
  return <UserQuelvaAvatar size={large ? 44 : 35.2} source={{ uri }} borderColor={ring} />;
}

/**
 * minHeight 48 is above the large face of 44, so one line of faces keeps its height whatever their
 * sizes. The gavel and the hand hang over the face's edge through negative offsets, so clipping
 * the view around a face would cut them off.
 */
const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    flexShrink: 1,
    alignItems: 'center',
    alignSelf: 'flex-start',
    minHeight: 48,
  },
  arrow: { marginHorizontal: 6 },
  rule: { position: 'absolute', top: -10, left: 0, fontSize: 12, fontWeight: 'bold', color: AppColors.success },
  gavel: { position: 'absolute', left: -6, bottom: -4, transform: [{ rotate: '280deg' }] },
  hand: {
    position: 'absolute',
    top: -3,
    left: -5,
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 11,
    backgroundColor: AppColors.lightGray,
  },
  more: { marginLeft: 4, fontSize: 18, color: AppColors.secondary },
});
