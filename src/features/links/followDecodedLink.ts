import { openOutside } from '@/components/ui/outside/openOutside';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { t } from '@/i18n';
import type { DecodedLinkRecord } from './records';

/** This version opens no target inside the app, and says so: a pressed link never seems dead. */
export function followDecodedLink(link: DecodedLinkRecord | undefined) {
  if (link?.urlNewTab) openOutside(link.urlNewTab);
  else void showAlert(t('MVL_seccion_no_disponible'), t('MVL_seccion_no_disponible_DESC'));
}
