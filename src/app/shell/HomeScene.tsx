import { useDeferredValue } from 'react';
import { TabNavigator } from '@/features/home/screens/TabNavigator';
import { useRest } from './loadRest';

/** The middle tab is drawn first; its indicators and the side tabs follow when the rest of the code is in. */
export function HomeScene() {
  const loaded = useRest();
  // A first value has React draw the home twice, which only pays when the rest is in already.
  const rest = useDeferredValue(loaded, loaded && null);
  return (
    <>
      <TabNavigator
        lastActions={rest && <rest.LastActions />}
        indicators={rest && <rest.HomeIndicators />}
        desktop={rest && <rest.IconsDesktop />}
      />
      {rest && <rest.ArrivalChores />}
    </>
  );
}
