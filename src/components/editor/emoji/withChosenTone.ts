import { _emojiSkinTones, codePointsOf, type EmojiEntry } from './EmojisUtils';

/** The list with the chosen variant in the place of its base emoji; the same list when the base is not in it. */
export function withChosenTone(emojis: readonly EmojiEntry[], chosen: EmojiEntry): readonly EmojiEntry[] {
  const points = codePointsOf(chosen.code);
  const plain = points.filter((point) => !_emojiSkinTones.includes(point));
  if (plain.length === points.length) return emojis;

  // By the text, not by `unified`: among the most used, that of a family is the one of its first member.
  const forms = [plain.join('-'), [...plain, 'FE0F'].join('-')];
  const base = emojis.find(({ code }) => forms.includes(codePointsOf(code).join('-')));
  if (!base) return emojis;
  return emojis
    .filter(({ code }) => code !== chosen.code)
    .map((entry) => (entry === base ? { ...chosen, skins: base.skins } : entry));
}
