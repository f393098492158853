/*
 * Draws the current banner and toast at the top of the window, below its inset. Each window mounts
 * its own copy and all read the same shared lists, so a notice moves to another window as modals
 * open and close.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors, AppFonts } from '@/components/ui/theme';
import { Banner } from './Banner';
import { useIsLocked } from './lock';
import { banners, layers, toasts } from './noticeList';

/** Every modal is a window of its own, so the banner and the toast are drawn by whichever window is on top. */
export function Notices({ layer }: { layer?: string }) {
  const insets = useInsets();
  // The copy outside the modals has no `layer`; with no modal open the last item is also
  // undefined, and the two match.
  const onTop = layers.useItems().at(-1) === layer;
  const banner = banners.useItems().at(-1);
  const [toast] = toasts.useItems();
  const locked = useIsLocked();
  // While locked, notices are hidden but stay in their lists.
  if (locked || !onTop || !(banner || toast)) return null;

  // The key gives a new banner a fresh entrance and drag position.
  return (
    <View style={[styles.notices, { top: insets.top + 8 }]}>
      {banner && <Banner key={banner.key} banner={banner} />}
      {toast && (
        <View role="status" style={styles.toast}>
          <Text style={styles.text}>{toast.text}</Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  notices: { position: 'absolute', left: 8, right: 8, alignItems: 'center', zIndex: 100, pointerEvents: 'box-none' },
  toast: {
    maxWidth: '90%',
    marginTop: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderRadius: 19,
    opacity: 0.8,
    backgroundColor: AppColors.black,
    pointerEvents: 'none',
  },
  text: { ...AppFonts.base, color: AppColors.white, textAlign: 'center' },
});
