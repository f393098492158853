import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { checkBiomtricPermission } from '@/core/utils/permissions';
import { t } from '@/i18n';
import { isIOS } from '@/platform/os';
import { askPin } from './askPin';
import { setActiveFingerprint } from './gateState';
import { isSensorAvailable } from './isSensorAvailable';

/** Asks for the permission and, on iOS, for the PIN that stands in for the sensor. Stores the setting either way. */
export async function switchBiometricAccessOn(): Promise<'on' | 'notPermitted' | 'noPin'> {
  const permitted = (await checkBiomtricPermission()) === 'granted';
  const active = permitted && (!isIOS || (await askPin('set')) === 'done');
  setActiveFingerprint({ active });
  if (active) return 'on';
  return permitted ? 'noPin' : 'notPermitted';
}

/** The question that follows a sign-in on a phone with a sensor. */
export async function offerBiometricAccess() {
  if (!(await isSensorAvailable())) return;
  const wanted = await confirm(
    t('MSG_atencion'),
    t('MSG_quiere_usar_sus_datos_biometricos_para_acceder_a_quelva_PREGUNTA'),
    { acceptText: t('MSG_usar_datos_biometricos'), cancelText: t('MSG_cancelar'), cancelable: false },
  );
  if (!wanted || (await switchBiometricAccessOn()) !== 'noPin') return;
  await showAlert(
    t('MSG_atencion'),
    t(
      'MSG_no_se_ha_activado_el_acceso_a_quelva_con_sus_datos_biometricos_puede_activarlo_desde_la_seccion_de_seguridad_en_su_perfil',
    ),
    [{ text: t('MSG_continuar') }],
  );
}
