/*
 * Builds the one target named on the command line; exits with 2 for a wrong name and 1 for a
 * failed build.
 */
import { exportApp } from './exportApp';

const target = process.argv[2];
if (target !== 'web' && target !== 'gallery' && target !== 'android') {
  console.error('Usage: build.ts web | gallery | android');
  process.exit(2);
}
await exportApp(target).catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
