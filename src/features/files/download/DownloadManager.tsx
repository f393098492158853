/*
 * Floats a round button over the app while the store asks for it; a tap opens the list of
 * downloads and a drag moves it. `DownloadManager` mounts `FloatingIcon` only for that time, so
 * the button starts in its corner again whenever it reappears. `useDrag` keeps the place in an
 * `Animated.ValueXY`, outside React's state, so a move renders nothing anew.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, PanResponder, StyleSheet, useWindowDimensions } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { ProgressRing } from '@/components/ui/progress/ProgressRing';
import { useInsets } from '@/components/ui/screen/useInsets';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getHeaderHeight } from '@/core/utils/measures';
import { t } from '@/i18n';
import { downloadManagerSlice } from '../downloadManagerSlice';
import { DOWNLOADS_TITLE, DownloadManagerModal } from './DownloadManagerModal';

const SIZE = 60;
const MARGIN = 8;
/** A finger that moves less than this is tapping. */
const DRAG_FROM = 6;

/** Follows the downloads whose screen the person has left. */
export function DownloadManager() {
  return useAppSelector(({ downloadManager }) => downloadManager.showIcon) ? <FloatingIcon /> : null;
}

function FloatingIcon() {
  const dispatch = useAppDispatch();
  const isBusy = useAppSelector(({ downloadManager }) => downloadManager.downloadingFiles.length > 0);
  const [isOpen, setIsOpen] = useState(false);
  // Below the header, whose buttons it would cover.
  const top = useInsets().top + getHeaderHeight() + MARGIN;
  const { position, handlers } = useDrag(top);

  // While a download runs the icon stays, as it is the way back to this list. Otherwise closing
  // the list puts the icon away too.
  function close() {
    setIsOpen(false);
    if (!isBusy) dispatch(downloadManagerSlice.actions.DOWNLOAD_MANAGER_SHOW_ICON({ show: false }));
  }

  const arrow = <Icon name="arrow-down" size={22} color={AppColors.white} />;
  return (
    <>
      <Animated.View {...handlers} style={[styles.place, { top, transform: position.getTranslateTransform() }]}>
        <Touchable
          label={DOWNLOADS_TITLE}
          onPress={() => setIsOpen(true)}
          style={[styles.circle, isBusy && styles.busy]}
        >
          {isBusy ? (
            <ProgressRing label={t('MSG_descargando')} size={SIZE}>
              {arrow}
            </ProgressRing>
          ) : (
            arrow
          )}
        </Touchable>
      </Animated.View>
      {isOpen && <DownloadManagerModal onClose={close} />}
    </>
  );
}

/** From the upper right corner to anywhere in the window, but never out of it. */
function useDrag(top: number) {
  const { width, height } = useWindowDimensions();
  // The pan handlers are made once and would keep the first window size for good, so they read the
  // newest one from this ref.
  const room = useRef({ width, height, top });
  room.current = { width, height, top };
  const [drag] = useState(() => {
    const position = new Animated.ValueXY();
    let rest = { x: 0, y: 0 };
    // Offsets count from the upper right corner, so going left is negative. In a window 400 wide,
    // x runs from 60 + 8 - 400 = -332, at the left edge, to 8, at the right edge. `rest` is where
    // the last drag ended, and only the callers change it.
    const placeAfter = ({ dx, dy }: { dx: number; dy: number }) => ({
      x: Math.max(SIZE + MARGIN - room.current.width, Math.min(rest.x + dx, MARGIN)),
      y: Math.max(-getHeaderHeight(), Math.min(rest.y + dy, room.current.height - room.current.top - SIZE)),
    });
    const { panHandlers } = PanResponder.create({
      // Asks in the capture phase, so a drag is taken from the `Touchable` inside. A move of 4 by
      // 4 is about 5.7 and stays a tap; 5 by 4 is about 6.4 and drags.
      onMoveShouldSetPanResponderCapture(_, gesture) {
        if (Math.hypot(gesture.dx, gesture.dy) <= DRAG_FROM) return false;
        // The drag counts anew from here, and a busy phone may tell of the whole way at once.
        rest = placeAfter(gesture);
        return true;
      },
      onPanResponderGrant: () => position.setValue(rest),
      // Once dragging, the icon does not give the gesture up to another view that asks for it.
      onPanResponderTerminationRequest: () => false,
      onPanResponderMove: (_, gesture) => position.setValue(placeAfter(gesture)),
      onPanResponderEnd(_, gesture) {
        rest = placeAfter(gesture);
      },
    });
    // A drag of no distance, just to apply the limits again. When a window shrinks from 800 to 400
    // wide, an x of -700 becomes -332.
    const stayInside = () => {
      rest = placeAfter({ dx: 0, dy: 0 });
      position.setValue(rest);
    };
    return { position, handlers: panHandlers, stayInside };
  });
  // A window size of 0 is passed over: x would be forced to 68, and the place that the person
  // chose would be lost.
  useEffect(() => {
    if (width && height) drag.stayInside();
  }, [drag, width, height]);
  return drag;
}

const styles = StyleSheet.create({
  place: { position: 'absolute', right: MARGIN, userSelect: 'none' },
  circle: {
    alignItems: 'center',
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    backgroundColor: 'rgba(92, 184, 92, 0.8)',
  },
  busy: { backgroundColor: AppColors.highlightWithOpacity },
});
