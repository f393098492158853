/*
 * Shows the scopes held in the store, sorted and searchable, with a button for a new one when the
 * person may create them. The list is loaded if the store has none, and read again on each return
 * to the screen and after a reconnection. When the screen is removed, the list is compared with
 * the one it opened with, and the opener's refresh callback runs only if they differ.
 */
import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { getScopes } from '../actions/scopes';
import { ScopeRow } from '../components/scopes/ScopeRow';
import { ownScopes, puedeCrearAmbitos } from '../IncidencesUtils';
import type { IncidenceScopeRecord } from '../records';

const byName = findBy(({ nombre }: IncidenceScopeRecord) => nombre);

export function IncidencesManageScopes({ navigation, route }: ScreenProps<'incidencesManageScopes'>) {
  const dispatch = useAppDispatch();
  const reread = () => dispatch(getScopes());
  useOnReconnect(reread);
  useOnReturn(reread);
  const stored = useAppSelector(ownScopes);
  // A stored list is shown as it is, without a first load; the rereads above keep it current.
  const load = useLoad(stored ? undefined : getScopes);
  const mayCreate = useAppSelector(({ user }) => puedeCrearAmbitos(user.user));
  const scopes = useMemo(() => sortByKeys(stored ?? [], ({ nombre }) => nombre?.toLowerCase() ?? ''), [stored]);
  const { text, search, found } = useSearch<IncidenceScopeRecord>(scopes, byName);

  // useState keeps its first value, so this stays the list of the opening while stored moves on.
  // It is undefined if nothing was stored yet, and a list loaded later then counts as a change.
  const [atFirst] = useState(stored);
  // An effect event sees the newest stored, while the listener below is added once per navigation
  // object rather than at each change of the list.
  const leave = useEffectEvent(() => {
    // Each return reads the list again, mostly as it was.
    if (JSON.stringify(stored) !== JSON.stringify(atFirst)) route.params?.handleRefreshIncidences?.();
  });
  useEffect(() => navigation.addListener('beforeRemove', () => leave()), [navigation]);

  if (!stored) return <NotLoaded load={load} icon="bug" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  return (
    <>
      <SearchQuelva searchText={text} handleSearch={search} />
      <List
        data={found}
        keyExtractor={({ idAmbito }) => String(idAmbito)}
        renderItem={({ item }) => <ScopeRow scope={item} />}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ flexGrow: 1, paddingBottom: 70 }}
        ListEmptyComponent={<EmptyState icon="bug" title={t('MSG_no_hay_elementos')} />}
        ListFooterComponent={ListFinalMark}
      />
      {mayCreate && (
        <FloatingActionButton label={t('MSG_nuevo_ambito')} onPress={() => navigation.push('newScopeIncidences')} />
      )}
    </>
  );
}
