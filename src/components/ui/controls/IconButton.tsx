/*
 * Draws buttons that consist of a glyph alone, with a label for screen readers. OptionsButton,
 * RemoveButton and AttachButton fix the glyph and the label, and leave the drawing and the press
 * to IconButton.
 */
import { StyleSheet } from 'react-native';
import { t } from '@/i18n';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { Touchable, type TouchableProps } from '../Touchable';
import { AppColors } from '../theme';

/**
 * The unknown result lets async handlers be passed as they are.
 */
type Press = Omit<TouchableProps, 'label' | 'children' | 'onPress'> & { onPress?: () => unknown };
type Props = Press & { label: string; icon: GlyphName; size?: number; color?: string; solid?: boolean };

/**
 * The label travels to Touchable inside the remaining props. The caller's style comes last and can
 * undo the centring.
 */
export function IconButton({ icon, size = 22, color = AppColors.primary, solid, onPress, style, ...press }: Props) {
  return (
    <Touchable {...press} onPress={() => onPress?.()} style={[styles.centred, style]}>
      <Icon name={icon} size={size} color={color} solid={solid} />
    </Touchable>
  );
}

/** `of` names the row, since a screen reader meets the same button in every row of a list. */
type RowProps = Press & { of?: string };

/**
 * "Delete" of "Invoice" is spoken "Delete: Invoice"; without a name, or with an empty one, the
 * action stands alone.
 */
const spoken = (action: string, of?: string) => (of ? `${action}: ${of}` : action);

export function OptionsButton({ of, ...press }: RowProps) {
  const label = spoken(t('MSG_opciones'), of);
  return <IconButton icon="ellipsis-vertical" color={AppColors.closeIconColor} label={label} {...press} />;
}

/**
 * A label replaces the action's word and is still followed by the row's name.
 */
export function RemoveButton({ of, label = t('MSG_eliminar'), ...press }: RowProps & { label?: string }) {
  return <IconButton icon="trash-can" color={AppColors.error} label={spoken(label, of)} {...press} />;
}

export function AttachButton(press: Press) {
  return <IconButton icon="paperclip" size={25} label={t('MVL_adjuntar_archivos')} {...press} />;
}

const styles = StyleSheet.create({ centred: { alignItems: 'center' } });
