/*
 * Shows the groups of one net as a list of folders; pressing a row opens that group's folders. The
 * net arrives in the route's params. Its groups are asked for through useLoad, but the rows are
 * drawn from useGroups, and the load's own data merely helps to choose between the list and
 * NotLoaded.
 */
import { View } from 'react-native';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { useHeader } from '@/components/ui/headers/useHeader';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { FolderRow, rowLayout } from '@/features/files/components/explorerRows';
import { getGroupsByNet } from '@/features/nets/actions/groups';
import { sortGroups } from '@/features/nets/GroupUtils';
import { useGroups } from '@/features/nets/hooks';
import { t } from '@/i18n';
import { toExplorerRoot } from '../components/FileRow';

export function Groups({ navigation, route }: ScreenProps<'groups'>) {
  const { net, hideButtonGoToRoot, goBackIcon } = route.params;
  const load = useLoad(getGroupsByNet, { idRed: net.idRed });
  useOnReturn(load.refresh);
  // Rows the hook already has are shown even while the load has brought no data. Once the load has
  // data, an empty result still draws the list, with its footer alone.
  const groups = sortGroups(useGroups(net).groups);
  // Either flag is enough to leave out the way to the explorer's root. hideButtonGoToRoot also
  // travels on to the folders screen, so that the choice holds further down.
  useHeader({ shape: 'back', left: goBackIcon || hideButtonGoToRoot ? undefined : toExplorerRoot });

  return (
    <View style={AppStyles.container}>
      <Breadcrumb routes={[t('MSG_redes'), net.nombre ?? '']} navigation={navigation} />
      {groups.length || load.data ? (
        <List
          data={groups}
          keyExtractor={({ idGrupo }) => String(idGrupo)}
          getItemLayout={rowLayout}
          ListFooterComponent={ListFinalMark}
          renderItem={({ item: group }) => (
            <FolderRow name={group.nombre} onPress={() => push('folders', { net, group, hideButtonGoToRoot })} />
          )}
        />
      ) : (
        <NotLoaded load={load} icon="folder-open" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />
      )}
    </View>
  );
}
