/*
 * Lists the members of a net, each of which unfolds to show the groups that person belongs to
 * within it. The members are loaded together, but a person's groups are asked for on the first
 * unfolding and arrive through the store. Two pieces of local state, keyed by `idOf`, track which
 * rows are open and how each request went. A failed request turns the spinner in the unfolded part
 * into a retry button.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { List } from '@/components/ui/screen/List';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { AppColors } from '@/components/ui/theme';
import { describePerson } from '@/containers/picker/PersonRow';
import { idOf } from '@/containers/picker/useCheckedPeople';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { flipped } from '@/core/utils/flipped';
import { t } from '@/i18n';
import { getNetGroupsByUser } from '../actions/groups';
import { ItemList } from '../components/members/ItemList';
import { useNetMembers } from '../components/members/useNetMembers';
import { NetLine } from '../components/NetHeading';
import type { ById } from '../records';

export function InfoMembersNet({ route }: ScreenProps<'infoMembersNet'>) {
  const { net } = route.params;
  const dispatch = useAppDispatch();
  const { load, members } = useNetMembers(net);
  // Held here, since the list forgets the rows that scroll far out of sight.
  const [expanded, setExpanded] = useState<ReadonlySet<number>>(new Set());
  // Holds no entry until a person's groups are first asked for. Success is not noted: the entry
  // stays at 'asked' and the groups show up in the store.
  const [reads, setReads] = useState<ById<'asked' | 'failed'>>({});

  // Runs for the first unfolding and again for each retry. Going back to 'asked' at the start
  // takes the retry button away, so the spinner returns while the new request runs.
  async function readGroups(person: PersonRecord) {
    // Merges over the latest state because a failure is noted after an await. Other members may
    // have been unfolded meanwhile, and spreading the captured `reads` would drop their notes.
    const note = (state: 'asked' | 'failed') => setReads((before) => ({ ...before, [idOf(person)]: state }));
    note('asked');
    const other = { idPersonaOtra: person.idPersona, idEntornoPersonaOtra: person.entorno?.idEntorno };
    if (!(await dispatch(getNetGroupsByUser({ idRed: net.idRed, ...other }))).ok) note('failed');
  }

  // Any earlier note, 'failed' included, stops a new request, so folding and unfolding again does
  // not repeat the call. The request is not awaited, which lets the row open at once.
  function toggle(person: PersonRecord) {
    if (!reads[idOf(person)]) void readGroups(person);
    setExpanded(flipped(expanded, idOf(person)));
  }

  return (
    <>
      <NetLine net={net} />
      {members ? (
        <List
          data={members}
          keyExtractor={(person) => String(idOf(person))}
          contentContainerStyle={styles.list}
          ListEmptyComponent={<EmptyState icon="users" title={t('MSG_no_hay_integrantes')} />}
          renderItem={({ item }) => (
            <>
              <ItemList {...describePerson(item)} expanded={expanded.has(idOf(item))} onPress={() => toggle(item)} />
              {expanded.has(idOf(item)) && (
                <GroupsOfMember
                  storeKey={`${net.idRed}:${item.idPersona}`}
                  retry={reads[idOf(item)] === 'failed' ? () => readGroups(item) : undefined}
                />
              )}
            </>
          )}
        />
      ) : (
        <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_los_integrantes')} />
      )}
    </>
  );
}

/**
 * Looks up the groups by net and person: net 12 and person 34 give the key "12:34". Once groups
 * are held they win over both spinner and button, and an empty list leaves just the title.
 */
function GroupsOfMember({ storeKey, retry }: { storeKey: string; retry?: () => void }) {
  const groups = useAppSelector((state) => state.groups.netGroupByUser?.[storeKey]);
  return (
    <View style={styles.groups}>
      <Text style={[styles.group, styles.title]}>{t('MSG_grupos')}</Text>
      {groups?.map(({ idGrupo, nombre }) => (
        <Text key={idGrupo} numberOfLines={1} style={styles.group}>
          • {nombre}
        </Text>
      ))}
      {!groups && !retry && <ActivityIndicator aria-label={t('MSG_grupos')} color={AppColors.primary} />}
      {!groups && retry && <Button type="clear" title={t('MVL_volver_a_intentar')} onPress={retry} />}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1 },
  groups: { gap: 4, paddingVertical: 12, paddingLeft: 68, paddingRight: 16, backgroundColor: AppColors.lightGray },
  group: { fontSize: 14, color: AppColors.textPrimary },
  title: { fontWeight: 'bold' },
});
