/** One record of the data set, as `npm run emoji` writes it. Code points are hexadecimal, joined by "-". */
export type EmojiRecord = [
  unified: string,
  category: string,
  sortOrder: number,
  addedIn: string,
  skinVariations?: [unified: string, addedIn: string][],
  obsoletes?: string,
];

export const loadEmojiData = async () => (await import('./emojis.generated.json')).default as EmojiRecord[];
