/*
 * Puts the certificates and the signature image side by side as two tabs and remembers which one
 * is active, starting with the certificates.
 */
import { useState } from 'react';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { t } from '@/i18n';
import { Certificates } from '../components/Certificates';
import { Signature } from '../components/image/Signature';

export function CertificatesWrapperView() {
  // Must match the `id` of one of the pages below.
  const [activeView, setActiveView] = useState('certificates');
  return (
    <TabbedPages
      activeView={activeView}
      onChangeView={setActiveView}
      pages={[
        { id: 'certificates', text: t('MSG_certificados_DE_FIRMA_DIGITAL'), content: <Certificates /> },
        { id: 'sign', text: t('MSG_firma'), content: <Signature /> },
      ]}
    />
  );
}
