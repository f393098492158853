/*
 * Lists the open sessions and closes one or several after a password confirmation. The rows come
 * from the store, while the ticks live here under each session's key. A row's own button and the
 * sidebar action both end in `close`, which asks, sends one request per session, clears the ticks
 * and loads again if one failed. The header reaches the list and the sidebar through the handlers
 * given to `useHeader`.
 */
import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { useHeader } from '@/components/ui/headers/useHeader';
import { List, type ListHandle } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { pageColumn } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { closeSession, getSessions } from '../actions/sessions';
import { ClosingQuestion } from '../components/sessions/ClosingQuestion';
import { SessionRow } from '../components/sessions/SessionRow';
import { SessionsSummary } from '../components/sessions/SessionsSummary';
import { confirmWithPassword } from '../password/PasswordConfirmationModal';
import type { SessionRecord } from '../sessionsSlice';

export function Sessions() {
  const dispatch = useAppDispatch();
  // Without a value `NotLoaded` stands in for the list; an empty array already counts as loaded.
  const sessions = useAppSelector((state) => state.sessions.sessions);
  const list = useRef<ListHandle<SessionRecord>>(null);
  const load = useLoad(getSessions);
  const { busy, whileBusy } = useSubmit();
  const [sidebarOpen, setSidebarOpen] = useState(false);
  // Unticking stores false and leaves the key in place, so test the value and not the presence of
  // a key.
  const [checked, setChecked] = useState<Record<string, boolean>>({});

  useHeader({
    goToTop: () => list.current?.scrollToOffset({ offset: 0, animated: false }),
    toggleSidebar: () => setSidebarOpen((open) => !open),
  });

  function askForOne(session: SessionRecord) {
    // The ticks on other rows go at once, even if the question is then cancelled.
    setChecked({});
    void close([session], true);
  }

  function askForChecked() {
    setSidebarOpen(false);
    // Going through the current list leaves out ticks whose session is no longer in it. With
    // nothing ticked, only the sidebar closes.
    const chosen = sessions?.filter(({ key }) => checked[key]);
    if (chosen?.length) void close(chosen);
  }

  async function close(chosen: SessionRecord[], single?: boolean) {
    // Cancelling ends here, before the ticks are cleared, so a selection made for the sidebar
    // action is still there for another try.
    if (!(await confirmWithPassword({ infoComponent: <ClosingQuestion sessions={chosen} single={single} /> }))) return;
    // The requests run side by side and `Promise.all` waits for them together. Each outcome has
    // its own `ok`, so a refused session does not hide the ones that were closed.
    const outcomes = await whileBusy(() => Promise.all(chosen.map((session) => dispatch(closeSession(session)))));
    // Cleared whatever the outcome: a session that stayed open has to be ticked again.
    setChecked({});
    // Without an answer a session may have been closed all the same, and a refused one may have ended by itself.
    if (outcomes?.some(({ ok }) => !ok)) load.retry();
  }

  const sidebar = (
    <>
      <SidebarItemHeader text={t('MSG_acciones')} />
      <SidebarItem
        id="disconnect"
        name={t('MSG_desconectar_sesiones_seleccionadas')}
        iconName="phone-laptop"
        hasCheck={false}
        action={askForChecked}
      />
    </>
  );

  // The list and `NotLoaded` exclude each other, while the busy cover can join either. The summary
  // needs at least two sessions; with one, the list starts at its row.
  return (
    <SidebarWrapper open={sidebarOpen} closeDrawer={() => setSidebarOpen(false)} sidebarContent={sidebar}>
      {sessions && (
        <List
          ref={list}
          data={sessions}
          renderItem={({ item }) => (
            <SessionRow
              session={item}
              checked={!!checked[item.key]}
              onCheck={(on) => setChecked((before) => ({ ...before, [item.key]: on }))}
              onClose={() => askForOne(item)}
            />
          )}
          ListHeaderComponent={sessions.length > 1 ? <SessionsSummary sessions={sessions} /> : null}
          ListFooterComponent={ListFinalMark}
          contentContainerStyle={styles.column}
        />
      )}
      {!sessions && (
        <NotLoaded load={load} icon="phone-laptop" failureText={t('MVL_no_se_han_podido_cargar_las_sesiones')} />
      )}
      {busy && <BusyCover />}
    </SidebarWrapper>
  );
}

const styles = StyleSheet.create({ column: pageColumn });
