/*
 * Lets someone pick a personal state, for themselves or for the person given in the route, and
 * submit it. The rows only change the local choice; nothing is sent until the footer button runs
 * `update`. That first settles whether a disconnection is to be forced, then submits the change
 * and goes back. While it is being submitted the rows are disabled and the button shows as busy.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { GroupedPage, RowGroup } from '@/components/ui/screen/RowGroup';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import type { PersonRecord } from '@/core/records';
import { useMe } from '@/core/store/hooks';
import { bestUserName, getPersonalStatus } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { setPersonalStatus } from '../actions/personalStatus';
import { decideForcing } from '../components/status/decideForcing';
import { StatusRow } from '../components/status/StatusRow';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** Without `currentUser` the signed-in person sets their own state. */
    personalStatus: { currentUser?: PersonRecord } | undefined;
  }
}

/**
 * One screen serves both cases: `person` is whose state changes and `me` is who changes it, and
 * they are the same when the route names nobody.
 */
export function PersonalStatus({ navigation, route }: ScreenProps<'personalStatus'>) {
  const me = useMe();
  const currentUser = route.params?.currentUser;
  const person = currentUser ?? me;
  // Starts on the state in the person's record, turned into a number because the rows compare with
  // `===`. A person without a state gives 0. The initial value is read on the first render, so a
  // record that changes later does not move the choice.
  const [chosen, choose] = useState(Number(person?.estado?.idEstadoPersona ?? 0));
  const { busy: saving, submit } = useSubmit();

  async function update() {
    // Both are needed below: `person` for the id to change, and `me` for the decision on forcing.
    if (!person || !me) return;
    // Undefined means that the update is to be dropped; any other answer, false included, goes on
    // to the request.
    const forzarDesconexion = await decideForcing(chosen, person, me);
    // The question may have stayed open while the session ended.
    if (forzarDesconexion === undefined || !navigation.isFocused()) return;
    const change = { idEstadoPersona: chosen, idPersonaEstado: person.idPersona, forzarDesconexion };
    // Going back is passed as a callback, leaving it to `submit` to decide when it runs.
    await submit(setPersonalStatus(change), () => navigation.goBack());
  }

  // Serves as the visible label and as the accessible name of the radio group; the person's name
  // is added to the visible one alone.
  const label = currentUser ? t('MSG_estado_actual_de') : t('MSG_tu_estado_actual');
  return (
    <>
      <GroupedPage>
        <InfoTextBox
          message={t('MSG_usa_los_estados_personales_para_indicar_a_los_demas_tu_grado_de_disponibilidad')}
          style={styles.info}
        />
        <Text numberOfLines={1} style={styles.label}>
          {label}
          {currentUser && <Text style={styles.name}>{` ${bestUserName(currentUser, { alias: false })}`}</Text>}
        </Text>
        <View role="radiogroup" aria-label={label}>
          <RowGroup>
            {getPersonalStatus().map((status) => (
              <StatusRow
                key={status.idEstadoPersona}
                status={status}
                chosen={status.idEstadoPersona === chosen}
                disabled={saving}
                onChoose={choose}
              />
            ))}
          </RowGroup>
        </View>
      </GroupedPage>
      <FooterScreen confirmBtnText={t('MSG_actualizar')} confirmBtnAction={update} confirmBtnBusy={saving} />
    </>
  );
}

const styles = StyleSheet.create({
  info: { margin: 0, marginBottom: 4 },
  label: { paddingHorizontal: 4, fontSize: 15, color: AppColors.closeIconColor },
  name: { fontWeight: 'bold', color: AppColors.textPrimary },
});
