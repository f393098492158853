/*
 * Shows one ticket in tabs for its details, task, comments and files. The ticket comes from the
 * store, with the route's record as a stand-by, and is read on arrival unless the route brought a
 * current one. Arriving also schedules the visit and may offer to take the ticket and create its
 * task. Tabs that need the full record show the state of the loading until it is there.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { BusyCover } from '@/components/ui/BusyCover';
import { confirm } from '@/components/ui/overlays/confirm';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import type { ScreenProps } from '@/core/navigation/params';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { TasksView } from '@/features/tasks/components/TasksView';
import { type TextKey, t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { accessIncidence, assignWithTask, getIncidenceById, NO_ACCESS, rereadIncidence } from '../actions/tickets';
import { IncidenceComments } from '../components/ticket/IncidenceComments';
import { IncidenceDetails } from '../components/ticket/IncidenceDetails';
import { IncidenceFiles } from '../components/ticket/IncidenceFiles';
import { canSupervise } from '../IncidencesUtils';

const VISIT_AFTER_MS = 2000;

export function Incidence({ route: { params } }: ScreenProps<'incidence'>) {
  const dispatch = useAppDispatch();
  const { idTicket } = params.ticket;
  // The store's copy wins, so votes, news and new readings show at once; the route's record serves
  // only while the store has none.
  const ticket = useAppSelector(({ incidences }) => incidences.incidences[idTicket]) ?? params.ticket;
  // Both conditions count: a full record from a list may be old, and one without `_completo` lacks
  // parts. In either case the ticket is read again.
  const isCurrent = !params.fromList && !!params.ticket._completo;
  const load = useLoad(isCurrent ? undefined : getIncidenceById, { idTicket });
  const [activeView, setActiveView] = useState('details');
  const { busy, submit } = useSubmit();
  // A current ticket gives useLoad nothing to read, so its new reading after a lost connection is
  // asked for here.
  useOnReconnect(() => isCurrent && dispatch(rereadIncidence(idTicket)));

  // As an effect event it sees the latest values without being a dependency, so the effect below
  // can run on arrival alone. The visit is scheduled before the question, so it doesn't wait for
  // the answer.
  const arrive = useEffectEvent(async () => {
    // A glance counts as a visit too, so leaving doesn't stop this.
    sessionTimeout(() => dispatch(accessIncidence({ idTicket })), VISIT_AFTER_MS);
    if (!params.canAutoAssignIncidence) return;
    const question = t('MVL_desea_asignarse_el_ticket_y_crear_PREGUNTA');
    const buttons = { acceptText: t('MSG_si'), cancelText: t('MSG_no'), cancelable: false };
    if (await confirm(t('MSG_atencion'), question, buttons)) await submit(assignWithTask({ idTicket }));
  });
  // `void` drops the promise, because React expects an effect to return nothing or a cleanup
  // function.
  useEffect(() => void arrive(), []);

  const failureText = load.failure?.text === NO_ACCESS ? NO_ACCESS : t('MSG_se_ha_producido_un_error');
  // A full ticket stays visible while it is read again, even if that fails. Otherwise the content
  // waits for a reading that ended without failure.
  const whenFull = (content: ReactNode) =>
    ticket._completo || (!load.loading && !load.failure) ? (
      content
    ) : (
      <NotLoaded load={load} icon="bug" failureText={failureText} />
    );
  const page = (id: string, text: TextKey, content: ReactNode) => ({ id, text: t(text), content });

  // The task tab exists only for those who can supervise. Files already held are shown at once,
  // but an empty list waits for whenFull, so that a ticket isn't shown without files before that
  // is known.
  return (
    <>
      <TabbedPages
        activeView={activeView}
        onChangeView={setActiveView}
        pages={[
          page(
            'details',
            'MSG_tab_detalles_tarea__TAREAS',
            <IncidenceDetails ticket={ticket} goToTask={() => setActiveView('tasks')} />,
          ),
          ...(canSupervise(ticket) ? [page('tasks', 'MSG_tarea', whenFull(<TasksView tasks={ticket.tareas} />))] : []),
          page('comments', 'MSG_comentarios', whenFull(<IncidenceComments ticket={ticket} />)),
          page(
            'files',
            'MSG_archivos',
            ticket.ficheros ? <IncidenceFiles files={ticket.ficheros} /> : whenFull(<IncidenceFiles files={[]} />),
          ),
        ]}
      />
      {busy && <BusyCover />}
    </>
  );
}
