/*
 * Hands the function that shows an action sheet to the components below through a context, and
 * throws for a caller outside the provider.
 */
import { createContext, type ReactNode, useContext } from 'react';
import { showActionSheetWithOptions } from './showActionSheet';

/**
 * Made once for the module, so the context's value never changes and causes no drawing of its
 * readers.
 */
const sheet = { showActionSheetWithOptions };
const SheetContext = createContext<typeof sheet | undefined>(undefined);

/** The sheet itself is drawn by `OverlayHost`, above whatever is open. */
export function QuelvaBottomSheetProvider({ children }: { children: ReactNode }) {
  return <SheetContext value={sheet}>{children}</SheetContext>;
}

export function useQuelvaBottomSheetContext() {
  const value = useContext(SheetContext);
  if (!value) throw new Error('useQuelvaBottomSheetContext must be used within a QuelvaBottomSheetProvider');
  return value;
}
