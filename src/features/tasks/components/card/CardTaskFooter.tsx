/*
 * Draws the strip of small facts under a task card: dates, privacy, estimate, progress, checklist,
 * attachments and comments, with optional marks for a running measurement and for an incidence.
 * Some figures come ready from useTaskAnalysis and the others are read from the task, and most of
 * them end up in the same icon-and-text component, which holds the default colours. It keeps no
 * state and handles no presses, so the caller steers it through props alone.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type GlyphProps, Icon, QuelvaGlyphIcon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { useTaskAnalysis } from '../../hooks';
import type { TaskRecord } from '../../records';
import { liveItems, percentChecked } from '../../rules/checklist';
import { NO_DATES, tasksState, tasksUnitTimeAbrev, timingColors } from '../../TasksUtils';

type Props = {
  task: TaskRecord;
  showIsIncidence?: boolean;
  /** A board has less room, so it leaves out what says nothing. */
  inWorkArea?: boolean;
  measuring?: boolean;
};

export function CardTaskFooter({ task, showIsIncidence, inWorkArea, measuring }: Props) {
  const { activa, strRangoFechas, timing, ficherosSeguimientos, numComentarios, numComentariosNuevos } =
    useTaskAnalysis(task);
  const progreso = task.progreso ?? 0;
  // The empty object stands in for a missing estimate, so both fields come out undefined. idUnidad
  // alone decides between a figure and N/A; a unit without an amount reads as 0 of that unit.
  const { idUnidad, unidades } = task.tiempoEstimado ?? {};
  // A result of 0 hides the checklist fact further down.
  const checked = percentChecked(liveItems(task));
  // Just 100 itself turns green. 99 gives undefined, and Fact then falls back to its own greys.
  const doneColor = (percent: number) => (percent === 100 ? AppColors.success : undefined);
  // On a board the dates go only if they equal NO_DATES, and the open lock goes too, while the
  // lock of a private task stays in both places. Progress needs activa plus either a value above 0
  // or the state en-curso, so a task just begun shows 0%.
  return (
    <View style={styles.footer}>
      {!(inWorkArea && strRangoFechas === NO_DATES) && (
        <Fact icon="calendar-days" color={timing && timingColors[timing]} text={strRangoFechas} />
      )}
      <View style={styles.facts}>
        {task.publica ? (
          !inWorkArea && (
            <Icon name="unlock-keyhole" size={16} color={AppColors.darkGray} label={t('MSG_tarea_publica')} />
          )
        ) : (
          <Icon name="lock-keyhole" size={16} color={AppColors.error} label={t('MSG_tarea_privada__TAREAS')} />
        )}
        {!inWorkArea && (
          <Fact icon="clock" text={idUnidad ? `${unidades ?? 0} ${tasksUnitTimeAbrev[idUnidad] ?? ''}` : 'N/A'} />
        )}
        {activa && (progreso > 0 || task.estado?.idEstado === tasksState['en-curso']) && (
          <Fact icon="circle-notch" color={doneColor(progreso)} text={`${progreso}%`} />
        )}
        {checked > 0 && <Fact icon="square-check" color={doneColor(checked)} text={`${checked}%`} />}
        <Fact icon="paperclip" text={ficherosSeguimientos.length} />
        <Fact icon="message-smile" text={numComentarios} news={numComentariosNuevos} />
      </View>
      {measuring && (
        <View style={styles.measuring}>
          <Icon name="stopwatch" size={16} color={AppColors.success} />
          <Text style={styles.measuringText}>{t('MSG_midiendo__TAREAS')}</Text>
        </View>
      )}
      {showIsIncidence && (
        <QuelvaGlyphIcon
          name="glyph-quelva-incidencias"
          size={25}
          color={AppColors.taskIsInicidence}
          label={t('MSG_tarea_de_incidencia__TAREAS')}
          style={styles.incidence}
        />
      )}
    </View>
  );
}

/**
 * Without a colour the icon turns dark grey and the text keeps its stylesheet colour. The double
 * negation before news matters: a bare 0 would be printed right after the text, making 5 read as
 * 50. With text 5 and news 2 the result is "5 ▲2".
 */
function Fact({
  icon,
  color,
  text,
  news,
}: {
  icon: GlyphProps['name'];
  color?: string;
  text: string | number;
  news?: number;
}) {
  return (
    <View style={styles.fact}>
      <Icon name={icon} size={16} color={color ?? AppColors.darkGray} />
      <Text style={[styles.text, !!color && { color }]}>
        {text}
        {!!news && <Text style={styles.fresh}> ▲{news}</Text>}
      </Text>
    </View>
  );
}

/**
 * The incidence mark is positioned absolutely, so it takes no room and can lie over the facts. The
 * 20 after the success colour is a hexadecimal alpha, which works on a six-digit hex colour.
 */
const styles = StyleSheet.create({
  footer: { gap: 6 },
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 4 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { fontSize: 13, color: AppColors.secondary },
  fresh: { color: AppColors.error },
  measuring: {
    flexDirection: 'row',
    alignSelf: 'flex-start',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 6,
    backgroundColor: `${AppColors.success}20`,
  },
  measuringText: { fontSize: 13, fontWeight: 'bold', color: AppColors.success },
  incidence: { position: 'absolute', right: 0, bottom: 0 },
});
