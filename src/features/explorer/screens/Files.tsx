/*
 * Lists the files of activities, of a chat, or of messages with one person or with all. The route
 * parameters are turned into a query, and the same query both drives the paged reading and gives
 * the key under which the ids are found in the store. The rows receive ids, not records.
 */
import { View } from 'react-native';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { useHeader } from '@/components/ui/headers/useHeader';
import { PagedList } from '@/components/ui/screen/PagedList';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { usePages } from '@/components/ui/screen/usePages';
import { AppStyles } from '@/components/ui/theme';
import type { RouteParams, ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { getUserFromStore } from '@/core/store/selectors';
import { bestUserName } from '@/core/utils/UserUtils';
import { getChatTitle } from '@/features/chats/ChatUtils';
import { rowLayout } from '@/features/files/components/explorerRows';
import { t } from '@/i18n';
import { getUserFiles, userFilesKey } from '../actions';
import { FileRow, toExplorerRoot } from '../components/FileRow';

/**
 * Activities have a single crumb and the other sources two. A source that is neither activities,
 * chats nor users is titled as messages, and a missing person reads as "all".
 */
function getFilesRoutes({ filesTo, chat, filesToUser }: RouteParams['files']) {
  if (filesTo === 'activities') return [t('MSG_actividades')];
  if (filesTo === 'chats') return [t('MSG_chats'), chat ? getChatTitle(chat, getUserFromStore()) : ''];
  return [
    t(filesTo === 'users' ? 'MSG_usuarios' : 'MSG_mensajes'),
    filesToUser ? bestUserName(filesToUser) : t('MSG_todos'),
  ];
}

export function Files({ navigation, route: { params } }: ScreenProps<'files'>) {
  const query = {
    filesTo: params.filesTo,
    idChat: params.chat?.idChat,
    idPersonaFiltro: params.filesToUser?.idPersona,
  };
  // Fetching and selecting must use the same `query`: with a difference between them, the list
  // would look under a key that the reading does not fill.
  const pages = usePages(getUserFiles, query);
  useOnReturn(pages.refresh);
  const ids = useAppSelector(({ files }) => files.lists[userFilesKey(query)]);
  const routes = getFilesRoutes(params);
  // The way to the root is offered only beneath a second crumb, and not when the caller has asked
  // to hide it.
  useHeader({ left: routes.length > 1 && !params.hideButtonGoToRoot ? toExplorerRoot : undefined });

  return (
    <View style={AppStyles.container}>
      <Breadcrumb routes={routes} navigation={navigation} />
      <PagedList
        pages={pages}
        ids={ids}
        Row={FileRow}
        getItemLayout={rowLayout}
        icon="folder-open"
        empty={t('MVL_no_hay_archivos')}
      />
    </View>
  );
}
