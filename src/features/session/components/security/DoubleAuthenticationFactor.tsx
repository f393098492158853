import { useState } from 'react';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { type Load, useLoad } from '@/components/ui/screen/useLoad';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { activeDesactiveDoubleFactor, getDoubleFactor, getDoubleFactorDevices } from '../../actions/doubleFactor';
import { PasswordConfirmationModal } from '../../password/PasswordConfirmationModal';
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
  const [change, setChange] = useState<{ active: boolean; stage: 'confirming' | 'sending' }>();
  const sending = change?.stage === 'sending';
  const shown = sending ? change.active : onServer;

  function reload() {
    stateLoad.retry();
    devicesLoad.retry();
  }

  async function send(active: boolean) {
    setChange({ active, stage: 'sending' });
    const outcome = await dispatch(activeDesactiveDoubleFactor({ active }));
    setChange(undefined);
    if (outcome.ok) return void (active && devicesLoad.retry());
    // Without an answer the change may have been made all the same.
    if (outcome.failure.kind === 'noAnswer') reload();
  }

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
          disabled={sending}
          onValueChange={(active) => setChange({ active, stage: 'confirming' })}
        />
      )}
      {shown && (devices ? <LinkedDevices devices={devices} /> : missing(devicesLoad))}
      <PasswordConfirmationModal
        show={change?.stage === 'confirming'}
        infoText={t(change?.active ? WHY_ON : WHY_OFF)}
        handleLoginSuccess={() => change && send(change.active)}
        onCloseModal={() => setChange(undefined)}
      />
    </SecurityPage>
  );
}
