import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { explainFailure } from '@/components/ui/overlays/failures';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { ProgressBar } from '@/components/ui/progress/ProgressBar';
import { useLoadOnce } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { getStore } from '@/core/store/store';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { Pulse } from '@/platform/Pulse';
import type { Failure } from '@/service/ServiceFailure';
import { psd2GetMoves } from '../actions/netServices';
import { cryptedPass } from '../passwords';

/** The server reports 100 % a moment before the last movements can be read. */
const SETTLING_MS = 1500;

type Props = { idRed: Id; passwordDeCifrado: string; onEnd: (end: Failure | 'done') => void; onCancel: () => void };

function ProgressModal({ idRed, passwordDeCifrado, onEnd, onCancel }: Props) {
  const { data: idDesatendido, loading, failure } = useLoadOnce(psd2GetMoves, { idRed, passwordDeCifrado });
  const pushed = useAppSelector(({ unattendedProcess }) => unattendedProcess.progress[idDesatendido ?? ''] ?? 0);
  // An answer that names no process has left nothing to wait for.
  const progress = loading || failure || idDesatendido ? pushed : 100;
  const end = useEffectEvent(onEnd);

  useEffect(() => {
    if (failure) end(failure);
    if (progress < 100) return;
    const timer = setTimeout(() => end('done'), SETTLING_MS);
    return () => clearTimeout(timer);
  }, [failure, progress]);

  const title = t('MSG_obteniendo_informacion_de_su_entidad_financiera');
  return (
    // The system's back does nothing here: only the button gives the wait up.
    <AppModal label={title} onClose={() => undefined}>
      <HeaderModal title={title} />
      <View style={styles.body}>
        <Text style={styles.info}>{`${title}\n${t('MSG_esta_accion_podria_tardar_mas_de_un_minuto')}`}</Text>
        <View style={styles.picture}>
          <Pulse active>
            <Icon name="piggy-bank" light size={80} color={AppColors.redFinanciera} />
          </Pulse>
        </View>
        <ProgressBar
          label={title}
          color={AppColors.success}
          trackColor={AppColors.sidebarHeaderSection}
          progress={progress / 100}
        />
        <Button type="outline" color={AppColors.buttonCancel} title={t('MSG_cancelar')} onPress={onCancel} />
      </View>
    </AppModal>
  );
}

const blamesPassword = ({ text }: Failure) =>
  text.includes('cifrado incorrecta') || text.includes(t('MSG_la_contrasena_es_incorrecta'));

/** Has the server fetch the bank's movements, and shows its progress. Any other failure is told and counts as done. */
export async function synchronize(idRed: Id, passwordDeCifrado: string, signal?: AbortSignal) {
  const end = await openOverlay<Failure | 'done'>(
    ({ resolve, dismiss }) => (
      <ProgressModal idRed={idRed} passwordDeCifrado={passwordDeCifrado} onEnd={resolve} onCancel={dismiss} />
    ),
    { signal },
  );
  if (end === 'done') return end;
  if (!end || end.kind === 'cancelled' || isInvalidTokenError(end)) return 'cancelled';
  // The server's words for a wrong password count as technical, and would be told as "try again later".
  const isWrong = blamesPassword(end);
  await showAlert(t('MSG_atencion'), isWrong ? t('MSG_la_contrasena_es_incorrecta') : explainFailure(end));
  return isWrong ? 'wrongPassword' : 'done';
}

/** Before a financial net's timeline is refreshed. False when the person gave the wait up. */
export async function synchronizeFinancialNet({ idRed }: { idRed: Id }) {
  const password = cryptedPass(getStore().getState(), { idRed });
  return !password || (await synchronize(idRed, password)) !== 'cancelled';
}

const styles = StyleSheet.create({
  body: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 28, paddingHorizontal: 20, paddingBottom: 60 },
  info: { fontSize: 16, lineHeight: 24, fontWeight: 'bold', textAlign: 'center', color: AppColors.textPrimary },
  picture: { height: 150, justifyContent: 'center' },
});
