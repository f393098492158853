import type { CloseApp } from './closeApp';
import { expose } from './twins';

export type CloseAppTwin = { closed: boolean };

const twin = expose('closeApp', { closed: false });

/** A page cannot close its own tab. */
export const closeApp: CloseApp = () => {
  twin.closed = true;
};
