// Trims the published emoji data set to the fields that the picker reads, and puts its licence beside the result.
import { copyFileSync, readFileSync, writeFileSync } from 'node:fs';
import type { EmojiRecord } from '../src/components/editor/emoji/emojiData';

type Variation = { unified: string; added_in: string };
type Published = Variation & {
  category: string;
  sort_order: number;
  obsoletes?: string;
  skin_variations?: Record<string, Variation>;
};

/**
 * Resolved against this script, so the working directory does not matter.
 */
const source = (name: string) => new URL(`../node_modules/emoji-datasource/${name}`, import.meta.url);
const target = (name: string) => new URL(`../src/components/editor/emoji/${name}`, import.meta.url);

/**
 * The record is a tuple whose fields are known by position. Obsoletes comes sixth, so the
 * variations before it must stay even when they are an empty list; without obsoletes, an empty
 * list is dropped to save space. A plain emoji thus has four entries, one with skin tones five,
 * and one that obsoletes another six.
 */
function trim({ unified, category, sort_order, added_in, obsoletes, skin_variations = {} }: Published): EmojiRecord {
  const variations = Object.values(skin_variations).map((skin): [string, string] => [skin.unified, skin.added_in]);
  if (obsoletes) return [unified, category, sort_order, added_in, variations, obsoletes];
  if (variations.length > 0) return [unified, category, sort_order, added_in, variations];
  return [unified, category, sort_order, added_in];
}

const published: Published[] = JSON.parse(readFileSync(source('emoji.json'), 'utf8'));
writeFileSync(target('emojis.generated.json'), `${JSON.stringify(published.map(trim))}\n`);
copyFileSync(source('LICENSE'), target('LICENSE-emoji-datasource.txt'));
