export const withoutAccents = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '');

/** What a search compares: no case and no accents. */
export const fold = (text: string) => withoutAccents(text).toLowerCase();

/** The item of that number, starting over when the list runs out. */
export const cycle = <Item>(items: readonly Item[], number: number) => items[number % items.length] as Item;
