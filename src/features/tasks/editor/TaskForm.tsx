/*
 * Draws the fields of one task for creating, editing or duplicating it, and turns each press or
 * keystroke into a patch passed to form.change. It keeps no state of its own: values come from the
 * form object, topics and tags are looked up in the store, and loads are started for the
 * catalogues that the selects need. Small builders (select, scale, day, input, toggle) make the
 * fields, so the read-only rule is applied in one place for each kind. Sending is left to the
 * parent through onSubmit, while the state and time rows of an existing task work through
 * operations.
 */
import dayjs from 'dayjs';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { pickDate } from '@/components/ui/dates/pickDate';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { Icon } from '@/components/ui/icons/Icon';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { type TextKey, t } from '@/i18n';
import { getAssignablePeople, getTagsTasks, getTaskTemplates, getTopicTasks } from '../actions/catalogues';
import { CardTaskNumSeq, CardTaskUbication } from '../components/card/parts';
import type { TaskOperations } from '../components/useTaskOperations';
import type { TaskRecord } from '../records';
import type { TaskPlace } from '../routes';
import * as rules from '../TasksUtils';
import { placeKey } from '../tasksSlice';
import { CopyChecklistRow, PeopleRow, SideBySide, StateRow, TemplateRow, TimeRow } from './formRows';
import { dayText, finishConditions, taskTypes } from './formValues';
import type { Form } from './useFormValues';

type Props = {
  /**
   * Only 'edit' works on the given task itself; 'duplicate' also comes with a task but is treated
   * as a new one wherever the code asks for the edited task.
   */
  mode: 'new' | 'edit' | 'duplicate';
  /** The task that is edited or copied. */
  task?: TaskRecord;
  place: TaskPlace;
  form: Form;
  operations: TaskOperations;
  heading?: string;
  editTags: () => void;
  onSubmit: () => void;
};

/**
 * Puts the id before the name, so an option with id 2 and name "High" reads "2: High".
 */
const numbered = (catalogue: rules.Catalogue) =>
  rules.optionsOf(catalogue).map(({ id, name }) => ({ id, name: `${id}: ${name}` }));

/**
 * The keys are also the names of the form values, which lets one builder read and write all four.
 * The unit of time is the one list shown without its ids.
 */
const SCALES = {
  priority: numbered(rules.tasksPriority),
  difficulty: numbered(rules.tasksDifficulty),
  impact: numbered(rules.tasksImpacts),
  estimatedTime: rules.optionsOf(rules.tasksUnitTime),
};

