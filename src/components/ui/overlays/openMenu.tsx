/*
 * Measures a view in window coordinates and then opens an overlay with a menu placed against that
 * box. `openMenu` waits for the measurement before anything is drawn, and `Menu` receives the box
 * together with the overlay's controls. A tapped row resolves the promise with its own option
 * object, while the backdrop dismisses the menu and gives undefined.
 */
import { Animated, ScrollView, StyleSheet, useWindowDimensions, type View } from 'react-native';
import { useInsets } from '@/components/ui/screen/useInsets';
import { OptionRow } from '@/components/ui/sheet/OptionRow';
import { heightOfRows, optionKey } from '@/components/ui/sheet/optionList';
import type { SheetOption } from '@/components/ui/sheet/SheetOption';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { Backdrop } from './Backdrop';
import { ModalLayer } from './ModalLayer';
import { type OverlayControls, openOverlay } from './openOverlay';
import { type Box, placeMenu } from './placeMenu';
import { useEntrance } from './useEntrance';

export type MenuOption = Pick<SheetOption, 'id' | 'name' | 'icon' | 'separator'> & { disabled?: boolean };

const WIDTH = 260;
const MARGIN = 8;

/** Opens a menu at a view (`ref.current`) and gives the very entry that was chosen. */
export async function openMenu<Option extends MenuOption>(anchor: View | null, options: readonly Option[]) {
  // With no view or no entries nothing opens, and the caller gets the same undefined as for a
  // dismissed menu.
  if (!anchor || !options.length) return undefined;
  // The box is taken once, so an open menu does not follow an anchor that moves.
  const box = await new Promise<Box>((measured) =>
    anchor.measureInWindow((x, y, width, height) => measured({ x, y, width, height })),
  );
  return openOverlay<Option>((controls) => <Menu anchor={box} options={options} {...controls} />);
}

type Props<Option> = OverlayControls<Option> & { anchor: Box; options: readonly Option[] };

function Menu<Option extends MenuOption>({ anchor, options, resolve, dismiss }: Props<Option>) {
  const window = useWindowDimensions();
  const insets = useInsets();
  const entrance = useEntrance(120);
  // The room is the window less its insets and a margin on each side: 400 wide without insets
  // leaves x 8 and width 384. Rows that need more height than `placeMenu` grants scroll inside the
  // menu.
  const { x, y, width, height } = placeMenu(
    anchor,
    { width: WIDTH, height: heightOfRows(options) },
    {
      x: insets.left + MARGIN,
      y: insets.top + MARGIN,
      width: window.width - insets.left - insets.right - 2 * MARGIN,
      height: window.height - insets.top - insets.bottom - 2 * MARGIN,
    },
  );

  return (
    <ModalLayer givesWay onClose={dismiss} label={t('MSG_opciones')}>
      <Backdrop darkness={0.1} progress={entrance} onPress={dismiss} />
      <Animated.View role="menu" style={[styles.menu, { left: x, top: y, width, height, opacity: entrance }]}>
        <ScrollView>
          {options.map((option, index) => (
            <OptionRow
              key={optionKey(option, index)}
              look="menu"
              data={option}
              disabled={option.disabled}
              action={() => resolve(option)}
            />
          ))}
        </ScrollView>
      </Animated.View>
    </ModalLayer>
  );
}

const styles = StyleSheet.create({
  menu: {
    position: 'absolute',
    borderRadius: 10,
    overflow: 'hidden',
    backgroundColor: AppColors.white,
    boxShadow: '0 4px 18px rgba(0, 0, 0, 0.28)',
  },
});
