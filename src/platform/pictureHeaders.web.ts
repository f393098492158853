/** A browser sends its own, and asking for others would only take the picture past its cache. */
export const setsPictureHeaders: boolean = false;
