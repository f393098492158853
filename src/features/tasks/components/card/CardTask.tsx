/*
 * Draws one task as a card, taking the record from the store and falling back on the given one.
 * Pressing opens the task, a long press opens its options, and the place and tags lead to
 * operations handed in by the parent. In the panel a minimised task first shrinks to a single
 * line, which a press expands for as long as the card stays mounted.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { useRunningTime } from '@/features/worktime/useTimes';
import { t } from '@/i18n';
import type { TaskRecord } from '../../records';
import { involvedPeople } from '../../rules/people';
import { canPutTags, otherInCharge, stateColor } from '../../TasksUtils';
import type { TaskOperations } from '../useTaskOperations';
import { CardTaskFooter } from './CardTaskFooter';
import { CardTaskHeader } from './CardTaskHeader';
import {
  CardTaskNumSeq,
  CardTaskPriority,
  CardTaskState,
  CardTaskTitle,
  CardTaskUbication,
  SubtaskMark,
  titleOf,
  UserDoingTask,
} from './parts';

type Props = {
  id: string;
  operations: TaskOperations;
  /** "mini" is the card of the panel, whose column already tells the state. */
  mode?: 'mini' | 'normal';
  /** Shown until the store holds the task. */
  given?: TaskRecord;
};

/**
 * 7 gives the plural with "(7 …)", 1 the singular, and -1 the bare word, as it has no end to tell.
 * A 0 does not get here, since the caller shows the line only for a minimised task.
 */
function minimisedText(days: number) {
  const unit = t(days > 1 ? 'MSG_duracion_dias__TAREAS' : 'MSG_dia').toLowerCase();
  return t('MSG_aplazada__TAREAS') + (days > 0 ? ` (${days} ${unit})` : '');
}

export function CardTask({ id, operations, mode = 'normal', given }: Props) {
  const task = useAppSelector(({ tasks }) => tasks.tasks[id]) ?? given;
  const me = useMe();
  const measuring = !!useRunningTime({ idTarea: id });
  const [expanded, setExpanded] = useState(false);
  // This return must stay below the hooks, which React needs to run in the same order on each
  // render.
  if (!task) return null;

  const mini = mode === 'mini';
  // Anything but 0 counts as minimised, -1 included. Outside the panel it is forced to 0, so such
  // a card is always shown whole.
  const minimised = mini ? Number(task.aplazada ?? 0) : 0;
  const onLongPress = () => operations.openOptions(task, mini ? 'panel' : 'list');
  if (minimised && !expanded) {
    const text = minimisedText(minimised);
    return (
      <Touchable
        label={`${text}: ${titleOf(task)}`}
        onPress={() => setExpanded(true)}
        onLongPress={onLongPress}
        style={[styles.card, styles.minimised, styles.row]}
      >
        <Icon name="square-minus" size={20} color={AppColors.closeIconColor} />
        <Text style={styles.minimisedText}>{text}</Text>
      </Touchable>
    );
  }

  // When somebody else is in charge, that person takes the place of the state line and the card
  // turns paler. Its style comes last in the list, so its background wins over that of an expanded
  // minimised card.
  const inOtherHands = !!otherInCharge(task, me);
  // Shared by the card and its title, so that both react alike. The title needs its own handlers
  // because the outer element is not accessible as a button. The delay, in milliseconds, holds
  // back the pressed look so that a scroll starting on a card does not make it flash.
  const presses = {
    label: titleOf(task),
    onPress: () => push('taskInfo', { task }),
    onLongPress,
    unstable_pressDelay: 150,
  };
  return (
    // A screen reader finds the card's button at its title, and the others beside it.
    <Touchable
      {...presses}
      testID="task-card"
      role="group"
      accessible={false}
      style={[
        styles.card,
        !mini && { borderColor: stateColor(task.estado?.idEstado) },
        !!minimised && styles.minimised,
        inOtherHands && styles.inOtherHands,
      ]}
    >
      <View style={styles.row}>
        <CardTaskNumSeq task={task} />
        {task.padre && <SubtaskMark />}
        <CardTaskPriority task={task} />
      </View>
      <CardTaskHeader task={task} mode={mode} listed={() => involvedPeople(task)} />
      {mini && <CardTaskUbication task={task} onPress={() => operations.openPlace(task)} />}
      {inOtherHands ? <UserDoingTask task={task} /> : <CardTaskState task={task} showsGeneral={!mini} />}
      <Touchable {...presses} compact hitSlop={0}>
        <CardTaskTitle task={task} />
      </Touchable>
      <Tags task={task} onPress={() => operations.editTags(task)} />
      <CardTaskFooter task={task} showIsIncidence={mini && !!task.esIncidencia} measuring={measuring} />
    </Touchable>
  );
}

/**
 * Who may not set tags sees just the icon, or nothing if there are none. Otherwise the whole row
 * is a button, with a prompt in place of the missing tags.
 */
function Tags({ task, onPress }: { task: TaskRecord; onPress: () => void }) {
  // A short record may lack the list, which then counts as empty. Each tag's text is its key, so
  // it must be unique within the task, and an empty colour falls back to the secondary one.
  const tags = task.tags ?? [];
  const icon = <Icon name="tags" solid size={16} color={AppColors.darkGray} />;
  if (!canPutTags(task)) return tags.length ? icon : null;
  const label = t('MVL_seleccionar_etiquetas');
  return (
    <Touchable compact hitSlop={4} label={label} onPress={onPress} style={[styles.row, styles.tags]}>
      {icon}
      {tags.length === 0 && <Text style={styles.noTags}>{label}</Text>}
      {tags.map(({ tag, color }) => (
        <Text key={tag} style={[styles.tag, { color: color || AppColors.secondary }]}>
          {tag}
        </Text>
      ))}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 8,
    marginHorizontal: 8,
    marginVertical: 4,
    padding: 10,
    borderWidth: 2,
    borderRadius: 10,
    borderColor: AppColors.gray,
    backgroundColor: AppColors.white,
  },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  minimised: { backgroundColor: AppColors.postponeTask },
  minimisedText: { fontSize: 14, color: AppColors.closeIconColor },
  inOtherHands: { backgroundColor: 'rgba(255, 255, 255, 0.85)' },
  tags: { alignSelf: 'flex-start', maxWidth: '100%' },
  noTags: { fontSize: 13, color: AppColors.darkGray },
  tag: {
    paddingHorizontal: 8,
    paddingVertical: 1,
    borderWidth: 1,
    borderRadius: 10,
    borderColor: AppColors.gray,
    fontSize: 13,
  },
});
