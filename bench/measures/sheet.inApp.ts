/*
 * Measures how long a menu takes to pass on a choice, and how a sheet of 2000 options compares
 * with a short one. The first figure is the median of nine presses, each on a newly opened menu.
 */
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { manyOptions } from '../../gallery/manyEntries';
import { compareWithShortList } from '../longList';
import { type InAppMeasure, median, upTo } from '../measure';
import { draw } from '../stage';

/** Milliseconds from the press on an entry until the action that asked goes on. */
async function pressToEffect() {
  draw(null);
  // Not awaited yet: the promise settles with the press below, and awaiting it here would wait for
  // a choice that nobody makes.
  const choice = chooseOption(manyOptions(6));
  await probe.calm();
  const entry = document.querySelector<HTMLElement>('[role=dialog] [role=button]');
  const pressed = performance.now();
  entry?.click();
  if (!(await choice)) throw new Error('Nothing was chosen');
  return performance.now() - pressed;
}

export const measure: InAppMeasure = async () => {
  const times: number[] = [];
  for (const _ of upTo(9)) times.push(await pressToEffect());
  return [
    { name: "Menu: from an entry's press to its effect", value: median(times), unit: 'ms', goal: 300 },
    ...(await compareWithShortList({
      name: 'Sheet',
      entries: manyOptions(2000),
      open: (options) => void chooseOption(options, { isFormSelect: true }),
      firstText: 'Ávila 0',
      search: 'cadiz',
    })),
  ];
};
