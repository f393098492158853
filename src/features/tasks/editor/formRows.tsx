/*
 * Supplies rows for the task form: people, template, states, stopwatch and the copying of a
 * checklist. The rows for people, template and checklist read the values of the form and report
 * through its change function, so nothing reaches the server from them. The rows for states and
 * stopwatch work on the task itself through its operations. Lists of persons and templates come
 * from the store, under the key of the place where the task belongs.
 */
import { Children, type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Switch } from '@/components/ui/controls/Switch';
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import type { Load } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { UsersSelector } from '@/containers/UsersSelector';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { CardTaskHeader } from '../components/card/CardTaskHeader';
import { TaskTime } from '../components/TaskTime';
import { measuringText } from '../components/taskOptions';
import type { TaskOperations } from '../components/useTaskOperations';
import { useTaskStates } from '../components/useTaskStates';
import type { TaskRecord, TaskTemplateRecord } from '../records';
import { activeAssignments } from '../TasksUtils';
import { type Place, placeKey } from '../tasksSlice';
import { previewChecklist } from './ChecklistPreview';
import { templateValues } from './formValues';
import type { Form } from './useFormValues';

type OfTask = { task: TaskRecord; operations: TaskOperations };

/**
 * Gives its children equal widths in one row. A falsy child gets no cell, so a condition written
 * inline leaves no gap and the others share the width.
 */
export function SideBySide({ children }: { children: ReactNode }) {
  return (
    <View style={styles.sideBySide}>
      {Children.map(children, (child) => child && <View style={styles.cell}>{child}</View>)}
    </View>
  );
}

type PeopleProps = {
  form: Form;
  place: Place;
  /**
   * Absent while a task is being created; then there are no earlier assignments to draw on.
   */
  task?: TaskRecord;
  creator?: PersonRecord | null;
  editable: boolean;
  /** That of the assignable persons. */
  load: Load;
};

/**
 * Shows the chosen people as a task card would, and opens a selector to change them. The choice
 * goes to the form as a whole new list, not as additions and removals.
 */
export function PeopleRow({ form: { values, change }, place, task, creator, editable, load }: PeopleProps) {
  const [picking, setPicking] = useState(false);
  // Undefined until the list for this place is in the store, which is why the lookup below is
  // optional and falls back on the person held by the form.
  const assignable = useAppSelector(({ tasks }) => tasks.assignablePeople[placeKey(place)]);
  const assignments = activeAssignments(task ?? {});
  // A task made up for display: the record, overlaid with the people and the finish condition that
  // the form holds now. With person 1 assigned and 1 and 3 chosen, person 1 keeps the data of the
  // assignment, while 3 has just an id and a person. The id is written after the spread, so it is
  // a number in both cases.
  const shown = {
    ...task,
    personaAsigna: creator ?? undefined,
    idCondicionCompletada: values.typeTask.idCondicionCompletada,
    personasAsignadas: values.people.map((persona) => ({
      ...assignments.find(({ idPersona }) => sameId(idPersona, persona.idPersona)),
      idPersona: Number(persona.idPersona),
      // A template names its persons by their ids alone.
      persona: assignable?.find(({ idPersona }) => sameId(idPersona, persona.idPersona)) ?? persona,
    })),
  };
  const label = t('MSG_personas_implicadas__TAREAS');
  return (
    <ItemForm label={editable ? requiredLabel(label) : label}>
      <View style={styles.line}>
        <CardTaskHeader task={shown} mode="mini" listed={() => shown.personasAsignadas.map(({ persona }) => persona)} />
        {editable && (
          <Button type="clear" color={AppColors.link} title={t('MSG_cambiar')} onPress={() => setPicking(true)} />
        )}
      </View>
      <UsersSelector
        multiSelection
        modalVisible={picking}
        title={t('MVL_seleccionar_usuarios')}
        data={assignable}
        load={load}
        selectedUsers={values.people}
        onSelectItems={(people) => change({ people })}
        onCloseModal={() => setPicking(false)}
      />
    </ItemForm>
  );
}

/**
 * Reads as name[date, person], which tells templates with the same name apart. A missing name or
 * date leaves its place empty.
 */
const templateName = ({ nombrePlantilla = '', fecha_str = '', personaAsigna }: TaskTemplateRecord) =>
  `${nombrePlantilla}[${fecha_str}, ${bestUserName(personaAsigna)}]`;

