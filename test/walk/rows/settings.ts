/*
 * Lists the settings screens, all opened by the manager without parameters.
 */
import type { Rows } from '../row';

export const settings = {
  configuration: {},
  advanceConfiguration: {},
  aboutApp: {},
  help: {},
  profile: {},
  switchAccount: {},
  associateAccount: {},
} satisfies Rows;
