/*
 * Holds the catalogue of reactions, built once when the module loads. The full list includes the
 * entry that removes a reaction, whereas counting and lookup use the list without it.
 */
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/** Stored and sent like any other reaction, but never counted. */
const NO_REACTION = 'ninguna';

/**
 * Each row gives the stored id, the icon name, a key of `AppColors`, a text key and the emoji. The
 * order of the rows is also the order in which the chips appear.
 */
export const reactionsListIcons = (
  [
    ['me-gusta', 'heart', 'reactionLike', 'MSG_me_gusta', '❤️'],
    ['hecho', 'square-check', 'reactionDone', 'MVL_reaccion_hecho', '✅'],
    ['voto-positivo', 'thumbs-up', 'reactionPositiveVote', 'MVL_reaccion_a_favor', '👍'],
    ['voto-negativo', 'thumbs-down', 'reactionNegativeVote', 'MVL_reaccion_en_contra', '👎'],
    ['risa', 'face-smile', 'reactionSmile', 'MVL_reaccion_risa', '😂'],
    ['sorpresa', 'face-surprise', 'reactionSurprise', 'MVL_reaccion_sorpresa', '😯'],
    ['caca', 'poo', 'reactionPoo', 'MVL_reaccion_caca', '💩'],
    [NO_REACTION, 'times-square', 'darkGray', 'MVL_quitar_reaccion', undefined],
  ] as const
).map(([idMenu, name, color, text, emoji]) => ({
  id: `reactions-${idMenu}`,
  idMenu,
  name: t(text),
  emoji,
  icon: {
    type: 'FontAwesome6Pro',
    name,
    color: AppColors[color],
    solid: idMenu !== NO_REACTION,
  } satisfies IconDescriptor,
}));

export const countedReactions = reactionsListIcons.filter(({ idMenu }) => idMenu !== NO_REACTION);

/**
 * Gives `undefined` for the removal entry as well as for an unknown or missing id, so callers must
 * handle having no reaction.
 */
export const findReaction = (reaccion: string | undefined) =>
  countedReactions.find(({ idMenu }) => idMenu === reaccion);
