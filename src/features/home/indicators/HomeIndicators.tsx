/*
 * Lays the floating extras over the home tab: the cat, the countdown, the round buttons, the
 * last-access card and the beta ribbon. `useIndicatorPlaces` supplies the positions, while the
 * user record decides what is rendered. The map button and the access card are keyed by person, so
 * a change of user mounts them afresh instead of carrying over their local state.
 */
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors } from '@/components/ui/theme';
import { AppConfig } from '@/core/AppConfig';
import { getStackRoutes } from '@/core/navigation/navigation';
import { useMe } from '@/core/store/hooks';
import { canSeeWidgets } from '@/core/utils/UserUtils';
import { Countdown } from '@/features/countdown/Timer';
import { isIOS } from '@/platform/os';
import { DOCK_WIDTH } from '../dock/Dock';
import { CatAnimation } from './CatAnimation';
import { InfoLogin } from './InfoLogin';
import { MapIndicator } from './MapIndicator';
import { MoviePhraseModal } from './MoviePhraseModal';
import { useIndicatorPlaces } from './places';

/**
 * Typed as unknown so that `includes` accepts an undefined id: without a user there is no match
 * and no cat.
 */
const CAT_ENVIRONMENTS: unknown[] = [1, 412];
const CAT_DELAY_MS = 2000;

/** It comes only in even minutes, and to nobody who has opened something by then. */
function Cat() {
  const { bottom } = useInsets();
  const [shown, setShown] = useState(false);
  // Kept stable because the animation restarts its timing whenever `onClose` changes.
  const hide = useCallback(() => setShown(false), []);
  useEffect(() => {
    // The test is made once per mount, when the delay ends. At 10:04 with one route on the stack
    // the cat appears; at 10:05 it does not, and nothing tries again until the next mount.
    const timer = setTimeout(
      () => setShown(new Date().getMinutes() % 2 === 0 && getStackRoutes().length === 1),
      CAT_DELAY_MS,
    );
    // Without this, leaving within two seconds would still run the check.
    return () => clearTimeout(timer);
  }, []);
  return shown && <CatAnimation bottom={isIOS ? bottom : 50} onClose={hide} />;
}

/** Reminds developers and bosses that this is the test environment. */
function BetaMsgIndicator({ idPersona = 0 }: { idPersona?: number }) {
  const { env, idsUsersDevelopers, idsUsersBoss } = AppConfig;
  // The ribbon needs both the BETA environment and an id in one of the two lists. A missing id is
  // looked up as 0.
  if (env !== 'BETA' || ![...idsUsersDevelopers, ...idsUsersBoss].includes(idPersona)) return null;
  return (
    <View style={styles.ribbon}>
      <Text style={styles.beta}>BETA</Text>
      <Text style={styles.beta}>BETA</Text>
    </View>
  );
}

/** Everything on the home tab that can wait for the rest of the code. */
export function HomeIndicators() {
  const user = useMe();
  const places = useIndicatorPlaces();
  return (
    <>
      {CAT_ENVIRONMENTS.includes(user?.entorno?.idEntorno) && <Cat />}
      <Countdown style={[places.timer, styles.timer]} />
      {canSeeWidgets(user) && (
        <>
          <View style={places.map}>
            <MapIndicator key={user?.idPersona} />
          </View>
          <View style={places.movie}>
            <MoviePhraseModal />
          </View>
          <View style={places.login}>
            {user?.datosLogin && <InfoLogin key={user.idPersona} loginData={user.datosLogin} />}
          </View>
        </>
      )}
      <BetaMsgIndicator idPersona={user?.idPersona} />
    </>
  );
}

const styles = StyleSheet.create({
  // Its content keeps clear of the dock and of the indicators, which lie over the band.
  timer: { paddingLeft: DOCK_WIDTH + 5, paddingRight: 60, backgroundColor: AppColors.darkGrayWithOpacityTimer },
  ribbon: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 25,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: DOCK_WIDTH + 20,
    paddingRight: 20,
    backgroundColor: `${AppColors.warning}80`,
  },
  beta: { fontSize: 12, color: AppColors.white },
});
