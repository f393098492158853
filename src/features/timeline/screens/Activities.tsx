/*
 * Shows one activity or the activities tied to one person, as a list of cards. The route's
 * parameters and the chosen category become a query, which `useActivityList` pages into the store,
 * while `useActivitiesTools` gives the header and the list their shared scrolling. Only the plain
 * list of what a person wrote gets a sidebar, where unread and history are two versions of the
 * same query.
 */
import { useEffect, useState } from 'react';
import { useHeader } from '@/components/ui/headers/useHeader';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import type { RouteParams, ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import {
  getActividadesBloqueadasPorPersona,
  getActividadesConPersonaMencionada,
  getActividadesEscritasPorPersona,
  getActividadesPorIds,
} from '@/features/activities/actions/reads';
import { resetNewContent } from '@/features/notifications/actions';
import { t } from '@/i18n';
import { ActivitiesList } from '../list/ActivitiesList';
import { useActivitiesTools } from '../list/useActivitiesTools';
import { useActivityList } from '../list/useActivityList';
import { HISTORY, UNREAD } from '../sidebar/categories';

/**
 * `idActivity` wins over `idPerson`, and with neither the query asks for an empty list of ids.
 * `soloNuevas` reaches only the last query, so the category has no effect on mentions or duty.
 */
function queryOf({ idActivity, idPerson, filterType }: RouteParams['activities'], soloNuevas: boolean) {
  const cerradas = 1;
  if (idActivity || !idPerson)
    return getActividadesPorIds({ idsActividades: idActivity ? [idActivity] : [], idActivity, cerradas });
  if (filterType === 'mentions') return getActividadesConPersonaMencionada({ idPersonaMencionada: idPerson, cerradas });
  if (filterType === 'duty') return getActividadesBloqueadasPorPersona({ idPersonaBloquea: idPerson, cerradas });
  return getActividadesEscritasPorPersona({ idPersonaEscribe: idPerson, soloNuevas, cerradas });
}

/** One activity that something points to, or the activities of one person. */
export function Activities({ route: { params } }: ScreenProps<'activities'>) {
  const { idActivity, idPerson, filterType } = params;
  const dispatch = useAppDispatch();
  const unread = useAppSelector(
    ({ notifications }) => notifications.notifications?.numNotificacionesPorPersona?.[idPerson ?? ''] ?? 0,
  );
  // The count matters only on the first render: 3 unread open the unread category, 0 opens the
  // history. If the count drops to 0 later, the list doesn't switch by itself.
  const [category, setCategory] = useState(unread ? UNREAD : HISTORY);
  const [open, setOpen] = useState(false);
  const shared = useActivitiesTools();
  // The category isn't part of the view's identity but does change the query, so choosing another
  // one gives the same view a new owner.
  const list = useActivityList({ idActivity, idPerson }, queryOf(params, category === UNREAD));
  // Matches the last case of `queryOf`, the one where the category makes a difference.
  const hasCategories = !idActivity && !!idPerson && !filterType;

  useHeader({
    title: t(idActivity ? 'MSG_actividad' : 'MSG_actividades'),
    goToTop: shared.goToTop,
    toggleSidebar: hasCategories ? () => setOpen(!open) : undefined,
  });
  useEffect(() => void dispatch(resetNewContent()), [dispatch]);

  const cards = (
    <ActivitiesList
      {...list}
      shared={shared}
      empty={t(idActivity ? 'MVL_la_actividad_no_esta_disponible' : 'MVL_no_hay_actividades')}
    />
  );
  // Stands after all the hooks, so they run in the same order with or without the sidebar.
  if (!hasCategories) return cards;

  function select(chosen: string) {
    // Choosing the current category again leaves the drawer as it is.
    if (chosen === category) return;
    setCategory(chosen);
    setOpen(false);
  }
  const sidebar = (
    <>
      <SidebarItemHeader text={t('MSG_categorias')} />
      <SidebarItem
        id={UNREAD}
        name={t('MSG_sin_leer')}
        notifications={unread}
        selected={category === UNREAD}
        action={select}
      />
      <SidebarItem id={HISTORY} name={t('MSG_historial')} selected={category === HISTORY} action={select} />
    </>
  );
  return (
    <SidebarWrapper open={open} closeDrawer={() => setOpen(false)} sidebarContent={sidebar}>
      {cards}
    </SidebarWrapper>
  );
}
