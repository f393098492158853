/*
 * Shows an existing task as four tabbed pages (details, checklist, discussion and files) with a
 * sidebar of actions. The record from useTask and one set of operations are handed to all of them,
 * and the pages with text fields report unsent text back up, where a single guard decides whether
 * leaving has to ask. Sorting and the active tab also live here because they affect the pager and
 * not just one page. When the screen goes away after unread follow-ups were seen, the task is
 * requested once more.
 */
import { useEffect, useMemo, useRef, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { showToast } from '@/components/ui/overlays/showToast';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppColors } from '@/components/ui/theme';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { watchSession } from '@/core/sessionScope';
import { useAppDispatch, useMe } from '@/core/store/hooks';
import { t } from '@/i18n';
import { editTask, getTaskById } from '../actions/tasks';
import { ParentRow } from '../components/detail/InfoRow';
import { TaskNotLoaded } from '../components/TaskNotLoaded';
import { taskOptions } from '../components/taskOptions';
import { type TaskOperations, useTaskOperations } from '../components/useTaskOperations';
import { useChecklist, useTask } from '../hooks';
import type { TaskRecord } from '../records';
import type { TaskPlace } from '../routes';
import { canCreateChecklist } from '../TasksUtils';
import { TaskChecklistEditor } from './checklist/TaskChecklistEditor';
import { TaskDiscussion } from './discussion/TaskDiscussion';
import { taskChanges, valuesOfTask } from './formValues';
import { TaskFiles } from './TaskFiles';
import { TaskForm } from './TaskForm';
import { useFormValues } from './useFormValues';

/** The pages on which an existing task is worked. */
export function TaskPages({ given, close }: { given: TaskRecord; close: () => void }) {
  // From here on the pages work with task, the record the hook returns, and not with given, which
  // is only what the screen was opened with.
  const { task, load } = useTask(given, { readsAlways: true });
  // A record without red or grupo is too bare to work on: the sidebar toggle is then withheld and
  // each page shows TaskNotLoaded in place of its content.
  const { red, grupo, padre } = task;
  const [activeView, setActiveView] = useState('details');
  // Held above the checklist page because it also locks the pager, and because changing the page
  // has to end it.
  const [sorting, setSorting] = useState(false);
  const [sidebarOpen, setSidebarOpen] = useState(false);
  // One guard for all pages, so that leaving asks once.
  const [unsentFields, setUnsentFields] = useState(false);
  const [unsentItem, setUnsentItem] = useState(false);
  const [unsentFollowUp, setUnsentFollowUp] = useState(false);
  // Any one of the three flags is enough to make leaving ask. The returned function lifts the
  // guard for a departure that is intended.
  const allowLeaving = useLeaveGuard(unsentFields || unsentItem || unsentFollowUp, mayDiscard);
  // The guard is lifted before closing; in the other order, close would meet the question about
  // discarding.
  const { busy, operations } = useTaskOperations(() => {
    allowLeaving();
    close();
  });
  // False for an empty checklist, so the badge needs at least one unticked item, and also the
  // right to create items.
  const hasOpenItems = useChecklist(task).some(({ checked }) => !checked);
  const hasNews = !!task.seguimientos?.some(({ nuevo }) => nuevo);
  useReadOnLeaving(given.idTarea, hasNews);
  useHeader({ toggleSidebar: red && grupo ? () => setSidebarOpen((open) => !open) : undefined });

  const shared = { task, operations };
  // The ids here are the values of activeView. The files page is told whether it is in view, since
  // it is part of the list even while another tab is shown.
  const pages = [
    {
      id: 'details',
      text: t('MSG_tab_detalles_tarea__TAREAS'),
      content: red && grupo && <Details {...shared} place={{ red, grupo }} onUnsent={setUnsentFields} />,
    },
    {
      id: 'checklist',
      text: t('MSG_checklist__TAREAS'),
      hasNotification: canCreateChecklist(task) && hasOpenItems,
      content: <TaskChecklistEditor {...shared} sorting={sorting} setSorting={setSorting} onUnsent={setUnsentItem} />,
    },
    {
      id: 'discussion',
      text: t('MSG_discusion__TAREAS'),
      hasNotification: hasNews,
      content: <TaskDiscussion {...shared} onUnsent={setUnsentFollowUp} />,
    },
    { id: 'files', text: t('MSG_archivos'), content: <TaskFiles {...shared} inView={activeView === 'files'} /> },
  ];

  return (
    <>
      <SidebarWrapper
        open={sidebarOpen}
        closeDrawer={() => setSidebarOpen(false)}
        sidebarContent={<Actions {...shared} onChosen={() => setSidebarOpen(false)} />}
      >
        {padre && (
          <View style={{ backgroundColor: AppColors.taskSubtaskInfoBg }}>
            <ParentRow onPress={() => operations.openTask(padre.idTarea)} />
          </View>
        )}
        <TabbedPages
          // Of a task that only its id tells, no list is empty.
          pages={red && grupo ? pages : pages.map((page) => ({ ...page, content: <TaskNotLoaded load={load} /> }))}
          activeView={activeView}
          locked={sorting}
          onChangeView={(id) => {
            // Compared with the current tab first, so that a repeated report of the same page does
            // not switch sorting off.
            if (id !== activeView) setSorting(false);
            setActiveView(id);
          }}
        />
      </SidebarWrapper>
      {busy && <BusyCover />}
    </>
  );
}

