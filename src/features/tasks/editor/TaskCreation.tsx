/*
 * Runs the screen for a new task, whether blank, a subtask or a copy. It first needs a net and a
 * group, from the route or from UbicationFormSelect, and then shows the form. Sending joins the
 * form's values, the place and the tags into one createTask call, after which offerToOpen decides
 * where to go.
 */
import { useState } from 'react';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { useAppSelector } from '@/core/store/hooks';
import { selectTags } from '@/features/tags/selectTags';
import { t } from '@/i18n';
import { createTask } from '../actions/createTask';
import { useTaskOperations } from '../components/useTaskOperations';
import type { TaskRecord, TaskTagRecord } from '../records';
import type { TaskPlace } from '../routes';
import { isValidNewTag } from '../TasksUtils';
import { newTaskFields, newValues, valuesOfTask } from './formValues';
import { TaskForm } from './TaskForm';
import { UbicationFormSelect } from './UbicationFormSelect';
import { useFormValues } from './useFormValues';

/**
 * Serves both the request and the comparison in the leave guard, where a missing list equals an
 * empty one.
 */
const tagList = (tags: readonly TaskTagRecord[] = []) => tags.map(({ tag }) => tag).join(',');

export function TaskCreation({ navigation, route: { params = {} } }: ScreenProps<'newTask'>) {
  const copied = params.duplicateTask?.task;
  // The copied task comes before the activity, and net and group from the route fill in only what
  // the chosen source lacks.
  const { red = params.net, grupo = params.group } = copied ?? params.activity ?? {};
  // Both are required: with just one of them place stays undefined, and the selector opens with
  // the net, if known.
  const [place, setPlace] = useState<TaskPlace | undefined>(red && grupo && { red, grupo });
  const [base] = useState(() => (copied ? valuesOfTask(copied) : newValues(params.defaultTitle, params.defaultText)));
  const form = useFormValues(base);
  const [tags, setTags] = useState<readonly TaskTagRecord[]>(copied?.tags ?? []);
  const suggestions = useAppSelector(({ tasks }) => tasks.tags);
  const { busy, operations } = useTaskOperations();
  const allowLeaving = useLeaveGuard(form.touched || tagList(tags) !== tagList(copied?.tags), mayDiscard);
  useHeader({ title: t('MSG_nueva_tarea__TAREAS') });

  async function offerToOpen(task: TaskRecord | undefined) {
    // Has to come first: the form still counts as touched, and the guard would otherwise ask
    // before either way out.
    allowLeaving();
    const title = t('MSG_tarea_creada_correctamente__TAREAS');
    const buttons = [{ text: t('MSG_ver_tarea') }, { text: t('MSG_volver') }];
    // Without a task in the answer there is nothing to open, so a toast takes the place of the
    // question.
    if (!task) showToast(title);
    else if ((await showAlert(title, '', buttons, { cancelable: false })) === 0) {
      // Button 0 is the one for viewing the task. Replacing the screen means that going back does
      // not return to the finished form.
      return navigation.replace('taskInfo', { task });
    }
    navigation.goBack();
  }

  // Must stay below the hooks, which have to run in the same order on every render.
  if (!place) return <UbicationFormSelect net={red} onChosen={setPlace} />;

  const send = () => {
    const fields = {
      ...newTaskFields(form.values),
      idRed: place.red.idRed,
      idGrupo: place.grupo.idGrupo,
      idEntornoRed: place.red.entorno?.idEntorno,
      tags: tagList(tags) || undefined,
    };
    void operations.submit(createTask(params, fields), offerToOpen);
  };
  return (
    <>
      <TaskForm
        mode={copied ? 'duplicate' : 'new'}
        task={copied}
        place={place}
        form={form}
        operations={operations}
        heading={params.createSubtask && t('MSG_nueva_subtarea__TAREAS')}
        editTags={async () => setTags(await selectTags({ tags, suggestions, isValidNewTag }))}
        onSubmit={send}
      />
      {busy && <BusyCover />}
    </>
  );
}
