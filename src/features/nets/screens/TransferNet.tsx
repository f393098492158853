/*
 * Offers a net to one of its members. The user searches the members, marks one and confirms with a
 * password, after which an invitation to take the net over is sent. The chosen person is kept
 * apart from the search, so changing the search text does not lose the choice.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { useSearch } from '@/components/ui/select/useSearch';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { CheckRow } from '@/containers/picker/CheckRow';
import { describePerson } from '@/containers/picker/PersonRow';
import { PickerList } from '@/containers/picker/PickerList';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { bestUserName, findUsers, isSameUser } from '@/core/utils/UserUtils';
import { confirmWithPassword } from '@/features/session/password/PasswordConfirmationModal';
import { t } from '@/i18n';
import { transferNetInvitation } from '../actions/invitations';
import { useNetMembers } from '../components/members/useNetMembers';

/**
 * Given both to the list and to its rows, which have to agree on the height.
 */
const ROW_HEIGHT = 60;
/**
 * A constant, so that useSearch receives the same array on each render while the members are still
 * missing; a literal in the call would be a new one every time.
 */
const NOBODY: PersonRecord[] = [];

export function TransferNet({ route }: ScreenProps<'transferNet'>) {
  const { net } = route.params;
  const { load, members } = useNetMembers(net);
  const { text, search, query, found } = useSearch(members ?? NOBODY, findUsers);
  const [chosen, setChosen] = useState<PersonRecord>();
  const { busy, submit } = useSubmit();

  // Runs from the footer button, which stays disabled until someone is chosen, so chosen is set by
  // then.
  async function transfer() {
    const infoComponent = (
      <Text style={styles.info}>
        {t('MSG_transferir_la_red_a')} <Text style={styles.name}>{bestUserName(chosen)}</Text>
      </Text>
    );
    // Turning the prompt down ends here, with nothing sent and the choice still marked.
    if (!(await confirmWithPassword({ infoComponent }))) return;
    const offer = { idRed: net.idRed, idEntornoRed: net.entorno?.idEntorno, idPersonaPara: chosen?.idPersona };
    // The alert is shown only after the request succeeds, and the screen closes when its button is
    // pressed. The wording speaks of a request: the transfer is not complete at this point.
    await submit(transferNetInvitation(offer), () =>
      showAlert('', t('MSG_la_solicitud_de_transferencia_se_ha_realizado_con_exito'), [
        { text: t('MSG_aceptar'), onPress: goBack },
      ]),
    );
  }

  // Missing members mean that the load is pending or failed, while an empty list means a net with
  // nobody to choose. The test is on members and not on found, so a search without hits stays in
  // PickerList instead of claiming that the net is empty.
  return (
    <View style={AppStyles.container}>
      <SearchQuelva searchText={text} handleSearch={search} />
      {!members ? (
        <NotLoaded load={load} icon="users" failureText={t('MVL_no_se_han_podido_cargar_los_integrantes')} />
      ) : members.length ? (
        <PickerList
          items={found}
          query={query}
          rowHeight={ROW_HEIGHT}
          keyExtractor={({ idPersona }) => String(idPersona)}
          ListFooterComponent={ListFinalMark}
          renderItem={({ item }) => (
            <CheckRow
              {...describePerson(item)}
              single
              lines={[]}
              height={ROW_HEIGHT}
              checked={isSameUser(item, chosen)}
              onPress={() => setChosen(item)}
            />
          )}
        />
      ) : (
        <EmptyState icon="users" title={t('MSG_no_hay_integrantes')} />
      )}
      <FooterScreen confirmBtnText={t('MSG_aceptar')} confirmBtnAction={transfer} confirmBtnDisabled={!chosen} />
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({
  info: { fontSize: 16, fontWeight: 'bold', textAlign: 'center', color: AppColors.textPrimary },
  name: { color: AppColors.link },
});
