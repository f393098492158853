/*
 * Lists the persons with whom the user has exchanged messages, so that the files of those messages
 * can be opened for one person or for everybody. The loaded persons get an extra first row, the
 * joined list goes through useSearch, and what the search finds is what the list draws. Pressing a
 * row pushes the files screen with that person.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { Icon } from '@/components/ui/icons/Icon';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSearch } from '@/components/ui/select/useSearch';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { bestUserName, findUsers } from '@/core/utils/UserUtils';
import { ExplorerRow, rowLayout } from '@/features/files/components/explorerRows';
import { getUsersWithMessagesWithUser } from '@/features/messages/actions';
import { t } from '@/i18n';

/** Whose messages' files to show. The first row, without an id, stands for everybody. */
export function MessagesUsers() {
  const load = useLoad(getUsersWithMessagesWithUser);
  useOnReturn(load.refresh);
  // The memo keeps the same array between renders until load.data changes, so the search is not
  // handed a new list at each keystroke. Two loaded persons make three rows. The first has no
  // idPersona, so its key is the text "undefined", which stays unique as long as no loaded person
  // lacks an id.
  const persons = useMemo(
    (): PersonRecord[] => [{ nombreCompleto: t('MSG_todos') }, ...(load.data ?? [])],
    [load.data],
  );
  const { text, search, found } = useSearch(persons, findUsers);

  // The test is on load.data because persons is never empty: its first row is there even before
  // anything loads. That row draws a paperclip instead of a portrait and sends filesToUser as
  // undefined.
  return (
    <View style={AppStyles.container}>
      <Breadcrumb routes={[t('MSG_mensajes')]} />
      <SearchQuelva searchText={text} handleSearch={search} />
      {load.data ? (
        <List
          data={found}
          keyExtractor={({ idPersona }) => String(idPersona)}
          getItemLayout={rowLayout}
          keyboardShouldPersistTaps="handled"
          ListFooterComponent={ListFinalMark}
          renderItem={({ item }) => (
            <ExplorerRow
              chevron
              name={bestUserName(item)}
              picture={
                item.idPersona ? (
                  <PersonPicture size={36} person={item} />
                ) : (
                  <Icon name="paperclip" size={28} color={AppColors.primary} />
                )
              }
              onPress={() => push('files', { filesTo: 'messages', filesToUser: item.idPersona ? item : undefined })}
            />
          )}
        />
      ) : (
        <NotLoaded load={load} icon="envelope" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      )}
    </View>
  );
}
