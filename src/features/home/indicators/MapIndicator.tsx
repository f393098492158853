/*
 * Loads the results of the current poll and offers a button to the island selector, shaking it
 * once if the results come back empty. The poll's id comes from the store, and without one nothing
 * is drawn.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { getVotingResults } from '@/features/quizzes/actions';
import { t } from '@/i18n';
import { animationDriver } from '@/platform/animationDriver';
import { IconHome } from '../components/IconHome';

const SHAKE_MS = 1350;
const SWINGS = [0, 1, 2, 3, 4, 5, 6, 7, 8];
/**
 * The turning points fall at 75, 225 and so on to 1275, alternating between -10 and 10, and the
 * shift is 0 at both ends. Input and output must stay equally long.
 */
const SHAKE = {
  inputRange: [0, ...SWINGS.map((swing) => 75 + 150 * swing), SHAKE_MS],
  outputRange: [0, ...SWINGS.map((swing) => (swing % 2 ? 10 : -10)), 0],
};

/** Leads to the poll about the day's picture, and shakes while that has no results. */
export function MapIndicator() {
  const idVotacion = useAppSelector(({ voting }) => voting.idVotacion);
  const { loading, failure, data } = useLoad(getVotingResults, { idVotacion });
  const [elapsed] = useState(() => new Animated.Value(0));
  // Missing data counts as empty, but only once loading has ended without a failure.
  const beckons = !loading && !failure && Object.keys(data ?? {}).length === 0;
  useEffect(() => {
    if (!beckons) return;
    const config = { toValue: SHAKE_MS, delay: 500, duration: SHAKE_MS, easing: Easing.linear };
    const shake = Animated.timing(elapsed, { ...config, ...animationDriver });
    shake.start();
    return shake.stop;
  }, [beckons, elapsed]);

  // Placed after the hooks, which must run on every render.
  if (!idVotacion) return null;
  return (
    <IconHome
      label={t('MSG_encuesta_quelva')}
      name="location-question"
      bgColor={AppColors.link}
      disabled={loading}
      shift={elapsed.interpolate(SHAKE)}
      onPress={() => push('islandsSelector')}
    />
  );
}
