/*
 * Lists the groups that one person was suggested for within a net, with buttons to accept or
 * reject each suggestion. The rows are worked out on every render from the members matrix passed
 * in. An answer goes out through `submit`; if it succeeds, it is noted in `accepted`, which swaps
 * that row's buttons for an icon, and the matrix is then requested again.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { Icon } from '@/components/ui/icons/Icon';
import { List } from '@/components/ui/screen/List';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { useAppDispatch } from '@/core/store/hooks';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { acceptSuggestInvitation, rejectSuggestInvitation } from '../../actions/invitations';
import { getMembersMatrix } from '../../actions/members';
import type { ById, NetMembersMatrixRecord, NetRecord } from '../../records';
import { ItemList, NoDataSection } from './ItemList';

type Props = { net: NetRecord; members: NetMembersMatrixRecord; member: PersonRecord };

/** The groups that a person was suggested for, each to accept or reject. */
export function Suggestions({ net: { idRed }, members: { matrix, diccionario }, member: { idPersona = 0 } }: Props) {
  const dispatch = useAppDispatch();
  const { busy, submit } = useSubmit();
  // Keyed by suggestion id, with three states: true is accepted, false is rejected, and a missing
  // key is still undecided.
  const [accepted, setAccepted] = useState<ById<boolean>>({});
  // `sugerencias` is nested by group id, then by person id, and holds a list. Only the first entry
  // for this person counts, so a group gives at most one row. With groups 4 and 9 where only 9 has
  // an entry for the person, the empty array for 4 vanishes in `flatMap` and one row remains.
  const rows = Object.entries(matrix?.sugerencias ?? {}).flatMap(([idGrupo, byPerson]) => {
    const first = byPerson?.[idPersona]?.[0];
    return first ? [{ ...first, group: diccionario?.grupos?.[idGrupo]?.nombre ?? '' }] : [];
  });

  async function decide(id: number, accepts: boolean) {
    const answer = accepts ? acceptSuggestInvitation : rejectSuggestInvitation;
    const outcome = await submit(answer({ idRed, idsSugerenciasInvitaciones: id }));
    // The updater form matters: the answer arrives after an await, and building on the `accepted`
    // of the old render could lose another decision made meanwhile.
    if (outcome?.ok) setAccepted((before) => ({ ...before, [id]: accepts }));
    // Runs after a failed answer too, but not when `submit` gives no outcome.
    if (outcome) await dispatch(getMembersMatrix({ idRed }));
  }

  // Compares strictly with true and false, since undefined must lead to the buttons and not to the
  // rejected icon.
  function decision(id: number) {
    if (accepted[id] === true) return <Icon name="check-circle" size={30} color={AppColors.success} />;
    if (accepted[id] === false) return <Icon name="times-circle" size={30} color={AppColors.error} />;
    return (
      <>
        <Button title={t('MSG_aceptar')} color={AppColors.success} onPress={() => decide(id, true)} />
        <Button title={t('MSG_rechazar')} color={AppColors.error} onPress={() => decide(id, false)} />
      </>
    );
  }

  return (
    <View style={AppStyles.container}>
      <List
        data={rows}
        keyExtractor={({ idSugerenciaInvitacion }) => String(idSugerenciaInvitacion)}
        ListEmptyComponent={<NoDataSection message={t('MSG_no_hay_elementos')} />}
        renderItem={({ item: { group, idPersonaSugiere = 0, idSugerenciaInvitacion } }) => (
          <ItemList
            title={group}
            below={
              <>
                <Text style={styles.by}>
                  {t('MSG_ha_sido_sugerido_por_DOSPUNTOS')}{' '}
                  <Text style={styles.name}>{bestUserName(diccionario?.personas?.[idPersonaSugiere])}</Text>
                </Text>
                <View style={styles.decision}>{decision(idSugerenciaInvitacion)}</View>
              </>
            }
          />
        )}
      />
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({
  by: { fontSize: 14, color: AppColors.closeIconColor },
  name: { fontWeight: 'bold' },
  decision: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44, marginTop: 8 },
});
