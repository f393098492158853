/*
 * Shows the person's chats with a search field and pending invitations, and leads from a chosen
 * chat to its conversation. The outer component adds the layout and the rights to create chats;
 * the inner one takes the loaded and filtered chats from useChatSearch and gives each row an id
 * and a common handler. Shared content arrives with the route parameters, waits in state, and
 * travels with the first chat that is opened.
 */
import { useCallback, useState } from 'react';
import { type ListRenderItem, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { getNavigation, goBack, navigate, push, replace } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { canCreateChats, canCreateChatsWithPeopleNotOnQuelva, canCreateDifussionChats } from '@/core/utils/UserUtils';
import { Layout } from '@/features/plusButton/components/Layout';
import { t } from '@/i18n';
import { getChatsInvitations } from '../actions/chats';
import { canWriteInChat } from '../ChatUtils';
import type { ChatRecord } from '../records';
import type { ChatListParams, ShareParams } from '../routes';
import { useChatSearch } from '../useChatSearch';
import { usePresenceOf } from '../usePresenceOf';
import { ChatItem } from './ChatItem';

/**
 * Without `shareWith` the conversation goes on top of the list. With it, the list itself must
 * leave the stack, so that going back from the conversation does not lead to the choice again.
 */
function openConversation(chat: ChatRecord, shared: ShareParams, shareWith?: boolean) {
  const params = { ...shared, chat, idChat: chat.idChat };
  if (!shareWith) return push('conversation', params);
  // The last route is this screen, so -2 is the one beneath it, or undefined if there is none.
  // With conversation 7 beneath, choosing 7 returns to it, while choosing 8 puts conversation 8 in
  // place of this screen and leaves 7 below.
  const under = getNavigation()?.getRootState()?.routes.at(-2);
  if (under?.name !== 'conversation' || (under.params as typeof params).idChat !== chat.idChat)
    return replace('conversation', params);
  // This screen has to go first, so that the conversation beneath is on top when it is given the
  // new parameters.
  goBack();
  navigate('conversation', params);
}

function ChatInvitationsItem() {
  const count = useAppSelector(({ chats }) => chats.chatsInvitations?.length ?? 0);
  // Runs before the early return on purpose: the invitations are loaded and refreshed also while
  // the row is hidden, or it could not appear once the first one arrives.
  useOnReturn(useLoad(getChatsInvitations).refresh);
  if (!count) return null;
  const text = `${t('MSG_invitaciones_pendientes')} (${count})`;
  return (
    <Touchable label={text} onPress={() => push('chatInvitationsPending')} style={styles.invitations}>
      <Icon name="message-exclamation" solid size={22} color={AppColors.warning} />
      <Text numberOfLines={1} style={styles.invitationsText}>
        {text}
      </Text>
    </Touchable>
  );
}

const keyOf = ({ idChat }: ChatRecord) => idChat;

/**
 * Declared outside the component to keep one identity. Made anew inside Chats, it would count as
 * another component type at each redraw and be mounted again.
 */
const Footer = () => (
  <View style={styles.footer}>
    <ListFinalMark />
  </View>
);

/** Every message of any chat draws this again, also under an open conversation. */
function Chats({ shareWith, ...given }: ChatListParams) {
  // What was shared goes into the first chat that is chosen, and not again into the next.
  const [shared, setShared] = useState<ShareParams>(given);
  // Turns false once the shared content has been given away, and with it the filter below is
  // lifted.
  const isSharing = !!(shared.shareDataFromSelector || shared.shareQuelvaFile);
  // Where the person cannot write, it would be lost.
  const { chats, load, text, search, query, found } = useChatSearch(isSharing ? canWriteInChat : undefined);
  // Takes all loaded chats, not just those found by the search. Chats without a single counterpart
  // contribute undefined, and before loading the list is empty.
  usePresenceOf(chats?.map((chat) => chat.integranteChatPrivadoMovil?.idPersona) ?? []);

  const handleGoToChat = useCallback(
    (chat: ChatRecord) => {
      // A second press can come before the conversation covers the list.
      if (getNavigation()?.getCurrentRoute()?.name === 'conversation') return;
      // Uses the content captured by this render, so emptying the state afterwards takes nothing
      // from the conversation being opened.
      openConversation(chat, shared, shareWith);
      setShared({});
    },
    [shareWith, shared],
  );
  // Only an id and a handler that seldom changes go down, so the memoized rows are skipped when
  // Chats is drawn again.
  const renderItem = useCallback<ListRenderItem<ChatRecord>>(
    ({ item }) => <ChatItem idChat={item.idChat} handleGoToChat={handleGoToChat} />,
    [handleGoToChat],
  );

  // Missing chats and an empty list are different cases: the first shows the state of the load,
  // the second an empty notice whose icon tells whether a search is active. The footer is left out
  // when nothing was found.
  return (
    <>
      <SearchQuelva searchText={text} handleSearch={search} />
      <ChatInvitationsItem />
      {chats ? (
        <List
          data={found}
          keyExtractor={keyOf}
          renderItem={renderItem}
          initialNumToRender={11}
          windowSize={5}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.list}
          ListEmptyComponent={<EmptyState icon={query ? 'search' : 'comments'} title={t('MSG_no_hay_elementos')} />}
          ListFooterComponent={found.length ? Footer : null}
        />
      ) : (
        <NotLoaded load={load} icon="comments" failureText={t('MSG_se_ha_producido_un_error')} />
      )}
    </>
  );
}

/** The person's chats. With `shareWith` it is a screen of its own, which gives way to the chosen conversation. */
export function ChatList(params: ChatListParams) {
  const me = useMe();
  return (
    <Layout
      currentRoute={params.shareWith ? 'shareWith' : 'chat'}
      canCreateChats={canCreateChats(me)}
      canCreateDifussionChats={canCreateDifussionChats(me)}
      canCreateChatsWithPeopleNotOnQuelva={canCreateChatsWithPeopleNotOnQuelva(me)}
    >
      <Chats {...params} />
    </Layout>
  );
}

/**
 * The suffix `1f` is an alpha of 31/255, about 12%, which requires the warning colour to be a
 * six-digit hex value. `flexGrow` lets the empty notice use the full height.
 */
const styles = StyleSheet.create({
  invitations: { flexDirection: 'row', gap: 20, paddingHorizontal: 22, backgroundColor: `${AppColors.warning}1f` },
  invitationsText: { flex: 1, fontSize: 15, color: '#8a6500' },
  list: { flexGrow: 1 },
  footer: { paddingBottom: 60 },
});
