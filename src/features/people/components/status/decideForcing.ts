/*
 * Works out whether a status change needs to be a forced disconnection, asking the person only
 * when both kinds are possible.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import type { PersonRecord } from '@/core/records';
import { isPersonalStatusDigitalDisconnect, isSameUser } from '@/core/utils/UserUtils';
import { t } from '@/i18n';

const EXPLANATION = [t('MVL_la_forma_automatica_le_desconectara'), t('MVL_la_forma_forzada_lo_hara')].join('\n');

/** Whether the chosen state is a disconnection that holds until changed by hand. Undefined: the person backed out. */
export async function decideForcing(chosen: number, person: PersonRecord, me: PersonRecord) {
  if (!isPersonalStatusDigitalDisconnect(chosen)) return false;
  // For somebody else there is no question: the disconnection is forced.
  if (!isSameUser(person, me)) return true;

  const { idDDHorario, pospuesta } = me.desconexionDigital ?? {};
  const alreadyForced = isPersonalStatusDigitalDisconnect(me.estado?.idEstadoPrevio);
  // Without a schedule, without a postponement, or with a disconnection as the previous state, it
  // answers false and shows no alert.
  if (!idDDHorario || !pospuesta || alreadyForced) return false;

  const pressed = await showAlert(
    t('MVL_que_tipo_de_desconexion_quieres_realizar_PREGUNTA'),
    EXPLANATION,
    [
      { text: t('MVL_desconexion_automatica') },
      { text: t('MVL_desconexion_forzada') },
      { text: t('MSG_cancelar'), style: 'cancel' },
    ],
    { cancelable: false },
  );
  // The answer is the button's position: 0 gives false, 1 gives true, and 2, the cancel button,
  // gives undefined.
  return pressed === 0 || pressed === 1 ? pressed === 1 : undefined;
}
