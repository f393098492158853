// The browser keeps a drawn row in place. But lists draw rows by their number, so that many new ones in front would push
// the one that is being read out of what is drawn.
export const rowsAtOnce = 5;
