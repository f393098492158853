/*
 * Gathers the password, two-factor and biometric settings as tabs, starting with the password. The
 * sensor is looked up once on mount, and the answer decides about its tab.
 */
import { useEffect, useState } from 'react';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { t } from '@/i18n';
import { ChangePassword } from '../components/security/ChangePassword';
import { DoubleAuthenticationFactor } from '../components/security/DoubleAuthenticationFactor';
import { FingerprintConf } from '../components/security/FingerprintConf';
import { isSensorAvailable } from '../gates/isSensorAvailable';

export function Security() {
  const [activeView, setActiveView] = useState('password');
  // Undefined while the lookup runs, which keeps the tab but leaves it empty; true fills it and
  // false removes it.
  const [hasSensor, setHasSensor] = useState<boolean>();
  useEffect(() => void isSensorAvailable().then(setHasSensor), []);

  const sensor = { id: 'biometricScanner', text: t('MSG_sensor'), content: hasSensor && <FingerprintConf /> };
  const pages = [
    { id: 'password', text: t('MSG_contrasena'), content: <ChangePassword /> },
    { id: 'doubleFactor', text: '2FA', content: <DoubleAuthenticationFactor /> },
    ...(hasSensor === false ? [] : [sensor]),
  ];
  return <TabbedPages pages={pages} activeView={activeView} onChangeView={setActiveView} />;
}
