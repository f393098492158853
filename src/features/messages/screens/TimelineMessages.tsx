/*
 * Shows the person's mailboxes, with a sidebar to move between the fixed ones and those made from
 * tags. The chosen entry supplies the arguments of `usePages`, whose pages go to `MessageList`.
 * The count of unread messages decides where the screen starts, and a new thread sent from the app
 * makes the mailbox on show read itself again.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView } from 'react-native';
import { useHeader } from '@/components/ui/headers/useHeader';
import type { ListHandle } from '@/components/ui/screen/List';
import { usePages } from '@/components/ui/screen/usePages';
import { SidebarItem } from '@/components/ui/sidebar/SidebarItem';
import { SidebarItemHeader } from '@/components/ui/sidebar/SidebarItemHeader';
import { SidebarWrapper } from '@/components/ui/sidebar/SidebarWrapper';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { tagType } from '@/features/tags/TagsUtils';
import { useTags } from '@/features/tags/useTags';
import { t } from '@/i18n';
import { getMailbox, type Mailbox } from '../actions';
import { MessageList } from '../components/MessageList';

/**
 * The order matters: the starting mailbox is picked by index, 0 for the unread and 1 for all.
 */
const MAILBOXES = [
  { id: 'sin-leer', text: 'MSG_sin_leer', filtroTipo: 'nuevos' },
  { id: 'all', text: 'MSG_todos', filtroTipo: undefined },
  { id: 'received', text: 'MSG_recibidos', filtroTipo: 'recibidos' },
  { id: 'sent', text: 'MSG_enviados', filtroTipo: 'enviados' },
] as const;

export function TimelineMessages() {
  const unread = useAppSelector(({ notifications }) => notifications.numNotificationsByNotifications?.messages ?? 0);
  const lastSent = useAppSelector((state) => state.messages.lastSent);
  // A tag without a count is taken as 0 and left out, since its mailbox would be empty.
  const tags = useTags(tagType.messages).tags.filter(({ numOcurrencias = 0 }) => numOcurrencias > 0);
  // The count matters only on the first drawing; when it falls to 0 later, the person stays in the
  // chosen mailbox.
  const [chosen, setChosen] = useState<Mailbox & { id: string }>(MAILBOXES[unread > 0 ? 0 : 1]);
  const [sidebarOpen, setSidebarOpen] = useState(false);
  const pages = usePages(getMailbox, { filtroTipo: chosen.filtroTipo, tag: chosen.tag });
  const list = useRef<ListHandle<string>>(null);

  useHeader({
    goToTop: () => list.current?.scrollToOffset({ offset: 0, animated: false }),
    toggleSidebar: () => setSidebarOpen(!sidebarOpen),
  });

  // Starts with the value found on mount, so a message sent earlier causes no reload. If it goes
  // from 12 to 15 the pages reload once; a rerun caused by a new `pages.reload` finds 15 on both
  // sides and does nothing.
  const shownSent = useRef(lastSent);
  useEffect(() => {
    if (shownSent.current !== lastSent) void pages.reload();
    shownSent.current = lastSent;
  }, [lastSent, pages.reload]);

  // Builds the row for a fixed mailbox or a tag. Tags get the prefix "etiqueta_" in their id, so a
  // tag called "all" does not clash with the mailbox "all".
  function entry(mailbox: typeof chosen, name: string, notifications?: number) {
    const selected = mailbox.id === chosen.id;
    function choose() {
      // Tapping the selected entry does nothing, and the sidebar stays open.
      if (selected) return;
      setSidebarOpen(false);
      setChosen(mailbox);
    }
    return (
      <SidebarItem
        key={mailbox.id}
        id={mailbox.id}
        name={name}
        selected={selected}
        notifications={notifications}
        colorTag={mailbox.tag && AppColors.darkGray}
        action={choose}
      />
    );
  }

  // Only the unread mailbox shows the unread count; a tag shows how often it occurs.
  const sidebar = (
    <ScrollView>
      <SidebarItemHeader text={t('MSG_buzones')} />
      {MAILBOXES.map((mailbox) => entry(mailbox, t(mailbox.text), mailbox.filtroTipo === 'nuevos' ? unread : 0))}
      {tags.length > 0 && <SidebarItemHeader text={t('MSG_etiquetas')} />}
      {tags.map(({ tag, numOcurrencias }) => entry({ id: `etiqueta_${tag}`, tag }, tag, numOcurrencias))}
    </ScrollView>
  );

  return (
    <SidebarWrapper open={sidebarOpen} closeDrawer={() => setSidebarOpen(false)} sidebarContent={sidebar}>
      <MessageList ref={list} pages={pages} empty={t('MVL_no_hay_mensajes_en_este_buzon')} />
    </SidebarWrapper>
  );
}
