/*
 * Draws the head of a post's card: the author or the group identity in front, the dates, the read
 * line, and on an activity's own card the thread marks and buttons. UserInfo splits the post among
 * small parts: ReadLine needs just the post and its id, while ThreadMarks and ThreadButtons appear
 * when an activity is passed. Reading is reported through handleRead, muting goes through the
 * store, and the chevron moves the surrounding list by way of useListTools.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { IconButton } from '@/components/ui/controls/IconButton';
import { GlyphiconsIcon, Icon } from '@/components/ui/icons/Icon';
import { confirm } from '@/components/ui/overlays/confirm';
import { IdentityIcon, RoundPicture } from '@/components/ui/sheet/IdentityIcon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { sleep } from '@/core/utils/sleep';
import { bestUserName } from '@/core/utils/UserUtils';
import { canShowReadedDates, isBroadcastBy } from '@/features/activities/ActivityUtils';
import { muteActivity } from '@/features/activities/actions/marks';
import type { ActivityRecord, PostId, PostRecord, VersionRecord } from '@/features/activities/records';
import { t } from '@/i18n';
import { useDoubleTap } from './DoubleTapComponent';
import { useListTools } from './ListTools';
import { NotificationIndicator } from './NotificationIndicator';

type Props = {
  id: PostId;
  post: PostRecord;
  /**
   * Supplies the date and the age text; the author and the read state come from the post instead.
   */
  version: VersionRecord;
  /** On the activity's own card, which has further marks and buttons. */
  activity?: ActivityRecord;
  /**
   * Drawn as "#3" under the picture; 0 or undefined draws nothing.
   */
  numComment?: number;
  /** Who has an identity in the group sees the person behind one. */
  userHasIdentity: boolean;
  /**
   * Handed to the notification indicator, which is drawn just for a post that has an
   * idNotificacion.
   */
  handleRead: () => void;
};

/**
 * An empty or null urlImagen is turned into undefined before it is normalized, and a missing
 * person gives undefined too. The compose screens use this same helper, so a change here reaches
 * their pictures as well.
 */
export const pictureOf = (person?: PersonRecord) => normalizeQuelvaUrlImage(person?.urlImagen || undefined);