/**
 * Asks for the task again on unmount, or when the id changes, if it had unread follow-ups at any
 * time while shown.
 */
function useReadOnLeaving(idTarea: string, hasNews: boolean) {
  const dispatch = useAppDispatch();
  const hadNews = useRef(false);
  // Latches on: if the first render has news and a later one has none, the value stays true, so
  // the request on leaving is still made. A ref also lets the cleanup read the latest value
  // without running the effect again.
  hadNews.current ||= hasNews;
  useEffect(() => {
    // Taken when the effect starts and asked in the cleanup, so that a screen torn down by the end
    // of the session sends no request in another one.
    const sameSession = watchSession();
    return () => {
      if (hadNews.current && sameSession()) void dispatch(getTaskById({ idTarea, paraVer: 1 }));
    };
  }, [dispatch, idTarea]);
}

type OfTask = { task: TaskRecord; operations: TaskOperations };

/**
 * Joins the form state to the saved task. It is mounted only when both red and grupo are known,
 * which is why place can be required.
 */
function Details({
  task,
  operations,
  place,
  onUnsent,
}: OfTask & { place: TaskPlace; onUnsent: (has: boolean) => void }) {
  // Derived again only when the record changes, so the renders caused by typing pass the same base
  // object to the hook.
  const form = useFormValues(useMemo(() => valuesOfTask(task), [task]));
  useEffect(() => onUnsent(form.touched), [onUnsent, form.touched]);

  // Sends the difference between the task and the edits. After a failure it stops before settling,
  // so the edits remain in the form.
  async function save() {
    const outcome = await operations.submit(editTask(taskChanges(task, form.edits, form.base)));
    if (!outcome?.ok) return;
    showToast(t('MSG_tarea_actualizada_correctamente'), 3000);
    // These are the edits of the render in which saving began, so text typed while the request was
    // under way is not reported as saved.
    form.settle(form.edits, { isRead: !!outcome.data });
  }
  const editTags = () => operations.editTags(task);
  return (
    <TaskForm
      mode="edit"
      task={task}
      place={place}
      form={form}
      operations={operations}
      editTags={editTags}
      onSubmit={save}
    />
  );
}

function Actions({ task, operations, onChosen }: OfTask & { onChosen: () => void }) {
  const options = taskOptions(task, { user: useMe(), place: 'drawer', operations });
  return (
    <ScrollView>
      <SidebarItemHeader text={t('MSG_acciones')} />
      {options.map(({ id, name, icon, run }) => (
        <SidebarItem
          key={id}
          id={id}
          name={name}
          icon={icon}
          hasCheck={false}
          action={() => {
            // Closes the drawer before the action runs, so that what the action opens does not
            // appear behind it.
            onChosen();
            run();
          }}
        />
      ))}
    </ScrollView>
  );
}
