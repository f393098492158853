/*
 * Shows a net that holds a poll: its dates, its state, its description and, at the foot, the ways
 * onward. The poll is first read out of the net's own description, and that reading decides
 * whether the server is asked for more. What the server returns is laid over the description, and
 * the state is worked out again from the result. That final state picks the colours, the label and
 * which form button appears.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { BusyCover } from '@/components/ui/BusyCover';
import { pollColors } from '@/components/ui/ColorUtils';
import { Button } from '@/components/ui/controls/Button';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Icon } from '@/components/ui/icons/Icon';
import { Loading } from '@/components/ui/Loading';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useLoadOnce } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { canOpenOnlyForm, isNetOwner } from '@/features/nets/NetUtils';
import { readPoll } from '@/features/nets/packedTexts';
import { t } from '@/i18n';
import { addPoll } from '../actions/writes';
import { openFormPdf } from '../openFormPdf';
import { type PollRecord, pollState } from '../poll';

/**
 * Keyed by what pollState returns, so a new state needs an entry here, in the table of `asks` and
 * in pollColors. The texts are translation keys, which t resolves at render.
 */
const STATES = {
  noIniciada: { text: 'MSG_pendiente', icon: 'clock' },
  enCurso: { text: 'MSG_en_curso', icon: 'spinner' },
  finalizada: { text: 'MSG_terminada', icon: 'check' },
} as const;

export function PollNet({ route }: ScreenProps<'pollNet'>) {
  const { net } = route.params;
  const isOwner = useAppSelector(({ user }) => isNetOwner({ net, user: user.user }));
  const described = readPoll(net.descripcion);
  // A poll not yet started needs no request, a running one is asked for, and a finished one is
  // asked for just for the net's owner.
  const asks = { noIniciada: false, enCurso: true, finalizada: isOwner }[pollState(described)];
  const load = useLoadOnce(asks ? addPoll<PollRecord> : undefined, { idRed: net.idRed });
  const { busy, whileBusy } = useSubmit();

  useHeader({ title: net.nombre });
  // This return must stay below the hooks: leaving earlier would change how many of them run
  // between renders, which React forbids.
  if (load.loading) return <Loading />;

  // Loaded fields win over described ones. With no data the spread adds nothing, so after a failed
  // load the description still shows, with the retry button beneath it.
  const poll: PollRecord = { ...described, ...load.data };
  // Worked out anew because the loaded fields may change it: a poll described as running can turn
  // out finished, and the button must follow.
  const state = pollState(poll);
  const { color, backgroundColor } = pollColors[state];
  // May be undefined. Without it the button to view the form is disabled, as there is no preview,
  // while the one to fill it in follows the poll's own flag and a press does nothing.
  const activity = poll.actividad?.[0];

  return (
    <View style={AppStyles.container}>
      <View style={[styles.band, { backgroundColor }]}>
        <Text style={styles.dates}>{`${poll.fechaInicio} - ${poll.fechaFin}`}</Text>
        <View style={styles.state}>
          <Icon name={STATES[state].icon} solid size={25} color={color} />
          <Text style={[styles.stateText, { color }]}>{t(STATES[state].text)}</Text>
        </View>
      </View>
      <ScrollView contentContainerStyle={styles.description}>
        <HTMLRender text={poll.descripcionEncuesta} />
        {load.failure && (
          <Button type="outline" title={t('MVL_volver_a_intentar')} onPress={load.retry} style={styles.retry} />
        )}
      </ScrollView>
      <FooterScreen>
        {!canOpenOnlyForm(net) && (
          <Button title={t('MSG_abrir_red')} onPress={() => push('timelineNet', { net })} style={styles.button} />
        )}
        {state === 'finalizada' ? (
          <Button
            title={t('MSG_ver_formulario')}
            color={AppColors.success}
            disabled={!activity?.formulario?.preview}
            onPress={() => activity && whileBusy(() => openFormPdf(activity))}
            style={styles.button}
          />
        ) : (
          <Button
            title={t('MSG_rellenar_formulario')}
            color={AppColors.highlight}
            disabled={!poll.sePuedeModificarElFormulario}
            onPress={() => activity && push('form', { activity })}
            style={styles.button}
          />
        )}
      </FooterScreen>
      {busy && <BusyCover />}
    </View>
  );
}

const styles = StyleSheet.create({
  band: { alignItems: 'center', gap: 10, padding: 20 },
  dates: { fontSize: 17, fontWeight: 'bold', color: AppColors.secondary },
  state: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  stateText: { fontSize: 18, fontWeight: 'bold' },
  description: { ...pageColumn, padding: 20 },
  retry: { alignSelf: 'center', marginTop: 24 },
  button: { flexShrink: 1, marginHorizontal: 6 },
});
