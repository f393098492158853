/*
 * Runs adding a tag, adding a new one and removing one through the shared test of lost answers,
 * against the sandbox. Each case presses a real action and measures the server's own tag counts.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import { addTag, getTags, removeTag } from './actions';
import type { TagRecord } from './records';
import { tagType } from './TagsUtils';

const app = await appOnSandbox();

const tipo = tagType.activities;
const object = { tipo, idObjeto: demoActivities.six };
const open = () => [getTags({ tipo })];
async function held() {
  const tags = await app.sandbox.callAs<TagRecord[]>('regular', 'tags_getAllTagsDePersona', { tipo });
  // One total for the type, where a missing count is zero: counts of 2, 1 and none give 3.
  return tags.reduce((sum, { numOcurrencias = 0 }) => sum + numOcurrencias, 0);
}

testLostAnswers(app, [
  { method: 'tags_addTag', open, press: () => addTag({ ...object, tag: 'madera' }), held },
  { method: 'tags_addTag', name: 'a new one', open, press: () => addTag({ ...object, tag: 'ribera' }), held },
  { method: 'tags_delTag', open, press: () => removeTag({ ...object, tag: 'urgente' }), held },
]);
