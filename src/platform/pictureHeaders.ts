/** Whether the app may name the `Referer` and `User-Agent` of a picture's request. */
export const setsPictureHeaders: boolean = true;
