/*
 * Supplies the small building blocks of a task card, such as title, number, priority, place and
 * state chips, together with two text helpers; the checklist and the detail view use some of them
 * too. Each component takes the task or a few of its fields and draws one line or chip. Several
 * return null when their datum is missing, so a caller can place them without checking first. They
 * keep no state, and shared measures and colours sit in one stylesheet at the end.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { type GlyphProps, Icon } from '@/components/ui/icons/Icon';
import { copyText } from '@/components/ui/outside/copyText';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { useTaskAnalysis } from '../../hooks';
import type { TaskRecord } from '../../records';
import { personInCharge } from '../../rules/people';
import { priorityColor, stateColor, tasksPriority, tasksStateValue } from '../../TasksUtils';

/**
 * Names just the fields that a place needs, all optional, so any object of this shape will do and
 * not only a full task.
 */
type Placed = { red?: { nombre?: string }; grupo?: { nombre?: string } };
type OfTask = { task: TaskRecord };

/**
 * With || an empty titulo also gives way to texto; ?? would keep the empty one and leave the title
 * blank.
 */
export const titleOf = ({ titulo, texto }: TaskRecord) => titulo || texto || '';

/**
 * Needs both red and grupo: the names A and B give "A > B", while one of them missing gives a
 * falsy text that callers test to leave the place out. A red that is present but has no nombre
 * still yields " > B".
 */
export const placeName = ({ red, grupo }: Placed) =>
  red && grupo ? `${red.nombre ?? ''} > ${grupo.nombre ?? ''}` : '';

/**
 * A missing id and an id of 0 both draw nothing. An id without an entry in tasksPriority keeps its
 * badge and colour and merely lacks the word.
 */
export function CardTaskPriority({ task }: OfTask) {
  const id = task.prioridad?.idPrioridad;
  if (!id) return null;
  const color = priorityColor(id);
  return (
    <View style={[styles.line, styles.priority]}>
      <Text style={[styles.small, { color }]}>{`${t('MSG_prioridad')}: ${tasksPriority[id] ?? ''}`}</Text>
      <Badge value={id} size={18} color={color} textColor={AppColors.white} />
    </View>
  );
}

export function SubtaskMark() {
  return <Text style={styles.subtask}>{t('MSG_subtarea__TAREAS')}</Text>;
}

export function CardTaskTitle({ task }: OfTask) {
  // A topic counts only if it has an id, so a name that comes without one is not shown.
  const topic = task.temaTarea?.idTemaTarea ? task.temaTarea.nombre : undefined;
  return (
    <View style={styles.titleRow}>
      {!!topic && <Text style={styles.topic}>{topic}</Text>}
      <Text numberOfLines={6} style={styles.title}>
        {titleOf(task)}
      </Text>
    </View>
  );
}

/**
 * The label is both the visible text and the accessible name of the button. In the work area the
 * number is returned as plain text, with no button around it.
 */
export function CardTaskNumSeq({ task: { numSeqTarea }, inWorkArea }: OfTask & { inWorkArea?: boolean }) {
  if (!numSeqTarea) return null;
  const label = `# ${t('MSG_tarea')}: ${numSeqTarea}`;
  const text = <Text style={[styles.small, styles.number]}>{label}</Text>;
  if (inWorkArea) return text;
  // Copies the bare number: a label ending in ": 42" puts "42" on the clipboard. copyText gets a
  // string, hence the conversion.
  const copy = () => copyText(String(numSeqTarea), t('MSG_texto_copiado_al_portapapeles'));
  return (
    <Touchable compact label={label} onPress={copy} style={styles.start}>
      {text}
    </Touchable>
  );
}

/**
 * onPress decides look and behaviour together: with it the name has the link colour and sits in a
 * button, without it the same line is plain. A place without a name draws nothing in either case.
 */
export function CardTaskUbication({ task, onPress }: { task: Placed; onPress?: () => void }) {
  const name = placeName(task);
  if (!name) return null;
  const line = (
    <>
      <Icon name="house" size={18} color={AppColors.secondary} />
      <Text numberOfLines={1} style={[styles.text, onPress && styles.link]}>
        {name}
      </Text>
    </>
  );
  if (!onPress) return <View style={styles.line}>{line}</View>;
  return (
    <Touchable compact label={name} onPress={onPress} style={[styles.line, styles.start]}>
      {line}
    </Touchable>
  );
}

/**
 * A given name wins over the table; the detail view passes one, while CardTaskState passes ids
 * alone. Falling back to 0 keeps the lookup key a number when there is no id.
 */
export function StateChip({ icon, id, name }: { icon: GlyphProps['name']; id?: number; name?: string }) {
  return (
    <View style={[styles.line, styles.chip, { backgroundColor: stateColor(id) }]}>
      <Icon name={icon} solid size={16} color={AppColors.secondary} />
      <Text style={styles.text}>{name ?? tasksStateValue[id ?? 0]}</Text>
    </View>
  );
}

export function CardTaskState({ task, showsGeneral }: OfTask & { showsGeneral?: boolean }) {
  const { activa, asignacionUsuario: own } = useTaskAnalysis(task);
  const general = task.estado?.idEstado;
  // The user's own state is worth a chip only where it differs from the general one. Own 2 with
  // general 2 adds nothing, own 4 with general 2 adds the user chip, and a task that is not activa
  // never gets it.
  const showsOwn = activa && !!own && own.idEstado !== general;
  // Leaves early so that no empty row, with its share of the parent's gap, remains.
  if (!showsOwn && !showsGeneral) return null;
  return (
    <View style={styles.line}>
      {showsOwn && <StateChip icon="user" id={own.idEstado} />}
      {showsGeneral && <StateChip icon="check" id={general} />}
    </View>
  );
}

export function UserDoingTask({ task }: OfTask) {
  const person = personInCharge(task);
  if (!person) return null;
  return (
    <View style={[styles.line, styles.chip, styles.doing]}>
      <Icon name="person-digging" size={16} color={AppColors.secondary} />
      <Text style={styles.text}>{bestUserName(person, { alias: false })}</Text>
    </View>
  );
}

/**
 * overflow hidden on the two text labels is needed on iOS, where a Text does not round its
 * background otherwise. The automatic left margin pushes the priority to the far end of its row.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  start: { alignSelf: 'flex-start', maxWidth: '100%' },
  priority: { marginLeft: 'auto' },
  small: { fontSize: 13, fontWeight: '500' },
  text: { flexShrink: 1, fontSize: 14, color: AppColors.secondary },
  link: { color: AppColors.link },
  number: { color: AppColors.taskNumSeq },
  subtask: {
    overflow: 'hidden',
    paddingHorizontal: 6,
    paddingVertical: 1,
    borderRadius: 4,
    fontSize: 13,
    fontStyle: 'italic',
    color: AppColors.taskSubtaskInfoText,
    backgroundColor: AppColors.taskSubtaskInfoBg,
  },
  titleRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6, rowGap: 4 },
  topic: {
    overflow: 'hidden',
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 4,
    fontSize: 13,
    color: AppColors.secondary,
    backgroundColor: AppColors.lightGray,
  },
  title: { flexShrink: 1, fontSize: 16, fontWeight: '500', color: AppColors.textPrimary },
  chip: { flexShrink: 1, paddingHorizontal: 10, paddingVertical: 5, borderRadius: 6 },
  doing: { backgroundColor: '#f0f0f0' },
});
