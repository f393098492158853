import { createContext } from 'react';

/** How the text's links open. Without it links and pictures take no press, which then reaches what lies around. */
export const PressContext = createContext<((address: string) => void) | undefined>(undefined);
