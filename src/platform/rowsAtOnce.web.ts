// The browser holds on to a row that stays drawn, but its lists go on drawing the same numbers, not the same rows.
export const rowsAtOnce = 5;
