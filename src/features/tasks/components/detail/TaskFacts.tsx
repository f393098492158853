/*
 * Builds the body of the task detail view as a column of rows, each present only if the task has
 * something to say on that point. The facts come from the task, from useTaskAnalysis and from the
 * rules in TasksUtils, which also weigh the current user. Actions are not carried out here:
 * opening, measuring and state changes go through the operations object, and checklist ticks are
 * dispatched to the store. The state row and the checklist are components of their own, so their
 * hooks run only when they are mounted.
 */
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { replace } from '@/core/navigation/navigation';
import { useAppDispatch, useMe } from '@/core/store/hooks';
import { isToday } from '@/core/utils/dates';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { tickChecklistItem } from '../../actions/checklist';
import { useChecklist, useTaskAnalysis } from '../../hooks';
import type { TaskRecord } from '../../records';
import { personInCharge } from '../../rules/people';
import * as rules from '../../TasksUtils';
import { CardTaskHeader } from '../card/CardTaskHeader';
import { CardTaskNumSeq, placeName, StateChip } from '../card/parts';
import { ChecklistProgress, ChecklistRow } from '../checklist/ChecklistRow';
import { TaskTime } from '../TaskTime';
import type { TaskOperations } from '../useTaskOperations';
import { useTaskStates } from '../useTaskStates';
import { InfoLink, InfoRow, InfoText, ParentRow } from './InfoRow';

/**
 * Shared by the main component and by the state and checklist parts below, which need the same
 * pair.
 */
type Props = { task: TaskRecord; operations: TaskOperations };

/**
 * Expects a date already checked by the caller. fromNow belongs to the relativeTime plugin of
 * dayjs, which must have been registered before this runs.
 */
function creationText(fecha: string) {
  const created = dayjs(fecha);
  // A task created today says so in a word instead of giving an age in hours or minutes; the exact
  // time follows in brackets in both cases.
  const age = isToday(created.valueOf()) ? t('MSG_hoy').toLowerCase() : created.fromNow();
  return `${t('MSG_creada')} ${age} (${created.format('DD/MM/YYYY HH:mm')})`;
}

