/*
 * Opens the person selector with 5000 people and hands it to the shared comparison with a short
 * list; closing the selector draws null in its place.
 */
import { UsersSelector } from '@/containers/UsersSelector';
import { manyPeople } from '../../gallery/manyEntries';
import { compareWithShortList } from '../longList';
import type { InAppMeasure } from '../measure';
import { draw } from '../stage';

export const measure: InAppMeasure = () =>
  compareWithShortList({
    name: 'People',
    entries: manyPeople(5000),
    open: (people) =>
      draw(<UsersSelector multiSelection modalVisible title="People" data={people} onCloseModal={() => draw(null)} />),
    firstText: 'persona1@',
    search: 'nunez',
    goal: 2,
  });
