/*
 * Prepares the state selectors of a task: what each one shows, whether it can be changed and what
 * choosing does. The options come from the rules, the change goes through operations.changeState,
 * and a local note of the chosen option covers the time until that ends.
 */
import { useState } from 'react';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { useMe } from '@/core/store/hooks';
import { t } from '@/i18n';
import type { TaskRecord } from '../records';
import * as rules from '../TasksUtils';
import type { TaskOperations } from './useTaskOperations';

type Kind = 'generalState' | 'personalState';

/** The general state and, for an assigned person, their own. A chosen one shows only while its change is under way. */
export function useTaskStates(task: TaskRecord, operations: TaskOperations) {
  const states = rules.getTaskStates(task, useMe());
  const [asked, setAsked] = useState<Partial<Record<Kind, rules.TaskStateOption>>>({});

  async function choose(kind: Kind) {
    const chosen = await chooseOption(states[`${kind}Options`]);
    if (!chosen) return;
    // The automatic option is sent as pendiente and is not shown as asked, since it is no state in
    // itself.
    const isAutomatic = chosen.id === rules.AUTOMATIC_STATE;
    const id = isAutomatic ? rules.tasksState.pendiente : chosen.id;
    if (!isAutomatic) setAsked({ [kind]: chosen });
    // A general change to pendiente also carries volverAPendiente, whether it was picked directly
    // or through the automatic option.
    await operations.changeState(
      task,
      kind === 'personalState'
        ? { idNuevoEstadoPersona: id }
        : { idNuevoEstado: id, ...(id === rules.tasksState.pendiente && { volverAPendiente: true }) },
    );
    // From here the task's own record decides again, so a change that did not go through shows the
    // former state.
    setAsked({});
  }

  // Returns a list of one or none, so that spreading it leaves out a state the task does not have
  // for this person.
  const entry = (kind: Kind, label: string, canChange: boolean) => {
    const state = asked[kind] ?? states[kind];
    return state ? [{ kind, label, state, canChange, choose: () => choose(kind) }] : [];
  };
  return [
    ...entry('generalState', t('MSG_estado_general__TAREAS'), rules.canChooseGeneralState(task)),
    ...entry('personalState', t('MSG_estado_personal__TAREAS'), states.personalStateOptions.length > 0),
  ];
}
