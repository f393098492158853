/** How many rows may come in front of a list in one go without moving the one that is being read. Undefined stands for any number. */
export const rowsAtOnce: number | undefined = undefined;
