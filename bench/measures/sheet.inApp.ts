import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { manyOptions } from '../../gallery/manyEntries';
import { compareWithShortList } from '../longList';
import type { InAppMeasure } from '../measure';

export const measure: InAppMeasure = () =>
  compareWithShortList({
    name: 'Sheet',
    entries: manyOptions(2000),
    open: (options) => void chooseOption(options, { isFormSelect: true }),
    firstText: 'Ávila 0',
    search: 'cadiz',
  });
