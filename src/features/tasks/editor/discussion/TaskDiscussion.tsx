/*
 * Shows the follow-ups of a task under the form that writes them, and decides what that form is
 * aimed at. Choosing an option on an item stores it, with its number, as the answered or the
 * edited target; the form gives the target back through release when it is sent or cancelled. An
 * edit gets a second form while the first is only hidden, so a half-written message survives it.
 * Both forms report unsent content, and the two reports are joined into one for the parent.
 */
import { useCallback, useEffect, useMemo, useState } from 'react';
import { View } from 'react-native';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppStyles, pageColumn } from '@/components/ui/theme';
import { t } from '@/i18n';
import { deleteCommentTask } from '../../actions/followUps';
import type { TaskOperations } from '../../components/useTaskOperations';
import type { TaskFollowUpRecord, TaskRecord } from '../../records';
import { canCreateComments } from '../../TasksUtils';
import { FollowUpForm, type Target } from './FollowUpForm';
import { TaskDiscussionItem } from './TaskDiscussionItem';

type Props = { task: TaskRecord; operations: TaskOperations; onUnsent: (has: boolean) => void };

/**
 * One shared array, because a default written inline would be a new array on each render and would
 * make the memo of numbers run again.
 */
const NONE: TaskFollowUpRecord[] = [];
const Separator = () => <SeparatorItem />;

export function TaskDiscussion({ task, operations, onUnsent }: Props) {
  const { idTarea, seguimientos = NONE, ficherosEliminados } = task;
  // Both targets are compared by identity when they are released. If another one was chosen while
  // a message was being sent, the functional update finds a different object and leaves the newer
  // choice in place.
  const [answered, answer] = useState<Target>();
  const [edited, edit] = useState<Target>();
  // Each form has its own flag, as both can hold unsent content at once: the hidden message and
  // the open edit.
  const [unsentText, setUnsentText] = useState(false);
  const [unsentEdit, setUnsentEdit] = useState(false);
  useEffect(() => onUnsent(unsentText || unsentEdit), [onUnsent, unsentText, unsentEdit]);
  const mayAnswer = canCreateComments(task);
  // Numbers count down along the list: of three follow-ups the first is #3 and the last #1. One
  // added at the front leaves the other numbers as they were, while a deletion lowers those before
  // it. The keys are strings so that an id matches whether it comes as a number or as text. An
  // answer to something outside the list finds no number.
  const numbers = useMemo(
    () => new Map(seguimientos.map(({ idSeguimiento }, index) => [String(idSeguimiento), seguimientos.length - index])),
    [seguimientos],
  );

  // Kept between renders because the memoised items receive it; they render again when one of the
  // dependencies changes. unsentEdit has to be among these, or aim would judge by an old flag.
  const openOptions = useCallback(
    async (item: TaskFollowUpRecord, position: number) => {
      const question = t('MSG_eliminar_seguimiento__TAREAS');
      const solid = { solid: true };
      // Only an unsent edit needs the question, since the text of the other form is kept. The open
      // edit is closed first so that the answering form shows again; when the new target is itself
      // an edit, the later set wins.
      async function aim(set: typeof answer) {
        if (unsentEdit && !(await mayDiscard())) return;
        edit(undefined);
        set({ item, position });
      }
      // Nothing is sent unless the deletion is confirmed.
      async function remove() {
        if (await confirmDeletion(t('MSG_atencion'), question))
          await operations.submit(deleteCommentTask({ idTarea, idSeguimiento: item.idSeguimiento }));
      }
      // An entry without permission is passed as a falsy value in its place. Answering depends on
      // the task, editing and deleting on the permissions of the follow-up itself.
      await offer([
        mayAnswer && option('response', t('MSG_responder__TAREAS'), 'reply', () => aim(answer), solid),
        item.permisos?.puedeEditar && option('edit', t('MSG_editar'), 'pencil', () => aim(edit), solid),
        item.permisos?.puedeEliminar && option('delete', question, 'trash-alt', remove, solid),
      ]);
    },
    [idTarea, operations, mayAnswer, unsentEdit],
  );

  return (
    <View style={AppStyles.container}>
      <FollowUpForm
        task={task}
        answered={answered}
        release={(sent) => answer((now) => (now === sent ? undefined : now))}
        hidden={!!edited}
        onUnsent={setUnsentText}
      />
      {edited && (
        <FollowUpForm
          key={edited.item.idSeguimiento}
          task={task}
          edited={edited}
          release={(sent) => edit((now) => (now === sent ? undefined : now))}
          onUnsent={setUnsentEdit}
        />
      )}
      {seguimientos.length === 0 ? (
        <EmptyState icon="comments" title={t('MSG_no_hay_elementos')} />
      ) : (
        <List
          data={seguimientos}
          keyExtractor={({ idSeguimiento }) => String(idSeguimiento)}
          renderItem={({ item, index }) => (
            <TaskDiscussionItem
              item={item}
              position={seguimientos.length - index}
              responseTo={numbers.get(String(item.idSeguimientoResponde))}
              deletedFiles={ficherosEliminados}
              openSelector={
                mayAnswer || item.permisos?.puedeEditar || item.permisos?.puedeEliminar ? openOptions : undefined
              }
            />
          )}
          initialNumToRender={5}
          windowSize={5}
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
          contentContainerStyle={pageColumn}
          ItemSeparatorComponent={Separator}
          ListFooterComponent={ListFinalMark}
        />
      )}
    </View>
  );
}
