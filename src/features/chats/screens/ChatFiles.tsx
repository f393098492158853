/*
 * Lets somebody pick a chat in order to see its files. The search hook gets canShowFiles as its
 * condition on a chat and supplies the text, the matches and the loader; typing goes back into it,
 * and the list draws what it found. A press opens the files screen with the whole chat record as
 * the target. Until there are chats to search, the list gives way to NotLoaded, which gets the
 * hook's own loader.
 */
import { StyleSheet, View } from 'react-native';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useMe } from '@/core/store/hooks';
import { t } from '@/i18n';
import { canShowFiles, getChatTitle } from '../ChatUtils';
import { ChatIcon } from '../components/ChatIcon';
import { useChatSearch } from '../useChatSearch';

export function ChatFiles() {
  const me = useMe();
  // An empty array of chats still counts as loaded and gives the empty state, whose icon tells a
  // search without matches from a list with nothing in it.
  const { chats, load, text, search, query, found } = useChatSearch(canShowFiles);
  return (
    <View style={AppStyles.container}>
      <Breadcrumb routes={[t('MSG_chats')]} />
      <SearchQuelva searchText={text} handleSearch={search} />
      {chats ? (
        <List
          data={found}
          keyExtractor={({ idChat }) => idChat}
          keyboardShouldPersistTaps="handled"
          renderItem={({ item: chat }) => (
            <ListRow
              left={<ChatIcon chat={chat} />}
              title={getChatTitle(chat, me)}
              onPress={() => push('files', { filesTo: 'chats', chat })}
            />
          )}
          contentContainerStyle={styles.list}
          ListEmptyComponent={<EmptyState icon={query ? 'search' : 'comments'} title={t('MSG_no_hay_elementos')} />}
          ListFooterComponent={ListFinalMark}
        />
      ) : (
        <NotLoaded load={load} icon="comments" failureText={t('MSG_se_ha_producido_un_error')} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ list: { flexGrow: 1 } });
