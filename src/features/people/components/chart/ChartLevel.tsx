/*
 * Shows one level of an organisation chart as a list, with the chart's band and a trail of names
 * above it. The chart is a map from a node's id to its children, and it travels whole with each
 * step down, so opening a node with children needs no request. Only the persons of a node without
 * children are loaded, and they are read from the store by node id. Pressing a node opens a
 * further level with its name added to the trail; pressing a person opens the card.
 */
import { StyleSheet, View } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { Icon } from '@/components/ui/icons/Icon';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getUsersNodeOrganizationChart } from '../../actions/organizations';
import { CHART_TOP, type ChartData, type ChartEntry, type ChartNode, type NodePerson } from '../../records';
import { ChartBand } from './ChartBand';

export type ChartLevelProps = {
  dataOrganigrama: ChartData;
  infoOrganigrama?: ChartEntry;
  /** None at the top level. */
  currentNode?: ChartNode;
  /** The names of the nodes from the top down to this level. */
  routes?: string[];
};

/** The children of a node, or its persons when it has none. */
export function ChartLevel({ dataOrganigrama, infoOrganigrama, currentNode, routes = [] }: ChartLevelProps) {
  // A chart without a tree becomes an empty map, which ends in the empty state instead of an
  // error.
  const { organigrama: tree = {}, organizacion } = dataOrganigrama;
  // The head of the chart is the organisation itself, which the band shows.
  const idNodo = (currentNode ?? tree[CHART_TOP]?.[0])?.idNodo ?? CHART_TOP;
  // If the top entry holds a node with idNodo 5, the top level lists tree[5], not that node
  // itself. For an opened node it is simply that node's children, or undefined when it has none.
  const children = tree[idNodo];
  // Needs an opened node, so a top level without children shows the empty state and loads nobody.
  // A member count of zero has the same effect.
  const hasPersons = !children && !!currentNode?.totalIntegrantes;
  // Undefined while hasPersons is true means not loaded yet; the empty component relies on this to
  // tell loading or failure from an empty node.
  const persons = useAppSelector(({ organizationChart }) =>
    hasPersons ? organizationChart.usersByNode[idNodo] : undefined,
  );
  // The hook has to run on every render, so the condition goes into its argument instead of around
  // the call.
  const load = useLoad(hasPersons ? getUsersNodeOrganizationChart : undefined, { idNodo });
  const color = infoOrganigrama?.color || AppColors.organigrama;

  // The icon tells beforehand what a press will show: bars for further nodes, users for persons, a
  // question mark for neither. The trail is copied, not extended in place, because this level
  // still shows its own: pressing 'B' under ['A'] passes on ['A', 'B'].
  const nodeRow = (node: ChartNode) => (
    <ListRow
      title={node.nombre ?? ''}
      left={
        <Icon
          name={tree[node.idNodo] ? 'bars' : node.totalIntegrantes ? 'users' : 'question-circle'}
          size={26}
          color={color}
        />
      }
      chevron
      onPress={() =>
        push('organizationChart', {
          dataOrganigrama,
          infoOrganigrama,
          currentNode: node,
          routes: [...routes, node.nombre ?? ''],
        })
      }
      style={[styles.column, styles.row]}
    />
  );
  const personRow = ({ persona }: NodePerson) => (
    <ListRow
      title={bestUserName(persona)}
      left={<PersonAvatar person={persona} size={34} statusSize={8} />}
      onPress={() => push('userInfo', { currentUser: persona })}
      style={[styles.column, styles.row]}
    />
  );

  // Nodes are sorted by name, while persons keep the order they have in the store. The rows are of
  // one kind at a time, and the 'persona' key tells which.
  const rows = children ? sortByKeys(children, ({ nombre }) => nombre) : (persons ?? []);
  return (
    <List<ChartNode | NodePerson>
      data={rows}
      keyExtractor={(row) => String('persona' in row ? row.persona.idPersona : row.idNodo)}
      renderItem={({ item }) => ('persona' in item ? personRow(item) : nodeRow(item))}
      contentContainerStyle={styles.content}
      ListHeaderComponent={
        organizacion && (
          <>
            {infoOrganigrama && <ChartBand organization={organizacion} chart={infoOrganigrama} color={color} />}
            <View style={styles.trail}>
              <View style={styles.column}>
                <Breadcrumb routes={routes.length ? routes : ['']} />
              </View>
            </View>
          </>
        )
      }
      ListEmptyComponent={
        hasPersons && !persons ? (
          <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_las_personas')} />
        ) : (
          <EmptyState icon="users" title={t('MSG_no_hay_elementos')} />
        )
      }
      ListFooterComponent={ListFinalMark}
    />
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1 },
  column: pageColumn,
  trail: { paddingVertical: 2, backgroundColor: AppColors.lightGray },
  row: { borderBottomWidth: 1, borderBottomColor: AppColors.lightGray },
});
