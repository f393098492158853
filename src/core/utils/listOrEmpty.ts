/** What the server calls a list may be missing, or an empty map. */
export const listOrEmpty = <Item>(list?: Item[]) => (Array.isArray(list) ? list : []);