export function TaskFacts({ task, operations }: Props) {
  const me = useMe();
  const { numComentarios, numComentariosNuevos, numSeguimientos, ficherosSeguimientos, strRangoFechas, timing } =
    useTaskAnalysis(task);
  const { padre, fecha } = task;
  // Holds the person only if the rule says someone other than the user is in charge. Otherwise it
  // holds a falsy value, which is why the row below tests it first.
  const inCharge = rules.otherInCharge(task, me) && personInCharge(task);
  // Needs the permission and at least one entry in idsMisCronometros; a missing or empty list
  // gives false. The time row also appears for someone who can measure but has no times yet, and
  // then showsList is false.
  const hasTimes = rules.canShowMeasureTime(task, me) && !!task.idsMisCronometros?.length;
  // Begins with a space because it is glued straight onto the date range. For any other timing it
  // adds nothing.
  const late = timing === 'fueraDePlazo' ? ` (${t('MSG_explicacion_fueraDePlazo_TAREAS')})` : '';
  const place = placeName(task);
  // Counts are compared with 0 or doubly negated because React Native fails on a bare 0 outside a
  // Text. The place is a link unless noPertenece is set. The privacy row appears once publica is
  // known, or if there are permisos; with permisos and no publica it reads as private.
  // CardTaskHeader gets no listed here, so its faces cannot be pressed and up to five are shown.
  return (
    <>
      <Heading task={task} />
      {!!place && (
        <InfoRow icon="house" solid>
          {task.noPertenece ? (
            <InfoText text={place} />
          ) : (
            <InfoLink text={place} onPress={() => operations.openPlace(task)} />
          )}
        </InfoRow>
      )}
      {!!task.personaAsigna && (
        <InfoRow icon="users">
          <View style={styles.people}>
            <CardTaskHeader task={task} />
          </View>
        </InfoRow>
      )}
      {!!inCharge && (
        <InfoRow icon="person-digging" solid>
          <InfoText bold={bestUserName(inCharge)} text={t('MVL_de_esta_tarea_se_encarga')} />
        </InfoRow>
      )}
      {numComentariosNuevos > 0 && (
        <InfoRow icon="triangle-exclamation">
          <InfoText color={AppColors.highlight} text={t('MSG_hay_novedades')} />
          <InfoLink text={t('MSG_ver_tarea')} onPress={() => replace('newTask', { task })} />
        </InfoRow>
      )}
      {!!task.estado && (
        <InfoRow icon="check" solid>
          <TaskState task={task} operations={operations} />
        </InfoRow>
      )}
      {(rules.canMeasureTime(task, me) || hasTimes) && (
        <InfoRow icon="stopwatch">
          <TaskTime task={task} showsList={hasTimes} onToggle={() => operations.toggleMeasuring(task)} />
        </InfoRow>
      )}
      {!!task.textoHTML && (
        <InfoRow icon="align-left">
          <HTMLRender text={task.textoHTML} />
        </InfoRow>
      )}
      {strRangoFechas !== rules.NO_DATES && (
        <InfoRow icon="calendar-day">
          <InfoText color={timing && rules.timingColors[timing]} text={strRangoFechas + late} />
        </InfoRow>
      )}
      {padre && <ParentRow onPress={() => operations.openTask(padre.idTarea, 'newTask')} />}
      {!!task.esIncidencia && (
        <InfoRow icon="glyph-quelva-incidencias">
          <InfoText color={AppColors.taskIsInicidence} text={t('MSG_tarea_de_incidencia__TAREAS')} />
        </InfoRow>
      )}
      {(task.publica !== undefined || !!task.permisos) && (
        <InfoRow icon={task.publica ? 'lock-keyhole-open' : 'lock-keyhole'}>
          <InfoText
            color={task.publica ? undefined : AppColors.error}
            text={t(task.publica ? 'MSG_tarea_publica' : 'MSG_tarea_privada__TAREAS')}
          />
        </InfoRow>
      )}
      {numComentarios > 0 && (
        <InfoRow icon="message-smile">
          <InfoText bold={numComentarios} text={`${t('MSG_numComentarios__TAREAS')}: `} />
          {numComentariosNuevos > 0 && <InfoText bold={numComentariosNuevos} text={`${t('MSG_mensajes_nuevos')}: `} />}
          <InfoText bold={numSeguimientos} text={`${t('MSG_numSeguimientos__TAREAS')}: `} />
        </InfoRow>
      )}
      {ficherosSeguimientos.length > 0 && (
        <InfoRow icon="paperclip">
          <InfoText bold={ficherosSeguimientos.length} text={`${t('MSG_numFicheros__TAREAS')}: `} />
        </InfoRow>
      )}
      {!!task.tags?.length && (
        <InfoRow icon="tags">
          <View style={styles.wrapping}>
            {task.tags.map(({ tag, color }) => (
              <Text key={tag} style={[styles.badge, tinted(color || AppColors.secondary, '10')]}>
                {tag}
              </Text>
            ))}
          </View>
        </InfoRow>
      )}
      <TaskChecklist task={task} operations={operations} />
      {!!fecha && !!rules.dayOf(fecha) && (
        <InfoRow icon="info-circle">
          <InfoText text={creationText(fecha)} />
        </InfoRow>
      )}
    </>
  );
}

/**
 * Makes a badge's style from one colour by appending a hexadecimal alpha to it for background and
 * border. "#607d8b" with "10" becomes "#607d8b10", about 6% opaque, and "20" gives about 13%. The
 * suffix fits six-digit colours alone, so "#fff" or a colour name falls back to light grey behind
 * the text, which still keeps the colour it was given.
 */
function tinted(color: string, alpha: string) {
  const tint = /^#\w{6}$/.test(color) ? color + alpha : AppColors.lightGray;
  return { color, backgroundColor: tint, borderColor: tint };
}

