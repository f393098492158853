/*
 * Shows the switch for the second factor and, while it is on, the linked devices. Both facts live
 * in the store and are loaded separately when the screen opens, so either can be missing without
 * the other. A change needs the password first, then goes to the server while the switch already
 * shows the wanted position.
 */
import { useState } from 'react';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { type Load, useLoad } from '@/components/ui/screen/useLoad';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { activeDesactiveDoubleFactor, getDoubleFactor, getDoubleFactorDevices } from '../../actions/doubleFactor';
import { confirmWithPassword } from '../../password/PasswordConfirmationModal';
import { LinkedDevices } from './LinkedDevices';
import { SecurityPage } from './SecurityPage';
import { SettingSwitch } from './SettingSwitch';

const WHY_ON =
  'MSG_para_activar_el_doble_factor_de_autentificacion_es_necesario_que_lo_confirme_introduciendo_su_contrasena_de_quelva';
const WHY_OFF =
  'MSG_para_desactivar_el_doble_factor_de_autentificacion_es_necesario_que_lo_confirme_introduciendo_su_contrasena_de_Quelva';

export function DoubleAuthenticationFactor() {
  const dispatch = useAppDispatch();
  const onServer = useAppSelector(({ user }) => user.hasDoubleFactor);
  const devices = useAppSelector(({ user }) => user.doubleFactorDevices);
  const stateLoad = useLoad(getDoubleFactor);
  const devicesLoad = useLoad(getDoubleFactorDevices);
  /** What is being sent shows at once. */
  const [sent, setSent] = useState<boolean>();
  // The value being sent wins, even when it is false: with true in the store and false on its way,
  // the switch shows off. Null means that the state has not been loaded.
  const shown = sent ?? onServer;

  function reload() {
    stateLoad.retry();
    devicesLoad.retry();
  }

  async function change(active: boolean) {
    // A cancelled confirmation ends here, before sent is set, so the switch never moves.
    if (!(await confirmWithPassword({ infoText: t(active ? WHY_ON : WHY_OFF) }))) return;
    setSent(active);
    const outcome = await dispatch(activeDesactiveDoubleFactor({ active }));
    // Hands the switch back to the store, so after a failure it returns to the stored value.
    setSent(undefined);
    // The device list is shown only while the factor is on, so only switching on loads it again.
    if (outcome.ok) return void (active && devicesLoad.retry());
    // Without an answer the change may have been made all the same.
    if (outcome.failure.kind === 'noAnswer') reload();
  }

  // Stands in for whichever part is missing. Its retry loads both parts, even if just one failed,
  // so they describe the same moment.
  const missing = ({ failure }: Load) => (
    <NotLoaded
      load={{ failure, retry: reload }}
      icon="key"
      failureText={t('MVL_no_se_ha_podido_cargar_el_doble_factor')}
    />
  );

  return (
    <SecurityPage icon="key" title={t('MSG_doble_factor_de_autentificacion')}>
      {shown === null ? (
        missing(stateLoad)
      ) : (
        <SettingSwitch
          label={t('MSG_activar_doble_factor_de_autentificacion')}
          value={shown}
          disabled={sent !== undefined}
          onValueChange={change}
        />
      )}
      {shown && (devices ? <LinkedDevices devices={devices} /> : missing(devicesLoad))}
    </SecurityPage>
  );
}
