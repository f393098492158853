/*
 * Shows the switch for biometric access, whose real value lives in the gate state, with a local
 * copy for drawing.
 */
import { useState } from 'react';
import { t } from '@/i18n';
import { switchBiometricAccessOn } from '../../gates/biometricAccess';
import { isActiveFingerprint, setActiveFingerprint } from '../../gates/gateState';
import { SecurityPage } from './SecurityPage';
import { SettingSwitch } from './SettingSwitch';

export function FingerprintConf() {
  const [active, setActive] = useState(isActiveFingerprint);

  // Moves the switch at once, then reads the stored value again: if switching on ends without
  // biometric access active, the switch falls back to off.
  async function change(wanted: boolean) {
    setActive(wanted);
    if (wanted) await switchBiometricAccessOn();
    else setActiveFingerprint({ active: false });
    setActive(isActiveFingerprint());
  }

  return (
    <SecurityPage icon="fingerprint" title={t('MSG_escaner_biometrico')}>
      <SettingSwitch
        label={t('MSG_usar_escaner_biometrico_para_acceder_a_quelva')}
        value={active}
        onValueChange={change}
      />
    </SecurityPage>
  );
}
