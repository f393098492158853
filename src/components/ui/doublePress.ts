export const DOUBLE_PRESS_MS = 300;

/** Whether a press that comes now is the second half of a double press, whose first half came at `then`. */
export const endsDoublePress = (then: number) => Date.now() - then < DOUBLE_PRESS_MS;
