/** How many rows may come in front of a list in one go without moving the one that is being read. None: any number. */
export const rowsAtOnce: number | undefined = undefined;
