/*
 * Picks documents through the image picker's file chooser, one unless multiple is asked.
 */
import type { PickDocuments } from './documentPicker';
import { chooseFiles, describe } from './imagePicker.web';

export const pickDocuments: PickDocuments = async ({ multiple = false } = {}) =>
  (await chooseFiles({ multiple })).map(describe);
