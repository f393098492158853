/*
 * Lets the signed-in person tick the skills they have, out of the catalogue of their organisation.
 * Two loads fill the store, one with the catalogue and one with the person's present skills, and
 * the list waits for both. Ticks are kept apart from the stored skills and laid over them for
 * display. The footer button sends just those ticks and goes back.
 */
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { findBy, useSearch } from '@/components/ui/select/useSearch';
import { pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector, useMyId } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { getSkillsByUser, getSkillsEntorno, type SkillTicks, updateOwnSkills } from '../actions/skills';
import { SkillRow } from '../components/skills/SkillRow';
import type { SkillRecord } from '../records';
import { useUserSkills } from '../useUserSkills';

/**
 * One shared array rather than a new `[]` per render, so the search gets the same list until the
 * catalogue arrives.
 */
const NO_SKILLS: SkillRecord[] = [];

/**
 * Built once, outside the component, so the search gets the same function on each render. It
 * matches on the skill's `habilidad` text.
 */
const findSkills = findBy(({ habilidad }: SkillRecord) => habilidad);

export function Skills({ navigation }: ScreenProps<'skills'>) {
  const idUser = useMyId();
  const catalogue = useAppSelector(({ skills }) => skills.skillsByEntorno);
  const claims = useUserSkills(idUser);
  const { text, search, found } = useSearch(catalogue ?? NO_SKILLS, findSkills);
  // Only what the person has touched, so that a list that arrives later takes no tick away.
  const [ticks, setTicks] = useState<SkillTicks>({});
  const { busy: saving, submit } = useSubmit();
  // Without a signed-in id there is no loader for the second one, so the 0 merely fills the
  // parameter's type and is never requested.
  const loads = [useLoad(getSkillsEntorno), useLoad(idUser ? getSkillsByUser : undefined, { idUser: idUser ?? 0 })];

  // Works from the previous ticks, so quick taps in a row do not overwrite each other, and keeps
  // one identity for all rows. Unticking stores false instead of removing the entry, which is how
  // a skill already held can be taken away.
  const tick = useCallback((id: number, ticked: boolean) => setTicks((before) => ({ ...before, [id]: ticked })), []);

  function update() {
    if (idUser !== undefined) void submit(updateOwnSkills(idUser, ticks), () => navigation.goBack());
  }

  // Either list may still be missing here, whether it is on its way or has failed. An empty list
  // is not missing and passes.
  if (!catalogue || !claims) {
    // Only the failed loads are retried; one that succeeded or is still running is left alone. The
    // first failure stands for both.
    const failed = loads.filter((load) => load.failure);
    const retry = () => {
      for (const load of failed) load.retry();
    };
    const failureText = t('MVL_no_se_han_podido_cargar_las_habilidades');
    return <NotLoaded load={{ failure: failed[0]?.failure, retry }} icon="puzzle-piece" failureText={failureText} />;
  }
  // Comes after the check above, so an empty catalogue here is one that did load.
  if (catalogue.length === 0) {
    return <EmptyState icon="puzzle-piece" title={t('MVL_tu_organizacion_no_ha_definido_habilidades')} />;
  }

  // The person's own tick wins, and `??` lets a false count. With skill 7 in the claims and
  // `ticks` at `{ 7: false }` the row is unticked; with no entry for 7 the claims decide and it is
  // ticked.
  const isTicked = (id: number) => ticks[id] ?? claims.some((claim) => sameId(claim.idEntornoHabilidad, id));
  return (
    <>
      <View style={styles.column}>
        <InfoTextBox message={t('MSG_habilidades_DESC_USUARIO')} style={styles.info} />
        <SearchQuelva searchText={text} handleSearch={search} />
        <List
          data={found}
          keyExtractor={({ idEntornoHabilidad }) => String(idEntornoHabilidad)}
          renderItem={({ item }) => (
            <SkillRow skill={item} ticked={isTicked(item.idEntornoHabilidad)} disabled={saving} onTick={tick} />
          )}
          initialNumToRender={20}
          keyboardShouldPersistTaps="handled"
          ListEmptyComponent={
            <EmptyState icon="search" title={t('MSG_no_se_han_encontrado_resultados_para_su_busqueda')} />
          }
        />
      </View>
      <FooterScreen confirmBtnText={t('MSG_actualizar')} confirmBtnAction={update} confirmBtnBusy={saving} />
    </>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, ...pageColumn },
  info: { marginBottom: 6 },
});
