import type { SheetOption } from './SheetOption';

export const ROW_HEIGHT = 50;
export const SEPARATOR_HEIGHT = 3;

export const rowHeight = (option: SheetOption) => (option.separator ? SEPARATOR_HEIGHT : ROW_HEIGHT);

export const heightOfRows = (options: readonly SheetOption[]) =>
  options.reduce((height, option) => height + rowHeight(option), 0);

export const countChoices = (options: readonly SheetOption[]) => options.filter((option) => !option.separator).length;

/** Entries that come from the server may lack an id or share one. */
export const optionKey = (option: SheetOption, index: number) => `${option.id}:${index}`;
