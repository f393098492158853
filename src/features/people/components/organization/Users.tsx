/*
 * Shows the people of one organisation as a searchable grid of tiles. The data narrows in three
 * steps: all users are grouped by organisation, the group is filtered by relationship, and the
 * search runs on what remains. The first two steps are memoised, so typing does not repeat them.
 * The same view serves the file explorer, where a press opens the person's files instead of the
 * card and a breadcrumb replaces the organisation's name.
 */
import { useMemo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Breadcrumb } from '@/components/ui/breadcrumb/Breadcrumb';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { TileGrid } from '@/components/ui/screen/TileGrid';
import type { Load } from '@/components/ui/screen/useLoad';
import { useSearch } from '@/components/ui/select/useSearch';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { findUsers } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import type { OrganizationRecord } from '../../records';
import { PersonTile } from '../PersonTile';
import { filterUsersByRelationship, getUsersGroupByOrganization, type Relationship } from './groupUsers';
import { useSearchPreparation } from './useSearchPreparation';

const SEARCH_REST_MS = 500;

/**
 * Both openers live outside the component so that they keep their identity; a new function on each
 * render would defeat the memoised tile.
 */
const openCard = (currentUser: PersonRecord, numNotifications: number) =>
  push('userInfo', { currentUser, numNotifications });
/**
 * Leaves out the unread count that the tile passes as its second argument.
 */
const openFiles = (filesToUser: PersonRecord) => push('files', { filesTo: 'users', filesToUser });

interface Props {
  organization: OrganizationRecord | undefined;
  filter: Relationship;
  fileExplorer: boolean;
  load: Load;
}

export function Users({ organization, filter, fileExplorer, load }: Props) {
  const me = useMe();
  const users = useAppSelector((state) => state.users.users);
  // Missing until there are notifications, and a person may have no entry; in both cases the tile
  // falls back to zero.
  const unread = useAppSelector(({ notifications }) => notifications.notifications?.numNotificacionesPorPersona);
  // The groups are looked up by string, so an id of 12 becomes '12'. Without an organisation this
  // is the text 'undefined', and a key without a group yields an empty list below.
  const idEntorno = String(organization?.idEntorno);
  // Depends on the whole user list and on oneself, but not on the chosen organisation, so
  // switching organisations reuses the groups.
  const groups = useMemo(() => getUsersGroupByOrganization(users ?? [], me), [users, me]);
  const base = useMemo(
    () => filterUsersByRelationship(groups.get(idEntorno) ?? [], filter),
    [groups, idEntorno, filter],
  );
  const { text, search, query, found } = useSearch(base, findUsers, SEARCH_REST_MS);
  // Follows the typed text and not the query, so it turns true with the first character.
  useSearchPreparation(base, text !== '');

  // Has to stay below all the hooks, which must run in the same order on every render; that is why
  // they accept a missing list. An empty list is not caught here and reaches the grid's empty
  // state.
  if (!users) return <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_las_personas')} />;
  return (
    <>
      {fileExplorer && <Breadcrumb routes={[t('MSG_usuarios')]} />}
      <SearchQuelva searchText={text} handleSearch={search} />
      {!fileExplorer && (
        <Text role="heading" numberOfLines={1} style={styles.organization}>
          {organization?.nombre}
        </Text>
      )}
      <TileGrid
        // Another organisation and another search start at their top.
        key={`${idEntorno}:${query}`}
        items={found}
        keyOf={({ idPersona }) => idPersona}
        renderTile={(person) => (
          <PersonTile
            person={person}
            unread={unread?.[String(person.idPersona)]}
            marksBasicUser
            onPress={fileExplorer ? openFiles : openCard}
          />
        )}
        empty={
          query ? (
            <EmptyState icon="search" title={t('MSG_no_se_han_encontrado_resultados_para_su_busqueda')} />
          ) : (
            <EmptyState icon="users" title={t('MSG_no_hay_elementos')} />
          )
        }
      />
    </>
  );
}

const styles = StyleSheet.create({
  organization: {
    flexShrink: 0,
    paddingHorizontal: 16,
    paddingVertical: 10,
    fontSize: 16,
    fontWeight: '600',
    textAlign: 'center',
    color: AppColors.secondary,
  },
});
