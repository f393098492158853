/*
 * Lists the groups of one net and lets the user open, create or reorder them. The load fills the
 * store and the rows come from there, keyed by `idRed`, so the load itself matters to the view
 * just while no groups are held. One flag, `sorting`, swaps a plain list for a draggable one, and
 * both draw their rows through the same function. A drop sends the complete new order to the
 * server action and keeps no local copy.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DragList } from '@/components/ui/gestures/DragList';
import { moveItem } from '@/components/ui/gestures/reorder';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Icon } from '@/components/ui/icons/Icon';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getGroupsByNet, sortGroupsNet } from '../actions/groups';
import { ListButtons } from '../components/members/ItemList';
import { NetBar } from '../components/NetHeading';
import { canDelete, canEditData, groupColor, isGeneralGroup } from '../GroupUtils';
import { canCreateGroups, esRedMailings } from '../NetUtils';
import type { GroupRecord } from '../records';

/**
 * Used both as the row key of the two lists and to build the id list sent after a drop, so it has
 * to stay the bare group id.
 */
const keyOf = ({ idGrupo }: GroupRecord) => String(idGrupo);

export function GroupsNet({ route }: ScreenProps<'groupsNet'>) {
  const { net } = route.params;
  const { idRed } = net;
  const dispatch = useAppDispatch();
  const load = useLoad(getGroupsByNet, { idRed });
  useOnReturn(load.refresh);
  const groups = useAppSelector((state) => state.groups.groups?.[idRed]);
  const [sorting, setSorting] = useState(false);
  const isMailing = esRedMailings(net);

  useHeader({ title: t(isMailing ? 'MSG_campanas_de_la_red' : 'MSG_grupos_de_la_red') });

  // Positions count from 0, and `Math.max(1, to)` keeps row 0 in place: a row dragged from 3 and
  // dropped at 0 lands at 1.
  function drop({ from, to }: { from: number; to: number }) {
    // Nothing goes above the first row.
    const order = moveItem(groups ?? [], from, Math.max(1, to));
    // The whole order goes out as one comma-separated text, so groups 7, 3 and 9 become "7,3,9".
    // The call is not awaited; the rows follow the store.
    void dispatch(sortGroupsNet({ idRed, idsGrupos: order.map(keyOf).join(',') }));
  }

  // Serves both lists, so the mode is read from `sorting` and not passed in. Being allowed either
  // to edit or to delete is enough to open a group, since both rights lead to the same screen.
  function drawRow(group: GroupRecord) {
    const mayChange = canEditData(group) || canDelete(group);
    // The general group does not drag, so during sorting it keeps its chevron and its press, while
    // the other rows give up both.
    const drags = sorting && !isGeneralGroup(group);
    return (
      <ListRow
        title={group.nombre ?? ''}
        left={<Icon name="circle-dot" size={22} color={groupColor(group) ?? AppColors.primary} />}
        right={drags && mayChange && <Icon name="grip-vertical" solid size={20} color={AppColors.secondary} />}
        chevron={!drags && mayChange}
        onPress={!drags && mayChange ? () => push('newNetGroup', { net, group }) : undefined}
        style={styles.row}
      />
    );
  }

  const create = { title: t(isMailing ? 'MSG_nueva_campana' : 'MSG_crear_grupo'), color: AppColors.primary };
  // One button enters and leaves sorting; its title and colour tell which of the two the next
  // press does.
  const sort = sorting
    ? { title: `${t('MSG_finalizar')} ${t('MSG_ordenar')}`, color: AppColors.primary }
    : { title: t('MSG_ordenar') };
  return (
    <>
      <NetBar net={net} />
      <View style={styles.buttons}>
        <ListButtons
          buttons={[
            canCreateGroups(net) && { ...create, onPress: () => push('newNetGroup', { net }) },
            { ...sort, onPress: () => setSorting(!sorting) },
          ]}
        />
      </View>
      {!groups ? (
        <NotLoaded load={load} icon="circle-dot" failureText={t('MVL_no_se_han_podido_cargar_los_grupos')} />
      ) : sorting ? (
        <DragList
          data={groups}
          keyOf={keyOf}
          renderItem={drawRow}
          canDrag={(group) => !isGeneralGroup(group)}
          onReorder={drop}
          footer={<ListFinalMark />}
        />
      ) : (
        <List
          data={groups}
          keyExtractor={keyOf}
          initialNumToRender={15}
          renderItem={({ item }) => drawRow(item)}
          ListFooterComponent={ListFinalMark}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { paddingTop: 12 },
  row: { borderTopWidth: 1, borderTopColor: AppColors.sidebarHeaderSection },
});