/**
 * Lets the person fill the form from a template, or take the template off again. Nothing is drawn
 * where the place has no templates.
 */
export function TemplateRow({ form: { values, change }, place }: { form: Form; place: Place }) {
  const templates = useAppSelector(({ tasks }) => tasks.templates[placeKey(place)]) ?? [];
  if (templates.length === 0) return null;
  // Gives undefined for an id that no template has. Both the applied template and the entry for no
  // template rely on that.
  const byId = (id: string | number | undefined) => templates.find((one) => sameId(one.idPlantillaTarea, id));
  const applied = byId(values.idPlantillaTarea);
  async function choose() {
    const chosen = await chooseOption([
      { id: 'sin-plantilla', name: t('MSG_contenido_campo_aplicar_plantilla_sinValor__TAREAS') },
      ...templates.map((one) => ({ id: one.idPlantillaTarea, name: templateName(one) })),
    ]);
    // Closing the sheet without a choice changes nothing. The entry 'sin-plantilla' matches no
    // template, so templateValues gets undefined and returns just an empty checklist and no
    // template id; title, dates and the rest stay as they are.
    if (chosen) change(templateValues(byId(chosen.id)));
  }
  return (
    <SelectForm
      id="templateTask"
      label={t('MSG_aplicar_plantilla__TAREAS')}
      selectedItemValue={applied && templateName(applied)}
      handleOpenSelect={choose}
    />
  );
}

/**
 * Each state opens its own choice, which comes with it from useTaskStates; the row keeps no value
 * of its own.
 */
export function StateRow({ task, operations }: OfTask) {
  const states = useTaskStates(task, operations);
  // The general state is shown even to those who cannot change it, as a disabled field. The other
  // kinds appear only where they can be changed.
  const shown = states.filter(({ kind, canChange }) => kind === 'generalState' || canChange);
  return (
    <SideBySide>
      {shown.map(({ kind, label, state, canChange, choose }) => (
        <SelectForm
          key={kind}
          id={kind}
          label={label}
          placeholder=""
          selectedItemValue={state.name}
          iconValue={{ ...state.icon, size: 24 }}
          disabled={!canChange}
          handleOpenSelect={choose}
        />
      ))}
    </SideBySide>
  );
}

/**
 * Shows the measured time of the task together with the control that starts or stops it.
 */
export function TimeRow({ task, operations }: OfTask) {
  // Here running says whether time is being measured at the moment, so true offers to stop and
  // false to start. The sheet with its single entry serves as a confirmation: dismissing it leaves
  // the measuring as it was.
  async function toggle(running: boolean) {
    const icon = { type: 'FontAwesome5Pro', name: 'stopwatch' } as const;
    const id = running ? 'measure-time-stop' : 'measure-time';
    if (await chooseOption([{ id, name: measuringText(running), icon }])) await operations.toggleMeasuring(task);
  }
  return (
    <ItemForm label={t('MSG_cronometro')}>
      <View style={styles.line}>
        <TaskTime task={task} showsList onToggle={toggle} />
      </View>
    </ItemForm>
  );
}

/**
 * The switch decides whether the checklist is copied into the new task; the button beside it only
 * previews the items and changes no value.
 */
export function CopyChecklistRow({ form: { values, change } }: { form: Form }) {
  // Used twice on purpose: as the visible heading and as the label of the switch, which has no
  // text of its own.
  const label = `${t('MSG_checklist__TAREAS')} (${t('MSG_copiar_el_checklist__TAREAS')})`;
  return (
    <ItemForm label={label}>
      <View style={styles.line}>
        <Switch
          label={label}
          value={values.copyChecklist}
          onValueChange={(copyChecklist) => change({ copyChecklist })}
        />
        <Button
          type="clear"
          color="#ff9a23"
          title={t('MSG_que_contiene_el_checklist_PREGUNTA')}
          onPress={() => previewChecklist(values.checklist)}
        />
      </View>
    </ItemForm>
  );
}

/**
 * The wrapper line pushes its two ends apart, which puts a button or switch opposite its
 * neighbour. In sideBySide, the flex of each cell makes the widths equal.
 */
const styles = StyleSheet.create({
  sideBySide: { flexDirection: 'row' },
  cell: { flex: 1 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'stretch',
    justifyContent: 'space-between',
    paddingVertical: 6,
  },
});
