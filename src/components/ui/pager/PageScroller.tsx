import {
  Children,
  isValidElement,
  type ReactNode,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import {
  Dimensions,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { clamp } from '@/core/utils/numbers';

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

export interface PageScrollerHandle {
  /** Jumps without animation, and without `onEnd`. */
  scrollToPage: (page: number) => void;
}

interface Props {
  /** One child for each page. With keys, the page in view stays in view when others come and go. */
  children: ReactNode;
  /** The page to show, at first and whenever this changes. */
  page?: number;
  /** Of one page; the pager's own width when left out. */
  width?: number;
  /** A swipe has come to rest on another page. */
  onEnd?: (page: number) => void;
  handleOnScroll?: (event: ScrollEvent) => void;
  /** Kept at the horizontal offset, for a menu's bar or the dots. */
  scrollOffset?: SharedValue<number>;
  /** No swiping; the page still changes from outside. */
  locked?: boolean;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<PageScrollerHandle>;
}

/** Browsers never tell that a scroll has ended: this long without movement, on a page's edge, counts as rest. */
const REST_MS = 100;
const EDGE_TOLERANCE = 2;
const PAGES_AT_HAND = 10;

/** The one pager. A page is mounted when it comes next to the one in view, and then stays mounted. */
export function PageScroller({
  children,
  page,
  width: given,
  onEnd,
  handleOnScroll,
  scrollOffset,
  locked,
  style,
  ref,
}: Props) {
  const [measured, setMeasured] = useState(() => Dimensions.get('window').width);
  const width = given || measured;

  const pages = Children.toArray(children).filter(isValidElement);
  const keys = pages.map(({ key }) => key);
  const within = (index: number) => clamp(index, 0, pages.length - 1);

  const [inView, setInView] = useState(within(page ?? 0));
  const [mounted, setMounted] = useState<typeof keys>([]);
  const arriving = keys.filter((key, index) => Math.abs(index - inView) <= 1 && !mounted.includes(key));
  if (arriving.length > 0) setMounted([...mounted, ...arriving]);

  // Pages far from any that has been seen are only room, since there may be hundreds.
  const seen = keys.flatMap((key, index) => (index === inView || mounted.includes(key) ? [index] : []));
  const first = Math.max(0, (seen[0] ?? 0) - PAGES_AT_HAND);
  const end = (seen.at(-1) ?? 0) + PAGES_AT_HAND + 1;

  const scroller = useRef<ScrollView>(null);
  const resting = useRef({ index: inView, key: keys[inView] });
  const restTimer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const contentWidth = useRef(0);

  const jump = (to: number) => {
    const index = within(to);
    clearTimeout(restTimer.current);
    resting.current = { index, key: keys[index] };
    setInView(index);
    scrollOffset?.set(index * width);
    scroller.current?.scrollTo({ x: index * width, animated: false });
  };
  useImperativeHandle(ref, () => ({ scrollToPage: jump }));

  const keepPlace = useEffectEvent(() => {
    const moved = keys.indexOf(resting.current.key ?? null);
    jump(moved < 0 ? (page ?? resting.current.index) : moved);
  });
  const follow = useEffectEvent((to: number) => to !== resting.current.index && jump(to));
  const arrangement = `${width} ${keys.join()}`;
  useLayoutEffect(() => {
    if (arrangement) keepPlace();
  }, [arrangement]);
  useLayoutEffect(() => {
    if (page !== undefined) follow(page);
  }, [page]);
  useEffect(() => () => clearTimeout(restTimer.current), []);

  // The timer outlives the drawing that set it.
  const latestOnEnd = useRef(onEnd);
  useEffect(() => {
    latestOnEnd.current = onEnd;
  });
  const rest = (x: number) => {
    const index = within(Math.round(x / width));
    if (index === resting.current.index || Math.abs(x - index * width) > EDGE_TOLERANCE) return;
    resting.current = { index, key: keys[index] };
    latestOnEnd.current?.(index);
  };
  const onScroll = (event: ScrollEvent) => {
    // A screen that has just been covered reports the offset 0 in a browser.
    if (event.nativeEvent.layoutMeasurement.width === 0) return;
    const { x } = event.nativeEvent.contentOffset;
    scrollOffset?.set(x);
    handleOnScroll?.(event);
    setInView(within(Math.round(x / width)));
    clearTimeout(restTimer.current);
    restTimer.current = setTimeout(() => rest(x), REST_MS);
  };

  return (
    <ScrollView
      ref={scroller}
      horizontal
      pagingEnabled
      scrollEnabled={!locked}
      bounces={false}
      overScrollMode="never"
      scrollsToTop={false}
      automaticallyAdjustContentInsets={false}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={16}
      onScroll={onScroll}
      onMomentumScrollEnd={({ nativeEvent }) => rest(nativeEvent.contentOffset.x)}
      // A covered screen measures 0 in a browser.
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setMeasured(layout.width)}
      // A jump made before the pages had their width was cut short.
      onContentSizeChange={(total) => {
        if (total !== contentWidth.current) jump(resting.current.index);
        contentWidth.current = total;
      }}
      style={[styles.pager, !!given && { width: given }, style]}
    >
      {first > 0 && <View style={{ width: first * width }} />}
      {pages.slice(first, end).map((content, index) => (
        <View key={content.key} aria-hidden={first + index !== inView} style={[styles.page, { width }]}>
          {mounted.includes(content.key) && content}
        </View>
      ))}
      {end < pages.length && <View style={{ width: (pages.length - end) * width }} />}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  pager: { flex: 1 },
  page: { flexGrow: 1, flexShrink: 1, overflow: 'hidden' },
});
