/** How many rows may come in front of a list at once without moving the one being read. Undefined: any number. */
export const rowsAtOnce: number | undefined = undefined;
