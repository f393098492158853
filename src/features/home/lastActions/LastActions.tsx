/*
 * Lays out the header actions above three pages: news, the fast list and the drafts. It holds the
 * state that the pages and their pager share: which page is in view, and whether a row of the fast
 * list is being dragged. That second flag comes up from FastList and goes down again as the
 * pager's lock, so that a drag and a page swipe do not compete for the same finger.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BackgroundImageQuelva } from '@/components/ui/background/BackgroundImageQuelva';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { useInsets } from '@/components/ui/screen/useInsets';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { TAB_BAR_HEIGHT } from '../components/TabBar';
import { DraftsView } from './DraftsView';
import { FastList } from './FastList';
import { HeaderActions } from './HeaderActions';
import { NextAndRecentContent } from './NextAndRecentContent';

/** The home's first tab. */
export function LastActions() {
  const { top, bottom, left, right } = useInsets();
  const [activeView, setActiveView] = useState('news');
  const [dragging, setDragging] = useState(false);
  // The ids are tied to two other places: 'news' is the initial activeView, and 'drafts' is what
  // brings in the edge strip below. Renaming one here means renaming it there.
  const pages = [
    { id: 'news', text: t('MSG_novedades'), content: <NextAndRecentContent /> },
    {
      id: 'fastList',
      text: t('MSG_nombre_gadget_lista_rapida__SIDEBAR'),
      content: <FastList onDraggingChange={setDragging} />,
    },
    { id: 'drafts', text: t('MSG_borradores'), content: <DraftsView /> },
  ];
  // The bottom margin adds the tab bar's height to the inset, which keeps the pages clear of the
  // bar.
  return (
    <BackgroundImageQuelva blurRadius={90}>
      <View
        style={{ flex: 1, marginTop: top, marginBottom: TAB_BAR_HEIGHT + bottom, marginLeft: left, marginRight: right }}
      >
        <HeaderActions />
        <View style={styles.pages}>
          <View style={styles.menuBand} />
          <TabbedPages
            transparent
            pages={pages}
            activeView={activeView}
            onChangeView={setActiveView}
            locked={dragging}
          />
          {activeView === 'drafts' && <View style={styles.edge} />}
        </View>
      </View>
    </BackgroundImageQuelva>
  );
}

/**
 * Order in the tree matters for both overlays: menuBand comes before the transparent pager and
 * shows through behind its menu, while edge comes after it and so lies on top to catch touches.
 */
const styles = StyleSheet.create({
  pages: { flex: 1 },
  menuBand: { position: 'absolute', left: 0, right: 0, height: TOUCH_TARGET + 1, backgroundColor: AppColors.white },
  // A swipe that begins here misses the columns' pager, and so reaches the home's own.
  edge: { position: 'absolute', top: 50, right: 0, bottom: 0, width: 25 },
});
