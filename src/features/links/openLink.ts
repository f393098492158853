import { openOutside } from '@/components/ui/outside/openOutside';
import { DONE, type ServerAction } from '@/service/callServer';
import { decodeLink } from './decodeLink';
import { isManageableURL } from './LinksUtils';

/**
 * What a press on a link in anybody's text does. It settles, and `setBusy` ends, when one of the app's own links is
 * open: until then a second press would open it twice.
 */
export const openLink =
  (address: string | undefined, setBusy?: (busy: boolean) => void): ServerAction =>
  async (dispatch) => {
    const url = address?.trim();
    if (!url || url.startsWith('#')) return DONE;
    if (!isManageableURL(url.toLowerCase())) {
      openOutside(url);
      return DONE;
    }
    setBusy?.(true);
    const outcome = await dispatch(decodeLink({ url }));
    setBusy?.(false);
    return outcome;
  };
