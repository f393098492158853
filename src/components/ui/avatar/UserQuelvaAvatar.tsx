/*
 * Draws a round avatar: the picture, or a user icon when there is none to show, inside a ring,
 * with optional lock mark and status dot on top. The address decides between picture and icon
 * through useAvatarCanShow, which redraws the avatar when an address is given up or forgotten.
 * Mood and border colour affect just the ring.
 */
import { StyleSheet, View } from 'react-native';
import type { MoodPhraseRecord } from '@/core/records';
import type { PersonalStatusRecord } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getMoodColor } from '../EntitiesUtils';
import { Icon } from '../icons/Icon';
import type { PictureSource } from '../images/pictureRequest';
import { Touchable } from '../Touchable';
import { AppColors, AppStyles } from '../theme';
import { AvatarPicture } from './AvatarPicture';
import { useAvatarCanShow } from './avatarCanShow';
import { PersonalUserStatusIcon } from './PersonalUserStatusIcon';

export interface UserQuelvaAvatarProps {
  /** The picture's diameter; the ring makes the avatar 4 larger. */
  size: number;
  /** With its session token filled in. */
  source?: PictureSource | null;
  userMood?: MoodPhraseRecord | null;
  /** Rings the picture in place of the mood. */
  borderColor?: string | null;
  currentUserStatus?: PersonalStatusRecord | null;
  /**
   * The default of 10 makes a dot 18 across, since the dot adds 8.
   */
  personalUserStatusIconSize?: number;
  showUserLocked?: boolean;
  /**
   * Either handler makes the picture pressable; without both it stays a plain view.
   */
  onPress?: (() => void) | null;
  onLongPress?: (() => void) | null;
  /** What a screen reader speaks for an avatar that can be pressed. */
  label?: string;
}

export function UserQuelvaAvatar(props: UserQuelvaAvatarProps) {
  const { size, userMood, currentUserStatus: status, personalUserStatusIconSize = 10, onPress, onLongPress } = props;
  // No source becomes the empty address, which is never shown, so the icon takes its place.
  const uri = props.source?.uri ?? '';
  const canShow = useAvatarCanShow(uri);
  // Phrase 0 stands for no mood, whatever its level says.
  const hasMood = userMood && userMood.idFraseEstadoAnimo !== 0;
  // Undefined leaves the ring's space without a colour, so the avatar keeps its size with or
  // without a mood.
  const ring = props.borderColor ?? (hasMood ? getMoodColor(userMood.nivel) : undefined);

  // Keyed by address, so a new one remounts AvatarPicture with a fresh retry count and no waiting
  // timer. The hidden overflow clips the picture to the circle.
  const picture = (
    <View style={[AppStyles.containerCentered, styles.picture, circle(size)]}>
      {canShow ? (
        <AvatarPicture key={uri} uri={uri} />
      ) : (
        <Icon name="user" solid size={size / 2} color={AppColors.primary} />
      )}
    </View>
  );

  // With a size of 40 the outer circle is 44, a ring of 2 all round. The lock and the dot come
  // after the picture to lie above it, and both let touches through.
  return (
    <View style={[AppStyles.containerCentered, circle(size + 4), { backgroundColor: ring }]}>
      {onPress || onLongPress ? (
        <Touchable compact label={props.label ?? t('MVL_foto_de_perfil')} onPress={onPress} onLongPress={onLongPress}>
          {picture}
        </Touchable>
      ) : (
        picture
      )}
      {props.showUserLocked && (
        <View style={[StyleSheet.absoluteFill, AppStyles.containerCentered, styles.mark]}>
          <Icon name="ban" light size={size} color={AppColors.darkGray} />
        </View>
      )}
      {status?.show && (
        <PersonalUserStatusIcon
          source={status.img}
          size={personalUserStatusIconSize}
          forcedDisconnection={status.forcedDisconnection}
          label={status.text}
        />
      )}
    </View>
  );
}

const circle = (size: number) => ({ width: size, height: size, borderRadius: size / 2 });

const styles = StyleSheet.create({
  picture: { overflow: 'hidden', backgroundColor: AppColors.gray },
  mark: { pointerEvents: 'none' },
});
