import { openOutside } from '@/components/ui/outside/openOutside';
import type { Thunk } from '@/core/store/store';
import { decodeLink } from './decodeLink';
import { isManageableURL } from './LinksUtils';

/** What a press on a link in anybody's text does. `setBusy` is on while one of the app's own links is opening. */
export const openLink =
  (address: string | undefined, setBusy?: (busy: boolean) => void): Thunk =>
  (dispatch) => {
    const url = address?.trim();
    if (!url || url.startsWith('#')) return;
    if (!isManageableURL(url.toLowerCase())) return openOutside(url);
    setBusy?.(true);
    void dispatch(decodeLink({ url })).then(() => setBusy?.(false));
  };
