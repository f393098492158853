import { Providers } from './Providers';
import { NavigationView } from './shell/NavigationView';

export function AppContainer() {
  return (
    <Providers>
      <NavigationView />
    </Providers>
  );
}
