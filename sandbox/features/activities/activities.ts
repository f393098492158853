/*
 * Joins the thread feature from its parts: one seed step and one flat map of methods spread from
 * seven modules, where a repeated name would let the later spread win.
 */
import type { Feature } from '../../core/feature';
import { seedActivities } from './demoActivities';
import { draftMethods } from './drafts';
import { formMethods, seedForms } from './forms';
import { listMethods } from './lists';
import { markMethods } from './marks';
import { tagMethods } from './tags';
import { templateMethods } from './templates';
import { writingMethods } from './writing';

export const activities: Feature = {
  seed(world) {
    seedActivities(world);
    // Looks up two demo threads by id, so it must follow seedActivities.
    seedForms(world);
  },
  methods: {
    ...listMethods,
    ...formMethods,
    ...writingMethods,
    ...markMethods,
    ...tagMethods,
    ...draftMethods,
    ...templateMethods,
  },
};
