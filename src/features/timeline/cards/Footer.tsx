/*
 * Draws a card's row of actions and its row of counters from lists of plain control records.
 * Footer builds the lists by asking what the user may do with the post and its activity, and draw
 * turns each record that remains into a button. At a press the button looks up the subject in the
 * store and hands it to the control's own function, which opens a screen or menu or shows an
 * alert. The heart is drawn apart, since it has a state and an animation of its own.
 */
import { useState } from 'react';
import { Animated, StyleSheet, Text, View } from 'react-native';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import * as can from '@/features/activities/ActivityUtils';
import type { ActivityRecord, PostId, PostRecord, VersionRecord } from '@/features/activities/records';
import { useRunningTime } from '@/features/worktime/useTimes';
import { type TextKey, t } from '@/i18n';
import { animationDriver } from '@/platform/animationDriver';
import { edit, openFlags, openOptions, openTimeOptions, type Subject, subjectOf } from '../list/activityOptions';
import { openFormOptions } from '../list/formOptions';
import { FLAG_COLORS } from './Header';
import { useListTools } from './ListTools';
import { EASE } from './NotificationIndicator';

/** What every card of a thread takes from its activity. */
export const threadRights = (activity?: ActivityRecord) => ({
  canReply: can.canReply(activity),
  canSeeLikes: can.canSeeLikes(activity),
  canCall: can.canCall(activity),
  canClose: can.canCloseActivity(activity),
  closed: !!activity?.cerrada,
  hasIdentity: can.hasIdentityInActivity(activity),
});

type Props = {
  id: PostId;
  post: PostRecord;
  version: VersionRecord;
  /** On the activity's own card. */
  activity?: ActivityRecord;
  /**
   * Rights come from the activity even on a comment's card, where the activity itself isn't
   * passed.
   */
  thread: ReturnType<typeof threadRights>;
  /** It has the buttons that answer, close and reopen. */
  endsThread: boolean;
  likeMe: boolean;
  handleLike: () => void;
  handleDelete: () => void;
};

/** A press gets the records as they are at that moment. */
type Control = {
  /**
   * Also serves as the React key, so it must be unique within its row.
   */
  label: TextKey;
  icon: GlyphName;
  color?: string;
  size?: number;
  /**
   * Zero is drawn as a gray 0, while undefined draws no number at all.
   */
  count?: number;
  press?: (subject: Subject) => unknown;
};
/**
 * Conditions are written in place with &&, so a control that doesn't apply leaves false or
 * undefined, which draw skips.
 */
type Controls = (Control | false | undefined)[];

/**
 * Returns a handler that waits for the subject. Without extra it opens the screen for a reply;
 * with it, the same screen opens to reopen or to close the thread.
 */
const compose = (extra?: { open: true } | { close: true }) => (subject: Subject) =>
  push('newActivityConfiguration', { activity: subject.activity, ...extra });

/**
 * The lock button stays pressable when reopening isn't allowed, so that the user is told why.
 */
const reopen = (subject: Subject) =>
  subject.activity.cerradaPuedeAbrir
    ? compose({ open: true })(subject)
    : showAlert(t('MSG_no_puede_reabrir_el_hilo'), t('MSG_no_puede_reabrir_el_hilo_DESC'));

/**
 * Files and mentions come from the version on show, the other counters from the post, so stepping
 * back through the history changes just those two.
 */
function counters({ post, version, thread }: Props): Controls {
  // A missing list counts as empty, so its counter shows 0.
  const { personasMeGusta: likes = [], tareas = [], eventos = [], historialDeLlamadas: calls = [], miAnotacion } = post;
  const { ficheros: files = [], personasMencionadas: mentioned = [] } = version;
  const openLikes = () => push('listElements', { typeElement: 'likes', options: likes });
  // The editable list opens only for the current version. An earlier one gets a plain list of its
  // own files without the subject, since spreading false adds nothing.
  const openFiles = (subject: Subject) =>
    can.canEdit(post) && version === post
      ? push('listFilesActivity', subject)
      : push('listElements', { typeElement: 'files', options: files, ...(version === post && subject) });
  // The thread's right decides whether the counter is there, and the post's own right decides
  // which of the two screens it opens.
  const openCalls = (subject: Subject) =>
    can.canCall(post)
      ? push('listCallsActivity', subject)
      : push('listElements', { typeElement: 'calls', options: calls });
  // biome-ignore format: a table
  return [
    { label: 'MVL_personas_a_las_que_les_gusta', icon: 'heart', count: likes.length, press: thread.canSeeLikes ? openLikes : undefined },
    { label: 'MSG_archivos', icon: 'paperclip', count: files.length, press: openFiles },
    { label: 'MSG_menciones', icon: 'at', count: mentioned.length, press: () => push('listElements', { typeElement: 'mentions', options: mentioned }) },
    (tareas.length > 0 || can.canCreateTask(post)) &&
      { label: 'MSG_tareas', icon: 'check', count: tareas.length, press: (subject) => push('tasks', { ...subject, tasks: tareas }) },
    (eventos.length > 0 || can.canCreateEvents(post)) &&
      { label: 'MSG_eventos', icon: 'calendar-alt', count: eventos.length, press: (subject) => push('calendarEventsActivity', subject) },
    thread.canCall && { label: 'MSG_llamadas', icon: 'phone', count: calls.length, press: openCalls },
    can.canAddNote(post) &&
      { label: 'MSG_nota_interna', icon: 'note-sticky', color: miAnotacion ? AppColors.myActivityNoteIcon : undefined, press: (subject) => push('activityNote', { ...subject, hasMyNote: miAnotacion }) },
  ];
}

