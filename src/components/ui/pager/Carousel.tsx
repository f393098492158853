/*
 * Shows its children as pages to swipe through, with a row of dots beneath when there is more than
 * one. `PageScroller` writes the shared scroll offset and the dots read it, so they move along
 * with the finger. A swipe is reported once it rests, a tapped dot at once.
 */
import { Children, isValidElement, type ReactNode, useRef } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { ColumnsIndicator } from './ColumnsIndicator';
import { PageScroller, type PageScrollerHandle } from './PageScroller';

interface Props {
  children?: ReactNode;
  initialPage?: number;
  hideIndicators?: boolean;
  /** Of one page; the window's when left out. */
  width?: number | null;
  onPageChange: (page: number) => void;
}

export function Carousel({ children, initialPage = 0, hideIndicators, width: given, onPageChange }: Props) {
  const windowWidth = useWindowDimensions().width;
  const width = given || windowWidth;
  // Fixed at the first render: a later `initialPage` does not move the pager.
  const firstPage = useRef(initialPage).current;
  // Starts where the first page lies, page 2 at width 400 being 800.
  const scrollOffset = useSharedValue(firstPage * width);
  const pager = useRef<PageScrollerHandle>(null);
  const pages = Children.toArray(children).filter(isValidElement);
  // `scrollToPage` does not call `onEnd`, so the page is reported here.
  const turnTo = (page: number) => {
    pager.current?.scrollToPage(page);
    onPageChange(page);
  };
  return (
    <View style={styles.carousel}>
      <PageScroller ref={pager} page={firstPage} width={width} scrollOffset={scrollOffset} onEnd={onPageChange}>
        {pages}
      </PageScroller>
      {!hideIndicators && pages.length > 1 && (
        <ColumnsIndicator columns={pages} scrollOffset={scrollOffset} windowWidth={width} onSelect={turnTo} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ carousel: { flex: 1 } });
