import { showAlert } from '@/components/ui/overlays/showAlert';
import type { PersonRecord } from '@/core/records';
import { isPersonalStatusDigitalDisconnect, isSameUser } from '@/core/utils/UserUtils';
import { t } from '@/i18n';

const EXPLANATION = [
  'La forma "automática" le desconectará automáticamente según su horario personal.',
  'La forma "forzada" lo hará hasta que se cambie manualmente',
].join('\n');

/** Whether the chosen state is a disconnection that holds until changed by hand. Undefined: the person backed out. */
export async function decideForcing(chosen: number, person: PersonRecord, me: PersonRecord) {
  if (!isPersonalStatusDigitalDisconnect(chosen)) return false;
  if (!isSameUser(person, me)) return true;

  const { idDDHorario, pospuesta } = me.desconexionDigital ?? {};
  const alreadyForced = isPersonalStatusDigitalDisconnect(me.estado?.idEstadoPrevio);
  if (!idDDHorario || !pospuesta || alreadyForced) return false;

  const pressed = await showAlert(
    '¿Qué tipo de desconexión quieres realizar?',
    EXPLANATION,
    [{ text: 'Desconexión automática' }, { text: 'Desconexión forzada' }, { text: t('MSG_cancelar'), style: 'cancel' }],
    { cancelable: false },
  );
  return pressed === 0 || pressed === 1 ? pressed === 1 : undefined;
}