/** A card's action bar, and under it the counters that lead to what hangs from it. */
export function Footer(props: Props) {
  const { id, post, activity, thread, endsThread, likeMe, handleLike, handleDelete } = props;
  const tools = useListTools();
  // A comment's card shows the stopwatch only while a time is running or when the post lists
  // timers of the user; an activity's card shows it whenever timing is allowed.
  const running = useRunningTime(id);
  const timed = useAppSelector(({ user }) => can.canMeasureTime(post, user.user));
  // False on a comment's card, which has no activity. Otherwise a form of its own or one offered
  // by the group is enough.
  const hasForms = !!activity?.formulario || !!activity?.grupo?.formulariosActividades?.length;

  // biome-ignore format: a table
  const start: Controls = [
    endsThread && thread.canReply && { label: 'MSG_responder', icon: 'reply', press: compose() },
    can.canSetFlag(activity) && { label: 'MSG_banderas', icon: 'flag', color: FLAG_COLORS[activity?.idBandera ?? 0], press: (subject) => openFlags(tools, subject) },
    hasForms && { label: 'MSG_formulario', icon: 'glyph-quelva-formularios', color: activity?.formulario ? AppColors.highlight : undefined, press: (subject) => openFormOptions(tools, subject.activity) },
    timed && (!!activity || !!running || !!post.idsMisCronometros?.length) &&
      { label: 'MSG_cronometro', icon: 'stopwatch', color: running && AppColors.success, press: (subject) => openTimeOptions(tools, subject) },
    { label: 'MSG_opciones', icon: 'ellipsis-v', size: 24, press: (subject) => openOptions(tools, subject) },
  ];
  // biome-ignore format: a table
  const end: Controls = [
    endsThread && !thread.closed && thread.canClose && { label: 'MSG_cerrar_actividad', icon: 'unlock-keyhole', color: AppColors.success, press: compose({ close: true }) },
    endsThread && thread.closed && { label: 'MSG_abrir_actividad', icon: 'lock', color: AppColors.error, press: reopen },
    can.canEdit(post) && !can.isEncrypted(activity) && { label: 'MSG_editar', icon: 'pencil', press: edit },
    can.canDelete(post) && { label: 'MSG_eliminar', icon: 'trash-can', color: AppColors.error, press: handleDelete },
  ];

  // The size is a default that a control may override: the options icon is drawn at 24 in a row of
  // 18.
  const draw = (controls: Controls, size: number) =>
    controls.map((control) => {
      if (!control) return null;
      // The default colour applies when a control leaves it undefined. A count of 3 then gives the
      // primary colour, and 0 or no count gives dark gray.
      const { label, icon, count, color = count ? AppColors.primary : AppColors.darkGray, press } = control;
      // If the subject can't be found any more, the press does nothing.
      const onPress = () => {
        const subject = subjectOf(tools.getState(), id);
        if (subject) press?.(subject);
      };
      // A control without press is disabled but still drawn, so its count remains readable. The
      // label includes the count for screen readers.
      return (
        <Touchable
          key={label}
          label={count === undefined ? t(label) : `${t(label)}: ${count}`}
          plain={!press}
          disabled={!press}
          onPress={onPress}
          style={styles.button}
        >
          <Icon name={icon} solid size={control.size ?? size} color={color} />
          {count !== undefined && <Text style={count ? styles.count : styles.zero}>{count}</Text>}
        </Touchable>
      );
    });

  // The bar holds nine buttons at most: the heart, five from start and three from end, because
  // closing and reopening exclude each other. The flexible gap pushes the second group to the
  // right edge.
  return (
    <>
      <View style={styles.bar}>
        <Heart likeMe={likeMe} onPress={handleLike} />
        {draw(start, 18)}
        <View style={styles.gap} />
        {draw(end, 18)}
      </View>
      <View style={styles.counters}>{draw(counters(props), 16)}</View>
    </>
  );
}

/**
 * The scale is created once and belongs to this button, so a like given by a double tap on the
 * text doesn't play the animation.
 */
function Heart({ likeMe, onPress }: { likeMe: boolean; onPress: () => void }) {
  const [scale] = useState(() => new Animated.Value(1));
  function press() {
    const to = (toValue: number, duration: number) =>
      Animated.timing(scale, { toValue, duration, easing: EASE, ...animationDriver });
    // Here likeMe is still the value before the press, so the heart grows only when a like is
    // given, to three times its size in 250 ms and back in 450 ms. The like is sent at once,
    // without waiting for those 700 ms.
    if (!likeMe) Animated.sequence([to(3, 250), to(1, 450)]).start();
    onPress();
  }
  return (
    <Touchable role="checkbox" aria-checked={likeMe} label={t('MSG_me_gusta')} onPress={press} style={styles.button}>
      <Animated.View style={{ transform: [{ scale }] }}>
        <Icon name="heart" solid size={18} color={likeMe ? AppColors.like : AppColors.darkGray} />
      </Animated.View>
    </Touchable>
  );
}

/**
 * At their minimum width nine buttons take 9 × 30 = 270, and the bar's margins add 20. Raising
 * either number makes the bar need a wider screen.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    marginHorizontal: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.darkGray,
  },
  gap: { flex: 1 },
  counters: { flexDirection: 'row', justifyContent: 'space-between', marginHorizontal: 14 },
  // Nine of them must fit on a narrow phone.
  button: {
    flexDirection: 'row',
    justifyContent: 'center',
    flexShrink: 1,
    flexBasis: 44,
    gap: 6,
    minWidth: 30,
    minHeight: 40,
  },
  count: { fontSize: 14, color: AppColors.black },
  zero: { fontSize: 14, color: AppColors.gray },
});
