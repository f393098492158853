/*
 * Lists chronometers by day, either the person's own or those of the task, activity or comment in
 * the route. usePages fetches them into the store, which keeps ids per view and the records apart;
 * the screen joins both, and timeSections turns the result into entries for headings and rows.
 * `keyView` decides the rest: without it the screen has a sidebar with the action that stops the
 * active chronometers, and with it just a title.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirm } from '@/components/ui/overlays/confirm';
import { PagedList } from '@/components/ui/screen/PagedList';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { usePages } from '@/components/ui/screen/usePages';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { canMeasureTime } from '@/core/utils/UserUtils';
import { getUsersByIds } from '@/features/people/actions/users';
import { t } from '@/i18n';
import { getTimesByView, stopTimesActives } from '../actions';
import { TimeRow, type TimeRowProps } from '../components/TimeRow';
import type { ChronometerRecord, TimesView } from '../records';
import { viewKey } from '../TimesUtils';
import { type TimeEntry, timeSections } from '../timeSections';
import { dayText } from '../timeTexts';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    times: TimesView | undefined;
  }
}

/**
 * Goes from the general to the particular: no activity means a task, then a comment wins over its
 * activity. Without a comment, noComentario tells the activity alone from its whole thread.
 */
function titleOf({ idActividad, idComentario, noComentario }: TimesView) {
  if (!idActividad) return t('MVL_cronometros_en_tarea');
  if (idComentario) return t('MVL_cronometros_en_comentario');
  return noComentario ? t('MVL_cronometros_en_actividad') : t('MVL_cronometros_en_hilo');
}

/**
 * The list is flat, so the prefix of an entry decides what it draws: 'time:12' becomes the row of
 * chronometer 12, and anything else a heading.
 */
const Entry = ({ id, ...row }: TimeRowProps & { id: TimeEntry }) =>
  id.startsWith('time:') ? <TimeRow id={id.slice('time:'.length)} {...row} /> : <Heading id={id} />;

function Heading({ id }: { id: TimeEntry }) {
  const today = useToday();
  // For 'running' this gives NaN, which does no harm because the title checks for 'running' first.
  const day = Number(id.slice('day:'.length));
  const title = id === 'running' ? t('MSG_activos') : day === today ? t('MSG_hoy') : dayText(day);
  return (
    <Text role="heading" style={[styles.heading, id === 'running' && styles.running]}>
      {title}
    </Text>
  );
}

/** In a list of several persons' chronometers, those persons. */
function useOwners(times: ChronometerRecord[] | undefined) {
  const me = useMe();
  // Each person once, leaving out chronometers without idPersona. Joined into a text, the same
  // persons in the same order give an equal value, however often the list is rebuilt.
  const idsPersonas = [...new Set(times?.flatMap(({ idPersona }) => idPersona ?? []))].join(',');
  // With no ids there is no action to load, so nothing is asked for.
  const { data } = useLoad(idsPersonas ? getUsersByIds : undefined, { idsPersonas });
  const wanted = !!times;
  // The signed-in person goes first and is there even before the others load. Undefined, rather
  // than an empty list, tells the rows that owners do not matter in this view.
  return useMemo(() => (wanted ? [...(me ? [me] : []), ...(data ?? [])] : undefined), [wanted, me, data]);
}

export function Times({ route }: ScreenProps<'times'>) {
  const view = route.params ?? {};
  const keyView = viewKey(view);
  const pages = usePages(getTimesByView, view);
  // Rereads on coming back, since the chronometers may have changed on another screen.
  useOnReturn(pages.refresh);
  const ids = useAppSelector(({ times }) => (keyView ? times.timesByView[keyView] : times.times));
  const timesObj = useAppSelector(({ times }) => times.timesObj);
  const mayCreate = useAppSelector(({ user }) => canMeasureTime(user.user));
  // An id whose record is not in the store is dropped here, so the sections only get real records.
  const times = useMemo(() => ids?.flatMap((id) => timesObj[id] ?? []) ?? [], [ids, timesObj]);
  const today = useToday();
  const entries = useMemo(() => timeSections(times, today), [times, today]);
  const owners = useOwners(view.allUsers ? times : undefined);
  const [sidebarOpen, setSidebarOpen] = useState(false);
  const { busy, submit } = useSubmit();

  // A view of something else is named in the header, while the person's own list gets the button
  // that opens and closes the sidebar.
  useHeader(keyView ? { title: titleOf(view) } : { toggleSidebar: () => setSidebarOpen((open) => !open) });

  async function stopAll() {
    setSidebarOpen(false);
    // With nothing running among the listed chronometers there is nothing to confirm, so tapping
    // the action just closes the sidebar.
    if (!times.some((time) => time.activo)) return;
    const buttons = { acceptText: t('MSG_detenerlos__cronometros'), cancelable: false };
    if (await confirm(t('MSG_atencion'), t('MVL_desea_detener_los_cronometros_activos_PREGUNTA'), buttons))
      await submit(stopTimesActives());
  }

  // Built once for both layouts. A new chronometer hands `pages.reload` to its form, because the
  // creation's answer does not bring the record to show.
  const list = (
    <>
      <PagedList<TimeEntry, TimeRowProps>
        pages={pages}
        ids={entries}
        Row={Entry}
        rowProps={{ keyView, owners }}
        icon="stopwatch"
        empty={t('MVL_no_hay_cronometros')}
        contentContainerStyle={styles.roomForButton}
      />
      {mayCreate && <FloatingActionButton onPress={() => push('newTime', { onCreated: pages.reload })} />}
      {busy && <BusyCover />}
    </>
  );
  // The sidebar belongs to the person's own list, so the other views end here. The hooks have all
  // run by this point.
  if (keyView) return list;

  const sidebar = (
    <>
      <SidebarItemHeader text={t('MSG_categorias')} />
      <SidebarItem
        id="stop-times"
        name={t('MSG_detener_los_cronometros_activos')}
        icon={{ name: 'stop', solid: true, color: AppColors.secondary }}
        hasCheck={false}
        action={stopAll}
      />
    </>
  );
  return (
    <SidebarWrapper open={sidebarOpen} closeDrawer={() => setSidebarOpen(false)} sidebarContent={sidebar}>
      {list}
    </SidebarWrapper>
  );
}

/**
 * The two digits added to the colours are their opacity in hex: 1A is 26 of 255, about 10%, and 26
 * is 38 of 255, about 15%. This only works while those AppColors are six-digit hex values.
 */
const styles = StyleSheet.create({
  heading: {
    paddingHorizontal: 14,
    paddingVertical: 7,
    fontSize: 15,
    color: AppColors.primary,
    backgroundColor: `${AppColors.primary}1A`,
  },
  running: { fontWeight: 'bold', color: AppColors.timesColor, backgroundColor: `${AppColors.success}26` },
  roomForButton: { paddingBottom: 100 },
});
