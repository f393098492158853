/*
 * Builds the options that the team screens hand to the action sheet, once, when the module loads.
 */
import type { IconDescriptor } from '@/components/ui/icons/IconDescriptor';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { availablesColors, availablesIcons } from '../../TeamsUtils';

export type TeamOption = { id: string; name: string; icon: IconDescriptor };

const type = 'FontAwesome5Pro';

export const EDIT_OPTION: TeamOption = { id: 'edit', name: t('MSG_editar'), icon: { type, name: 'pen-to-square' } };

export const DELETE_OPTION: TeamOption = {
  id: 'delete',
  name: t('MSG_eliminar'),
  icon: { type, name: 'trash-alt', color: AppColors.error },
};

/**
 * The id is the colour itself, so a chosen option's id can be stored in the team as it stands.
 */
export const COLOR_OPTIONS = availablesColors.map(
  ({ text, value }): TeamOption => ({
    id: value,
    name: text,
    icon: { type, name: 'square', solid: true, color: value },
  }),
);

/**
 * The id is the value kept in the team's `icono`; `glyph` only serves to draw it.
 */
export const ICON_OPTIONS = availablesIcons.map(
  ({ text, value, glyph }): TeamOption => ({ id: value, name: text, icon: { type, name: glyph, solid: true } }),
);
