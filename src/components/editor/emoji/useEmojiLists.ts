import { useEffect, useState, useSyncExternalStore } from 'react';
import {
  type EmojiEntry,
  getEmojiTables,
  getLocalStoreEmojis,
  onEmojiTables,
  prepareEmojis,
  setCategoryEmojis,
} from './EmojisUtils';
import { emojiPages, MORE_USED } from './emojiPages';
import { updateEmojisMoreUsed } from './emojiUses';
import { withChosenTone } from './withChosenTone';

/** The pages of one opening of the picker, and what a choice does to them. */
export function useEmojiLists() {
  const { emojisByCategory } = useSyncExternalStore(onEmojiTables, getEmojiTables);
  const [moreUsed, setMoreUsed] = useState<readonly EmojiEntry[]>(getLocalStoreEmojis);

  const isPrepared = Object.keys(emojisByCategory).length > 0;
  const [failed, setFailed] = useState(false);
  useEffect(() => {
    if (isPrepared || failed) return;
    void prepareEmojis().then((loaded) => {
      setFailed(!loaded);
      // Only now are the variants of the most used known.
      setMoreUsed((shown) => (shown.length > 0 ? getLocalStoreEmojis() : shown));
    });
  }, [isPrepared, failed]);

  function countChoice(category: string, emoji: EmojiEntry) {
    updateEmojisMoreUsed(emoji.code);
    if (category === MORE_USED) return setMoreUsed((shown) => withChosenTone(shown, emoji));
    const emojis = emojisByCategory[category] ?? [];
    const toned = withChosenTone(emojis, emoji);
    if (toned !== emojis) setCategoryEmojis(category, toned);
    const chosen = toned.find(({ code }) => code === emoji.code) ?? emoji;
    // A page that appeared in the middle of an opening would push the others aside.
    setMoreUsed((shown) => (shown.length > 0 ? [chosen, ...shown.filter(({ code }) => code !== emoji.code)] : shown));
  }

  const pages = emojiPages
    .filter(({ category }) => category !== MORE_USED || moreUsed.length > 0)
    .map((page) => ({ ...page, emojis: page.category === MORE_USED ? moreUsed : emojisByCategory[page.category] }));
  return { pages, countChoice, retry: failed ? () => setFailed(false) : undefined };
}
