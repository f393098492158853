import { type Ref, useCallback } from 'react';
import {
  // biome-ignore lint/style/noRestrictedImports: this is the list that the rule asks for
  FlatList,
  type FlatListProps,
  type ListRenderItem,
  type ListRenderItemInfo,
  StyleSheet,
  Text,
} from 'react-native';
import { t } from '@/i18n';
import { AppColors } from '../theme';
import { ErrorBoundary } from './ErrorBoundary';
import { ListFinalMark } from './ListFinalMark';

export type ListHandle<Item> = FlatList<Item>;
export type ListProps<Item> = FlatListProps<Item> & { ref?: Ref<ListHandle<Item>> };

const rowFailure = () => <Text style={styles.failure}>{t('MVL_no_se_puede_mostrar_este_elemento')}</Text>;

// A component of its own, so that what `renderItem` itself throws is thrown inside the boundary.
function Drawn<Item>({ draw, info }: { draw?: ListRenderItem<Item> | null; info: ListRenderItemInfo<Item> }) {
  return draw?.(info);
}

/** A `FlatList` that outlives a row that fails to draw, and draws no end mark under its empty state. */
export function List<Item>({ renderItem, ...props }: ListProps<Item>) {
  const guarded = useCallback<ListRenderItem<Item>>(
    (info) => (
      <ErrorBoundary resetKey={info.item} fallback={rowFailure}>
        <Drawn draw={renderItem} info={info} />
      </ErrorBoundary>
    ),
    [renderItem],
  );
  const endsNothing = !props.data?.length && props.ListEmptyComponent && props.ListFooterComponent === ListFinalMark;
  return <FlatList {...props} {...(endsNothing && { ListFooterComponent: null })} renderItem={guarded} />;
}

const styles = StyleSheet.create({
  failure: { padding: 16, fontSize: 14, fontStyle: 'italic', textAlign: 'center', color: AppColors.closeIconColor },
});
