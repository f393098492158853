/*
 * Shows a banner below the top inset once the network report in the store has counted as offline
 * for a second. One effect turns reports into the `shown` flag: an online report hides the banner
 * at once, an offline one starts a timer that shows it. The timer is kept in a ref, so a later run
 * of the effect can cancel what an earlier one started.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { isOnline } from './useAppWatches';

const SHOW_DELAY_MS = 1000;

export function NetworkStatus() {
  const report = useAppSelector((state) => state.app.networkStatus);
  const stamp = useAppSelector((state) => state.app.networkStatusUpdated);
  const [shown, setShown] = useState(false);
  const pendingShow = useRef<ReturnType<typeof setTimeout>>(undefined);
  const { top } = useSafeAreaInsets();

  // A change of foreground clears the report; the banner then keeps its state, also a pending one.
  useEffect(() => {
    if (!report || !stamp) return;
    // Each report that gets this far restarts the wait: offline at 0 ms and again at 600 ms shows
    // the banner at 1600 ms.
    clearTimeout(pendingShow.current);
    if (isOnline(report)) setShown(false);
    else pendingShow.current = setTimeout(() => setShown(true), SHOW_DELAY_MS);
  }, [report, stamp]);

  // Unmounting has an effect of its own, because a cleanup in the one above would also cancel the
  // pending banner when the report is merely cleared.
  useEffect(() => () => clearTimeout(pendingShow.current), []);

  if (!shown) return null;
  return (
    <View role="alert" testID="network-banner" style={[styles.banner, { top }]}>
      <Icon name="wifi-slash" size={14} color={AppColors.white} />
      <Text style={styles.text}>{t('MVL_compruebe_si_tiene_conexion_a_internet')}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    position: 'absolute',
    left: 0,
    right: 0,
    zIndex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    paddingHorizontal: 10,
    paddingVertical: 2,
    opacity: 0.8,
    backgroundColor: AppColors.error,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.error,
    pointerEvents: 'none',
  },
  text: { color: AppColors.white, fontSize: 11 },
});
