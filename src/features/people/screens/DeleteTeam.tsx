/*
 * Asks what should happen to the members' access to the networks, and then deletes the team. The
 * team comes from the navigation parameters, and the accept button stays disabled until an answer
 * is chosen. After a successful deletion the screen closes and the list of teams is fetched again.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors, pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch } from '@/core/store/hooks';
import { t } from '@/i18n';
import { deleteTeam, getTeams } from '../actions/teams';
import { TeamIcon } from '../components/teams/TeamIcon';
import type { TeamRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    deleteTeam: { team: TeamRecord };
  }
}

/**
 * The question is whether to keep the members, so the flag runs the other way: 'yes' sends
 * `borrarEnCascada: false` and 'no' sends true.
 */
const ANSWERS = [
  { id: 'yes', name: t('MSG_si_recomendado'), borrarEnCascada: false },
  { id: 'no', name: t('MSG_no'), borrarEnCascada: true },
];

export function DeleteTeam({ navigation, route }: ScreenProps<'deleteTeam'>) {
  const dispatch = useAppDispatch();
  const { team } = route.params;
  const [answer, setAnswer] = useState<(typeof ANSWERS)[number]>();
  const { busy: deleting, submit } = useSubmit();
  // A team without a list of members counts as 0 and takes the template text; only exactly 1 has a
  // text of its own.
  const num = team.integrantes?.length ?? 0;

  async function ask() {
    const chosen = await chooseOption(ANSWERS);
    // Closing the sheet without choosing keeps the earlier answer.
    if (chosen) setAnswer(chosen);
  }

  async function accept() {
    if (!answer) return;
    // Looks at the screen beneath this one. If it is 'team', both are popped, because that screen
    // would show a team that no longer exists; from the list, as in [teams, deleteTeam], one is
    // enough.
    const leave = () => navigation.pop(navigation.getState().routes.at(-2)?.name === 'team' ? 2 : 1);
    const outcome = await submit(
      deleteTeam({ idEquipo: team.idEquipo, borrarEnCascada: answer.borrarEnCascada }),
      leave,
    );
    // Not awaited: the deletion is already done, and the list can refresh after the screen has
    // gone. A failed deletion skips it.
    if (outcome?.ok) void dispatch(getTeams());
  }

  return (
    <>
      <ScrollView>
        <View style={styles.page}>
          <View style={styles.summary}>
            <TeamIcon size={80} iconName={team.icono} color={team.color} />
            <Text style={styles.title}>
              {t('MSG_eliminar_equipo')}: <Text style={styles.name}>{team.nombre}</Text>
            </Text>
            <Text style={styles.members}>
              {t(num === 1 ? 'MVL_este_equipo_tiene_un_integrante' : 'TEMPLATE_este_equipo_tiene_X_integrantes', {
                num,
              })}
            </Text>
          </View>
          <SelectForm
            id="mantenerIntegrandes"
            label={t('MSG_mantener_a_los_integrantes_en_las_redes_PREGUNTA')}
            selectedItemValue={answer?.name}
            disabled={deleting}
            handleOpenSelect={ask}
          />
        </View>
      </ScrollView>
      <FooterScreen
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={() => navigation.goBack()}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={accept}
        confirmBtnDisabled={!answer}
        confirmBtnBusy={deleting}
      />
    </>
  );
}

const styles = StyleSheet.create({
  page: { ...pageColumn, padding: 10 },
  summary: { alignItems: 'center', gap: 10, padding: 10, marginBottom: 24 },
  title: { fontSize: 18, textAlign: 'center', color: AppColors.secondary },
  name: { fontWeight: 'bold' },
  members: { fontSize: 15, color: AppColors.closeIconColor },
});