/** Who published and when, and whether the person has read it. */
export function UserInfo({ id, post, version, activity, numComment, userHasIdentity, handleRead }: Props) {
  // The empty default lets the lines below read the author's fields when a post comes without
  // persona. It covers undefined, not null.
  const { persona: author = {}, idNotificacion, isReaded } = post;
  // An idIdentidad of 0 or less means that the person published under their own name. From here
  // on, a set identity decides the picture and the name, and takes away the tap that opens the
  // person's profile.
  const identity = post.identidad && post.identidad.idIdentidad > 0 ? post.identidad : undefined;
  const name = bestUserName(author);
  // The job title is left out behind an identity, since it would tell about the person; the
  // environment line stays.
  const job = identity ? undefined : author.ocupacion?.cargo;
  const environment = author.entorno?.nombre ?? '';
  const { width, height } = useWindowDimensions();
  // The shorter side is measured so that turning the device changes nothing: 400 by 900 gives 400
  // either way and stays a phone, 800 by 1280 gives 800 and is a tablet. On a tablet the job joins
  // the environment's line, on a phone it gets a line of its own.
  const isTablet = Math.min(width, height) >= 600;
  return (
    <View style={styles.block}>
      <View style={styles.picture}>
        {identity ? (
          <IdentityIcon
            userHasIdentity={userHasIdentity}
            urlImage={pictureOf(author)}
            urlImageIdentity={identity.imagen}
          />
        ) : (
          <Touchable label={name} onPress={() => push('userInfo', { currentUser: author })}>
            <PersonAvatar person={author} size={50} />
          </Touchable>
        )}
        {!!numComment && <Text style={styles.number}>#{numComment}</Text>}
      </View>
      <View style={styles.lines}>
        <Text numberOfLines={1} style={styles.name}>
          {identity ? `${identity.nombre}${userHasIdentity ? ` (${name})` : ''}` : name}
        </Text>
        <Text numberOfLines={1} style={styles.detail}>
          {job && isTablet ? `${environment} (${job})` : environment}
        </Text>
        {!!job && !isTablet && (
          <Text numberOfLines={1} style={styles.detail}>
            {job}
          </Text>
        )}
        <Text style={styles.date}>{[version.fecha_str, version.antiguedad].filter(Boolean).join(' - ')}</Text>
        <ReadLine id={id} post={post} />
      </View>
      <View style={styles.side}>
        <View style={styles.marks}>
          {activity && <ThreadMarks activity={activity} />}
          {!!idNotificacion && (
            <NotificationIndicator
              isReaded={isReaded}
              idNotification={idNotificacion}
              handleRead={handleRead}
              disabled={!!activity?.cifradaSinPassword}
            />
          )}
        </View>
        {activity && <ThreadButtons activity={activity} />}
      </View>
    </View>
  );
}

function ReadLine({ id, post }: Pick<Props, 'id' | 'post'>) {
  const { fechaLeidaNotificacion: date, antiguedadLeidaNotificacion: age } = post;
  // The blank keeps the 16 points that the read text takes at least, so the card need not grow
  // when the date arrives.
  if (!date) return <View style={styles.noReadLine} />;
  const text = `${t('MSG_leida')} ${age?.toLowerCase() ?? ''} - ${date}`;
  // The same text is plain or a link: where canShowReadedDates allows it, a tap opens the screen
  // with the read dates for this post id.
  if (!canShowReadedDates(post)) return <Text style={styles.read}>{text}</Text>;
  return (
    <Touchable compact label={text} onPress={() => push('activityReadedNotification', id)}>
      <Text style={[styles.read, styles.link]}>{text}</Text>
    </Touchable>
  );
}

function ThreadMarks({ activity }: { activity: ActivityRecord }) {
  // Changes just the colour of the broadcast mark: red when the current user is among those who
  // broadcast the activity, gray when it was others. Whether the mark shows at all depends on
  // banderasNegras having entries.
  const byMe = useAppSelector(({ user }) => isBroadcastBy(activity, user.user));
  // personaBloquea is the person who has taken the thread on. Their picture is shown in the red
  // circle, or a hand when they have none, and the label names them for screen readers in both
  // cases.
  const { personaBloquea: holder, banderasNegras } = activity;
  return (
    <>
      {holder && (
        <View role="img" aria-label={`${t('MSG_tomar_el_testigo')} ${bestUserName(holder)}`} style={styles.holder}>
          {holder.urlImagen ? (
            <RoundPicture uri={pictureOf(holder)} size={30} />
          ) : (
            <Icon name="hand-paper" solid size={18} color={AppColors.white} />
          )}
        </View>
      )}
      {!!banderasNegras?.length && (
        <GlyphiconsIcon
          name="wifi-alt"
          size={15}
          color={byMe ? AppColors.error : AppColors.gray}
          label={t('MSG_difundidos')}
          style={styles.broadcast}
        />
      )}
    </>
  );
}

function ThreadButtons({ activity: { idActividad, silenciada } }: { activity: ActivityRecord }) {
  const { dispatch, goToNeighbour } = useListTools();
  const [goingUp, setGoingUp] = useState(false);

  // Muting asks first and unmuting does not: with silenciada set, the condition is met before
  // confirm is reached. The new state is the opposite of the one on the card when it was drawn.
  async function toggleMute() {
    if (silenciada || (await confirm(t('MVL_silenciar_actividad'), '', { cancelable: false }))) {
      await dispatch(muteActivity({ idActividad, mute: !silenciada }));
    }
  }
  // Shows the upward chevron for half a second before the list moves, so that the person sees
  // which way it goes; the icon is put back before the jump. The list is asked for the neighbour
  // at -1, the one before this activity.
  async function goUp() {
    setGoingUp(true);
    await sleep(500);
    setGoingUp(false);
    goToNeighbour(idActividad, -1);
  }
  // One button serves both directions: goUp leads to the activity before after its short delay,
  // the other callback goes to the next one at once. The label names the next one.
  const pressChevron = useDoubleTap(goUp, () => goToNeighbour(idActividad, 1));

  return (
    <>
      <Touchable
        label={t(silenciada ? 'MSG_activar_notificaciones' : 'MVL_silenciar_actividad')}
        onPress={toggleMute}
        style={styles.button}
      >
        <Icon
          name="rss"
          solid
          size={20}
          color={silenciada ? AppColors.gray : AppColors.primary}
          style={styles.turned}
        />
      </Touchable>
      <IconButton
        icon={goingUp ? 'chevron-circle-up' : 'chevron-circle-down'}
        size={28}
        color={AppColors.gray}
        label={t('MVL_siguiente_actividad')}
        onPress={pressChevron}
        style={styles.button}
      />
    </>
  );
}

const styles = StyleSheet.create({
  block: { flexDirection: 'row', gap: 12, paddingTop: 10, paddingLeft: 12 },
  picture: { alignItems: 'center', gap: 2 },
  number: { fontSize: 11, fontWeight: 'bold', color: AppColors.textSecondary },
  lines: { flex: 1, gap: 1 },
  name: { fontSize: 15, fontWeight: 'bold', color: AppColors.textPrimary },
  detail: { fontSize: 12, color: AppColors.textSecondary },
  date: { fontSize: 12, color: AppColors.textPrimary },
  read: { minHeight: 16, fontSize: 12, fontWeight: 'bold', color: AppColors.notification },
  noReadLine: { height: 16 },
  link: { color: AppColors.link },
  side: { alignItems: 'flex-end' },
  marks: { flexDirection: 'row', alignItems: 'flex-start', minHeight: 20 },
  holder: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 36,
    height: 36,
    marginRight: 6,
    borderRadius: 18,
    backgroundColor: AppColors.error,
  },
  broadcast: { marginTop: 2, marginRight: 14 },
  button: { alignItems: 'center', minHeight: 34 },
  turned: { transform: [{ rotate: '180deg' }] },
});
