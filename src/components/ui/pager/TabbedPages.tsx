import { Fragment, type ReactNode, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { AppStyles } from '../theme';
import { MenuHorizontal } from './MenuHorizontal';
import type { ViewEntry } from './MenuItem';
import { PageScroller } from './PageScroller';

export interface TabbedPage<Id extends string = string> extends ViewEntry<Id> {
  content: ReactNode;
}

interface Props<Id extends string> {
  pages: readonly TabbedPage<Id>[];
  /** The first page shows while no page has this id. */
  activeView: Id;
  onChangeView: (id: Id) => void;
  /** No swiping, as while a row is being dragged; the tabs still work. */
  locked?: boolean;
  /** Stays under all pages. */
  footer?: ReactNode;
  /** Lets what lies behind the pages show. */
  transparent?: boolean;
}

/** Tabs, their pages and a footer: the frame of every editor and detail screen of several pages. */
export function TabbedPages<Id extends string>({
  pages,
  activeView,
  onChangeView,
  locked,
  footer,
  transparent,
}: Props<Id>) {
  const windowWidth = useWindowDimensions().width;
  const [measured, setMeasured] = useState(0);
  const width = measured || windowWidth;
  const scrollOffset = useSharedValue(0);
  const page = Math.max(
    0,
    pages.findIndex(({ id }) => id === activeView),
  );
  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setMeasured(layout.width)}
      style={transparent ? { flex: 1 } : AppStyles.container}
    >
      <MenuHorizontal
        listViews={pages}
        activeView={pages[page]?.id ?? activeView}
        handleChangeActiveView={onChangeView}
        scrollOffset={scrollOffset}
        windowWidth={width}
      />
      <PageScroller
        page={page}
        width={width}
        locked={locked}
        scrollOffset={scrollOffset}
        onEnd={(index) => pages[index] && onChangeView(pages[index].id)}
      >
        {pages.map(({ id, content }) => (
          <Fragment key={id}>{content}</Fragment>
        ))}
      </PageScroller>
      {footer}
    </View>
  );
}
