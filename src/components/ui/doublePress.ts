import type { GestureResponderEvent } from 'react-native';
import { getStackRoutes } from '@/core/navigation/navigation';
import { pressOf } from '@/platform/pointer';
import { countDismissible } from './gestures/useDismissKey';
import { layers } from './overlays/noticeList';

const DOUBLE_PRESS_MS = 300;

/** Two fingers that type on neighbouring keys are further apart. */
const REACH = 30;

const inFront = () => [getStackRoutes().at(-1)?.key, layers.get().at(-1), countDismissible()].join();

function describe({ currentTarget, nativeEvent: { pageX, pageY } }: GestureResponderEvent, label: string) {
  // A value or a name follows the colon.
  const [meaning] = label.split(':');
  return { pageX, pageY, control: currentTarget, meaning, inFront: inFront() };
}

let first: (ReturnType<typeof describe> & { at: number }) | undefined;

/**
 * Many people press twice where once is enough. The second half does nothing if the first has brought something else
 * under the finger (another screen, another row, or another meaning of the same button) or has opened a panel or a menu.
 */
export const oncePerDoublePress =
  (label: string, onPress: (event: GestureResponderEvent) => void) => (event: GestureResponderEvent) => {
    // For a key, some controls in the browser pass on the page's own event, which has no place.
    if (!event.nativeEvent) return onPress(event);
    const { at, mayRepeat } = pressOf(event);
    const press = describe(event, label);
    const isSecond =
      mayRepeat &&
      !!first &&
      at - first.at < DOUBLE_PRESS_MS &&
      Math.hypot(press.pageX - first.pageX, press.pageY - first.pageY) < REACH;
    if (!isSecond) first = { ...press, at };
    else if (press.control !== first?.control || press.meaning !== first.meaning || press.inFront !== first.inFront)
      return;
    onPress(event);
  };
