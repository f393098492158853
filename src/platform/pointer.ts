import type { GestureResponderEvent, View } from 'react-native';

/** When the finger was lifted, and whether the press can belong to one that came just before. */
export type PressOf = (event: GestureResponderEvent) => { at: number; mayRepeat: boolean };

export const pressOf: PressOf = ({ nativeEvent }) => ({ at: nativeEvent.timestamp, mayRepeat: true });

// On the phone a gesture that begins takes the touch from everything else by itself: there is nothing to do.

/** Called as a drag ends, so that letting go does not press what lies under the pointer. */
export type SwallowClick = () => void;

/** Until the given function is called, a finger scrolls nothing and opens no menu whenever `isHeld` says so. */
export type GuardHeldPointer = (isHeld: () => boolean) => () => void;

/** A view's `ref`: whatever is dragged on it moves nothing around it. */
export type KeepDrags = (view: View | null) => undefined | (() => void);

export const swallowClick: SwallowClick = () => {};

export const guardHeldPointer: GuardHeldPointer = () => () => {};

export const keepDrags: KeepDrags = () => undefined;