export function TaskForm({ mode, task, place, form, operations, heading, editTags, onSubmit }: Props) {
  const { values, change } = form;
  const me = useMe();
  // Stays undefined for a duplicate, so the number, state, time and progress rows are left out and
  // the fields stay writable even where the source task may not be edited.
  const edited = mode === 'edit' ? task : undefined;
  // Worked out on each render, so a form that is already open turns read-only as soon as the
  // record no longer passes canEdit.
  const editable = !edited || rules.canEdit(edited);
  // Serves both as the argument of the loads and, through placeKey, as the key of the topics in
  // the store; the two must agree or the loaded topics would not be found.
  const ids = { idRed: place.red.idRed, idGrupo: place.grupo.idGrupo };
  const topics = useAppSelector(({ tasks }) => tasks.topicsByNetGroup[placeKey(ids)]);
  const topicsLoad = useLoad(getTopicTasks, ids);
  // The people are asked for only when the form can be changed, and the templates below only for a
  // brand new task.
  const peopleLoad = useLoad(editable ? getAssignablePeople : undefined, ids);
  const templatesLoad = useLoad(mode === 'new' ? getTaskTemplates : undefined, ids);
  // Tags are kept once for all places, so they are requested only while the store holds none.
  useLoad(useAppSelector(({ tasks }) => tasks.tags.length) ? undefined : getTagsTasks);

  // The text key is used both as the field's id and as its translated label, so two selects on
  // this form must not share a key.
  const select = (label: TextKey, value: string | undefined, open: () => unknown) => (
    <SelectForm id={label} label={t(label)} selectedItemValue={value} disabled={!editable} handleOpenSelect={open} />
  );
  // Finds the name to show by the stored id; an id that is not in the list shows no value.
  const scale = (field: keyof typeof SCALES, label: TextKey) =>
    select(label, SCALES[field].find(({ id }) => id === values[field])?.name, async () => {
      const chosen = await chooseOption(SCALES[field]);
      // Tests the option and not its id, because an id of 0 is a real choice: the estimated time
      // uses it to hide the amount field.
      if (chosen) change({ [field]: chosen.id });
    });
  // Keeps the two dates in order. With 10 to 12 March, picking 15 March as the start moves the
  // finish to 15 March too, while picking 8 March as the finish brings the finish back to the
  // start, 10 March.
  const day = (field: 'startDate' | 'finishDate', label: TextKey) =>
    select(label, dayjs(values[field]).format('L'), async () => {
      const picked = await pickDate({ value: dayjs(values[field]).toDate(), title: t(label) });
      if (!picked) return;
      // The picked day comes last so that it replaces the old value of its own field before the
      // two are compared.
      const days = { startDate: values.startDate, finishDate: values.finishDate, [field]: dayText(picked) };
      // Both days are compared as stored, so the form dayText gives them has to sort in date
      // order.
      change(days.startDate > days.finishDate ? { ...days, finishDate: days.startDate } : days);
    });
  // The text is stored just as typed, also for the two numeric fields: the keyboard type is a help
  // for typing and no check of the content.
  const input = (id: 'title' | 'description' | 'estimatedTimeAmount' | 'progress', label: string, hint = label) => (
    <InputForm
      id={id}
      label={label}
      placeholder={hint}
      value={values[id]}
      editable={editable}
      onChangeText={(_, text) => change({ [id]: text })}
      {...(id === 'estimatedTimeAmount' || id === 'progress'
        ? { keyboardType: 'numeric' }
        : { multiline: true, autoGrow: true })}
    />
  );
  const toggle = (label: TextKey, value: boolean, set: (on: boolean) => void): ReactNode => (
    <SwitchForm
      id={label}
      horizontal
      label={t(label)}
      value={value}
      disabled={!editable}
      onValueChange={(_, on) => set(on)}
    />
  );

  // With a task at hand, edited or copied, the choice is between finish conditions, otherwise
  // between task types. The whole option is stored, as the select shows its name.
  async function chooseType() {
    const typeTask = await chooseOption(task ? finishConditions : taskTypes);
    if (typeTask) change({ typeTask });
  }
  // Without topics in the store, a press repeats the load and opens nothing, so the person has to
  // press again once they are there. A topic is renamed to id and name for the sheet, and back
  // again for the form.
  async function chooseTopic() {
    if (!topics) return topicsLoad.retry();
    const chosen = await chooseOption(topics.map(({ idTemaTarea, nombre }) => ({ id: idTemaTarea, name: nombre })));
    if (chosen) change({ topicTask: { idTemaTarea: chosen.id, nombre: chosen.name } });
  }

  // Sending needs a title and at least one person. The tags button is offered without asking
  // canPutTags when there is no task yet.
  const footer = (
    <FooterScreen
      leftComponent={
        (!task || rules.canPutTags(task)) && (
          <IconButton icon="tags" size={24} color={AppColors.secondary} label={t('MSG_etiquetas')} onPress={editTags} />
        )
      }
      confirmBtnText={t(edited ? 'MSG_actualizar' : 'MSG_enviar')}
      confirmBtnDisabled={!values.title || values.people.length === 0}
      confirmBtnAction={onSubmit}
    />
  );
  // The place can be pressed only for a task that has an idActividad and is not marked
  // noPertenece.
  const opensPlace = task?.idActividad && !task.noPertenece;

  // The notice at the top appears only when something has been typed and the task then became
  // read-only; the footer disappears in that same case. The switch for notices shows the opposite
  // of the stored value: noNotifications false reads as on. It is offered for a new task, or to
  // the person who assigned the existing one.
  return (
    <>
      <FailureNotice text={!editable && form.touched && t('MVL_ya_no_se_puede_escribir_en_esta_tarea')} />
      <FormPage footer={editable && footer}>
        <View style={styles.top}>
          {!!heading && (
            <Text role="heading" style={styles.heading}>
              {heading}
            </Text>
          )}
          {!!task?.esIncidencia && (
            <View style={styles.ticket}>
              <Icon name="glyph-quelva-incidencias" size={22} color={AppColors.white} />
              <Text style={styles.ticketText}>{t('MSG_tarea_de_incidencia__TAREAS')}</Text>
            </View>
          )}
          {edited && <CardTaskNumSeq task={edited} />}
          <CardTaskUbication task={place} onPress={opensPlace ? () => operations.openPlace(task) : undefined} />
        </View>
        <LoadHint loads={[topicsLoad, peopleLoad, templatesLoad]} />
        <PeopleRow
          {...{ form, editable }}
          place={ids}
          task={edited}
          creator={task?.personaAsigna ?? me}
          load={peopleLoad}
        />
        {mode === 'new' && <TemplateRow form={form} place={ids} />}
        {input('title', t('MSG_tarea__TAREAS'), t('MSG_titulo__TAREAS'))}
        {edited && <StateRow task={edited} operations={operations} />}
        {select(
          task ? 'MSG_condicion_de_finalizacion__TAREAS' : 'MSG_tipo_tarea__TAREAS',
          values.typeTask.name,
          chooseType,
        )}
        {edited && rules.canMeasureTime(edited, me) && <TimeRow task={edited} operations={operations} />}
        {input('description', t('MSG_descripcion__TAREAS'))}
        {select('MSG_tema_de_la_tarea__TAREAS', values.topicTask.nombre, chooseTopic)}
        {!edited && values.checklist.length > 0 && <CopyChecklistRow form={form} />}
        <SideBySide>
          {scale('priority', 'MSG_prioridad__TAREAS')}
          {scale('difficulty', 'MSG_dificultad__TAREAS')}
          {scale('impact', 'MSG_impacto__TAREAS')}
        </SideBySide>
        {toggle('MSG_publica', values.isPublic, (isPublic) => change({ isPublic }))}
        {toggle('MSG_plazo_fijo__TAREAS', values.hasDate, (hasDate) => change({ hasDate }))}
        {values.hasDate && (
          <SideBySide>
            {day('startDate', 'MSG_fecha_de_inicio')}
            {day('finishDate', 'MSG_fecha_de_fin')}
          </SideBySide>
        )}
        <SideBySide>
          {values.estimatedTime !== 0 && input('estimatedTimeAmount', t('MVL_cantidad_de_tiempo'))}
          {scale('estimatedTime', 'MSG_tiempo_estimado__TAREAS')}
        </SideBySide>
        {edited && input('progress', `${t('MSG_progreso__TAREAS')} (%)`, '0')}
        {(!task || sameId(task.personaAsigna?.idPersona, me?.idPersona)) &&
          toggle('MSG_recibir_avisos', !values.noNotifications, (on) => change({ noNotifications: !on }))}
      </FormPage>
    </>
  );
}

const styles = StyleSheet.create({
  top: { gap: 6, paddingHorizontal: 10, paddingBottom: 16 },
  heading: { fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: AppColors.primary },
  ticket: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 8,
    borderRadius: 6,
    backgroundColor: AppColors.taskIsInicidence,
  },
  ticketText: { fontSize: 15, fontWeight: 'bold', color: AppColors.white },
});
