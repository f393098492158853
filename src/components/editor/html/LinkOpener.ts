import { createContext } from 'react';
import { openOutside } from '../../ui/outside/openOutside';

/** What a press on a link does. `setBusy` is on while the address is looked up. */
export const LinkOpener = createContext<(address: string, setBusy: (busy: boolean) => void) => void>(openOutside);
