/*
 * Keeps the error boundary outermost, so that a failure while rendering the providers also ends in
 * `pageFailure`.
 */
import { ErrorBoundary, pageFailure } from '@/components/ui/screen/ErrorBoundary';
import { Providers } from './Providers';
import { NavigationView } from './shell/NavigationView';

export function AppContainer() {
  return (
    <ErrorBoundary fallback={pageFailure}>
      <Providers>
        <NavigationView />
      </Providers>
    </ErrorBoundary>
  );
}
