/*
 * Shows the emoji pages under a row of tabs and reports the chosen emoji to its parent.
 * `useEmojiLists` supplies the pages, the counting of choices and a retry. A press counts the
 * choice and passes its code on, while a long press on an emoji with tones opens `SkinBox`, whose
 * cells use the same press handler. The current page is one index, set both by the tabs and by the
 * scroller.
 */
import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Icon } from '@/components/ui/icons/Icon';
import { Loading } from '@/components/ui/Loading';
import { PageScroller } from '@/components/ui/pager/PageScroller';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { EmojiCategory } from './EmojiCategory';
import type { EmojiHandler } from './EmojiIcon';
import type { EmojiEntry } from './EmojisUtils';
import { SkinBox } from './SkinBox';
import { useEmojiLists } from './useEmojiLists';

interface Props {
  onEmojiSelected: (emoji: string) => void;
  pickerHeight: number;
  widthScreen: number;
}

export function EmojiPicker({ onEmojiSelected, pickerHeight, widthScreen }: Props) {
  const { pages, countChoice, retry } = useEmojiLists();
  const [current, setCurrent] = useState(0);
  // Undefined while the box is closed. It keeps the category of the page it was opened from, so
  // that a tone is counted under that category.
  const [skinBox, setSkinBox] = useState<{ category: string; emojis: readonly EmojiEntry[] }>();

  // The cells keep the same handlers, so that the composer's redraw after each choice redraws none of them.
  const latest = useRef({ countChoice, onEmojiSelected });
  // Without a dependency list this runs after each render, before the screen is painted, so the
  // handlers below find the newest callbacks in the ref.
  useLayoutEffect(() => {
    latest.current = { countChoice, onEmojiSelected };
  });
  // The empty dependency list keeps this function the same for the picker's whole life, which the
  // memoized cells rely on. Reading `latest` at the time of the press avoids calling callbacks
  // from the first render.
  const handlePressEmoji: EmojiHandler = useCallback((category, emoji) => {
    latest.current.countChoice(category, emoji);
    latest.current.onEmojiSelected(emoji.code);
    setSkinBox(undefined);
  }, []);
  // An emoji without tones has nothing to open, so a long press on it counts as a plain press.
  const handleLongPressEmoji: EmojiHandler = useCallback(
    (category, emoji) =>
      emoji.skins ? setSkinBox({ category, emojis: emoji.skins }) : handlePressEmoji(category, emoji),
    [handlePressEmoji],
  );

  // Stands in for a page whose emojis are not there yet: a button when `retry` is given, otherwise
  // the loading sign.
  const waiting = retry ? (
    <Button title={t('MVL_volver_a_intentar')} onPress={retry} style={styles.retry} />
  ) : (
    <Loading />
  );
  // The tabs and the scroller map over the same `pages`, so an index means the same page in both.
  // `SkinBox` comes last in order to lie over them.
  return (
    <View testID="emojiPicker" style={[styles.picker, { height: pickerHeight }]}>
      <View role="tablist" style={styles.header}>
        {pages.map(({ category, glyph, label }, index) => (
          <Touchable
            key={category}
            role="tab"
            label={t(label)}
            aria-selected={index === current}
            style={[styles.tab, index === current && styles.currentTab]}
            onPress={() => setCurrent(index)}
          >
            <Icon name={glyph} size={20} color={index === current ? AppColors.primary : AppColors.darkGray} />
          </Touchable>
        ))}
      </View>
      <PageScroller page={current} width={widthScreen} onEnd={setCurrent}>
        {pages.map(({ category, emojis }) => (
          <View key={category} style={styles.page}>
            {emojis ? (
              <EmojiCategory
                category={category}
                emojis={emojis}
                widthScreen={widthScreen}
                onPress={handlePressEmoji}
                onLongPress={handleLongPressEmoji}
              />
            ) : (
              waiting
            )}
          </View>
        ))}
      </PageScroller>
      {skinBox && <SkinBox {...skinBox} onPress={handlePressEmoji} closeSkinBox={() => setSkinBox(undefined)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  picker: { borderTopWidth: 1, borderBottomWidth: 1, borderColor: AppColors.gray, backgroundColor: AppColors.white },
  header: { flexDirection: 'row' },
  tab: { flex: 1, minWidth: 0, alignItems: 'center', padding: 5, borderBottomWidth: 2, borderColor: AppColors.gray },
  currentTab: { borderColor: AppColors.primary },
  page: { flex: 1 },
  retry: { margin: 'auto' },
});