/**
 * Shows titulo alone and does not fall back to texto as titleOf does, so a task without a title
 * has just its number and priority here. A priority of 0 counts as none.
 */
function Heading({ task }: { task: TaskRecord }) {
  const priority = task.prioridad?.idPrioridad;
  return (
    <View style={styles.heading}>
      <View style={styles.wrapping}>
        {!!task.numSeqTarea && (
          <View style={styles.number}>
            <CardTaskNumSeq task={task} />
          </View>
        )}
        {!!priority && (
          <Text style={[styles.badge, styles.priority, tinted(rules.priorityColor(priority), '20')]}>
            {`${t('MSG_prioridad')} ${rules.tasksPriority[priority] ?? ''} `}
            <Text style={styles.bold}>[{priority}]</Text>
          </Text>
        )}
      </View>
      {!!task.titulo && (
        <Text selectable style={styles.title}>
          {task.titulo}
        </Text>
      )}
    </View>
  );
}

/**
 * useTaskStates returns one entry per state to show, each with its own choose action and its own
 * permission. An entry that cannot be changed is still drawn, but disabled. The kind serves as
 * key, so it must differ between entries, and it also picks the icon.
 */
function TaskState({ task, operations }: Props) {
  return (
    <View style={styles.states}>
      {useTaskStates(task, operations).map(({ kind, label, state, canChange, choose }) => (
        <Touchable
          key={kind}
          plain
          label={`${label}: ${state.name}`}
          disabled={!canChange}
          onPress={choose}
          style={styles.state}
        >
          <Text style={styles.stateLabel}>{label}</Text>
          <StateChip icon={kind === 'generalState' ? 'check' : 'user'} id={state.id} name={state.name} />
        </Touchable>
      ))}
    </View>
  );
}

function TaskChecklist({ task, operations }: Props) {
  const dispatch = useAppDispatch();
  const items = useChecklist(task);
  // Has to stay below both hooks, since React needs them called in the same order on every render.
  // An empty list drops the whole row, the progress bar included.
  if (items.length === 0) return null;
  // The bar and the rows get the same items, so the percentage matches what is listed. A tick
  // travels from the row as the wanted value and is dispatched with the task's id and the item. No
  // openForm is passed, so the rows show no form button. openTask receives just the id from a row,
  // whereas the parent link above also names a screen.
  return (
    <InfoRow icon="list-check">
      <InfoText text={t('MSG_checklist__TAREAS')} />
      <View>
        <ChecklistProgress items={items} />
        {items.map((item) => (
          <ChecklistRow
            key={item.idOpcion}
            item={item}
            onTick={(checked) => dispatch(tickChecklistItem({ idTarea: task.idTarea, item }, checked))}
            openSubtask={operations.openTask}
          />
        ))}
      </View>
    </InfoRow>
  );
}

/**
 * The margin of -10 around the people cancels the vertical padding of 10 in InfoRow, so the tall
 * strip of faces does not make its row taller still. maxWidth 200 keeps a single state from
 * stretching over the full width.
 */
const styles = StyleSheet.create({
  heading: { gap: 14, padding: 16, paddingBottom: 8 },
  wrapping: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  number: { paddingHorizontal: 8, paddingVertical: 5, borderRadius: 6, backgroundColor: `${AppColors.taskNumSeq}10` },
  badge: {
    overflow: 'hidden',
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 6,
    fontSize: 13,
  },
  priority: { marginLeft: 'auto' },
  bold: { fontWeight: 'bold' },
  title: { fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: AppColors.textPrimary },
  people: { marginVertical: -10 },
  states: { flexDirection: 'row', gap: 10 },
  state: { flex: 1, justifyContent: 'flex-start', gap: 4, maxWidth: 200, minHeight: 56 },
  stateLabel: { fontSize: 13, textAlign: 'center', color: AppColors.closeIconColor },
});
