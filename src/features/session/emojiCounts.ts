/*
 * Reads, repairs and merges the emoji counts that the preference tree keeps under
 * `emoji_stats.mas_usados`. The functions build new objects and leave their arguments as they
 * were.
 */
import type { PreferenceTree } from './records';

/** How often the person has used each emoji, by its characters. */
export type EmojiCounts = Record<string, { id: string; count: number; timestamp?: number }>;

type EmojiStats = { mas_usados?: Partial<EmojiCounts> };

/** Left in stored emojis where some encoding on the way could not carry them whole. */
const REPLACEMENT_CHARACTER = '\uFFFD';

const cleaned = (emoji: string) => emoji.replaceAll(REPLACEMENT_CHARACTER, '');

const statsOf = (tree: PreferenceTree | null) => tree?.emoji_stats as EmojiStats | undefined;

export const emojiCountsOf = (tree: PreferenceTree | null): EmojiCounts =>
  Object.fromEntries(
    Object.entries(statsOf(tree)?.mas_usados ?? {}).flatMap(([emoji, use]) => (use ? [[emoji, use]] : [])),
  );

/**
 * Repairs the ids only and keeps the keys as stored. A tree without counts comes back as the same
 * object.
 */
export function withCleanEmojiIds(tree: PreferenceTree): PreferenceTree {
  const stats = statsOf(tree);
  if (!stats?.mas_usados) return tree;
  const uses = Object.entries(emojiCountsOf(tree)).map(([emoji, use]) => {
    // Damage in either the key or the id is enough to rebuild the id from the cleaned key.
    const isDamaged = `${emoji}${use.id}`.includes(REPLACEMENT_CHARACTER);
    return [emoji, isDamaged ? { ...use, id: cleaned(emoji) } : use];
  });
  return { ...tree, emoji_stats: { ...stats, mas_usados: Object.fromEntries(uses) } };
}

export const withCleanKeys = (counts: EmojiCounts): EmojiCounts =>
  Object.fromEntries(Object.entries(counts).map(([emoji, use]) => [cleaned(emoji), use]));

export function withUses(counts: EmojiCounts, uses: EmojiCounts): EmojiCounts {
  const raised = Object.entries(uses).map(([emoji, use]) => {
    const earlier = counts[emoji];
    // The new use overrides the earlier id and timestamp, but the counts add up: 3 and 2 give 5.
    // `Number` keeps an earlier count held as text from being joined to "32".
    return [emoji, { ...earlier, ...use, count: Number(earlier?.count ?? 0) + use.count }];
  });
  return { ...counts, ...Object.fromEntries(raised) };
}
