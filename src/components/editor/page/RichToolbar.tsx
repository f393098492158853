/*
 * Draws the editor's bar: a scrolling row of format buttons, then the picture and at-sign buttons
 * if their callbacks are given. The width of a format button is worked out from the window, less
 * the room of the fixed buttons. The bar keeps no state: the selected formats and the open strip
 * come in as props, and presses go out through callbacks.
 */
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { TOUCH_TARGET, Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { type TextKey, t } from '@/i18n';
import type { Format } from './protocol';

/**
 * The order here is the order on the bar, and the length enters into the width of the buttons.
 */
const actions: readonly [Format, GlyphName, TextKey][] = [
  ['bold', 'bold', 'MVL_negrita'],
  ['italic', 'italic', 'MVL_cursiva'],
  ['underline', 'underline', 'MVL_subrayado'],
  ['strikeThrough', 'strikethrough', 'MVL_tachado'],
  ['justifyLeft', 'align-left', 'MVL_alinear_a_la_izquierda'],
  ['justifyCenter', 'align-center', 'MVL_centrar'],
  ['justifyRight', 'align-right', 'MVL_alinear_a_la_derecha'],
  ['unorderedList', 'list-ul', 'MVL_lista_con_vinetas'],
  ['orderedList', 'list-ol', 'MVL_lista_numerada'],
];

type Props = {
  selected: readonly Format[];
  onFormat: (format: Format) => void;
  onPressAddImage?: () => void;
  onPressMention?: () => void;
  isMentionListOpen: boolean;
};

const BUTTON_WIDTH = 50;

/** Where the formats do not all fit, half a button shows at the edge, to tell that there are more. */
function formatWidth(room: number) {
  // If all fit, they share the room up to the full width: 9 formats in a room of 420 get 46.7
  // each, in 450 or more they get 50.
  if (room >= actions.length * TOUCH_TARGET) return Math.min(BUTTON_WIDTH, room / actions.length);
  // Taking off a half before rounding down finds how many whole buttons fit beside a half one.
  // With a touch target of 44, a room of 290 gives 6.59, less 0.5 and rounded down 6, so 6.5
  // buttons of 44.6 each. Rounding down keeps them from getting narrower than the target.
  return room / (Math.floor(room / TOUCH_TARGET - 0.5) + 0.5);
}

/** A phone is too narrow for every button: the formats scroll, and the picture and the at sign stay in sight. */
export function RichToolbar({ selected, onFormat, onPressAddImage, onPressMention, isMentionListOpen }: Props) {
  // Two fixed buttons on a window of 390 leave 290 for the formats. The window hook redraws the
  // bar when the device is turned.
  const pinned = [onPressAddImage, onPressMention].filter(Boolean).length;
  const width = formatWidth(useWindowDimensions().width - pinned * BUTTON_WIDTH);
  // Taps in the scrolling row must reach the buttons while the keyboard is up; by default the
  // first tap would just close it.
  return (
    <View role="toolbar" style={styles.toolbar}>
      <ScrollView
        horizontal
        keyboardShouldPersistTaps="always"
        showsHorizontalScrollIndicator={false}
        style={styles.formats}
      >
        {actions.map(([format, icon, label]) => (
          <ToolButton
            key={format}
            icon={icon}
            label={label}
            width={width}
            selected={selected.includes(format)}
            onPress={() => onFormat(format)}
          />
        ))}
      </ScrollView>
      {pinned > 0 && <View style={styles.divider} />}
      {onPressAddImage && <ToolButton icon="image" label="MVL_insertar_imagen" onPress={onPressAddImage} />}
      {onPressMention && (
        <IconButton
          icon="at"
          size={24}
          label={t('MVL_mencionar_a_alguien')}
          aria-expanded={isMentionListOpen}
          style={styles.button}
          onPress={onPressMention}
        />
      )}
    </View>
  );
}

type ButtonProps = { icon: GlyphName; label: TextKey; width?: number; selected?: boolean; onPress: () => void };

function ToolButton({ icon, label, width = BUTTON_WIDTH, selected, onPress }: ButtonProps) {
  // Undefined and false differ: a format that is off is still announced as a switch, whereas the
  // picture button, which gets no `selected`, stays a plain button.
  const toggle = selected === undefined ? undefined : ({ role: 'switch', 'aria-checked': selected } as const);
  return (
    <Touchable label={t(label)} style={[styles.button, { width }]} onPress={onPress} {...toggle}>
      <View style={[styles.disc, selected && styles.selected]}>
        <Icon light name={icon} size={20} color={selected ? AppColors.highlight : AppColors.secondary} />
      </View>
    </Touchable>
  );
}

/**
 * `flexGrow: 0` stops the scrolling row from taking spare room, so the fixed buttons follow it
 * directly. The "25" added to the highlight colour is a hexadecimal opacity of about 15 percent,
 * which needs that colour to be written with six digits.
 */
const styles = StyleSheet.create({
  toolbar: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', marginHorizontal: -15 },
  formats: { flexGrow: 0 },
  divider: { width: 1, height: 24, backgroundColor: AppColors.gray },
  button: { width: BUTTON_WIDTH, alignItems: 'center' },
  disc: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  selected: { backgroundColor: `${AppColors.highlight}25` },
});
