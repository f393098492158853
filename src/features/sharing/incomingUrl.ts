/*
 * Sorts an address into one of two paths or drops it. A link of the app goes to `decodeLink`; a
 * data link carries encoded JSON after a fixed prefix, and opens its activity only if it names the
 * person who is signed in.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import type { Thunk } from '@/core/store/store';
import { decodeURIComponentSafe } from '@/core/utils/addresses';
import { decodeLink, openEntity } from '@/features/links/decodeLink';
import { isManageableURL } from '@/features/links/LinksUtils';
import { t } from '@/i18n';

const DATA_LINK = 'quelvaapp://quelva?data=';
const OTHER_PERSON = t('MVL_accion_no_disponible_porque_el_usuario');

/**
 * Text that isn't JSON and the JSON value `null` both give undefined, which the handler drops
 * silently.
 */
function parseData(text: string): { idPersona?: unknown; idActividad?: unknown } | undefined {
  try {
    return JSON.parse(decodeURIComponentSafe(text)) ?? undefined;
  } catch {
    return undefined;
  }
}

/** An address that another app has sent. Anything but the app's own links and its data link is ignored. */
export const handleShareUrl =
  (url: string): Thunk =>
  (dispatch, getState) => {
    if (isManageableURL(url)) return void dispatch(decodeLink({ url }));
    const data = url.startsWith(DATA_LINK) && parseData(url.slice(DATA_LINK.length));
    if (!data) return;
    // A strict comparison of numbers: the text "12" doesn't match person 12. With no user the
    // right side is NaN, which equals nothing, so the alert shows.
    if (data.idPersona !== Number(getState().user.user?.idPersona)) {
      void showAlert(t('MSG_atencion'), OTHER_PERSON, undefined, { cancelable: false });
    } else if (/^[1-9]\d*$/.test(String(data.idActividad))) {
      // Reached by 12 or "12" alike, but not by 0, "012" or 1.5, which do nothing.
      showToast(t('MVL_abriendo_actividad'), 3000);
      void dispatch(openEntity({ tipo: 'actividad', idActividad: Number(data.idActividad) }));
    }
  };
