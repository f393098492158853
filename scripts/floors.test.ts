/*
 * Reads the source files as text, collects their imports and holds them against the order of
 * floors. Each import becomes a link with the importing file, the imported names and the target,
 * both paths relative to src. The rules are predicates that pick out offending links, so a failure
 * lists exactly the imports at fault. Paths are relative to the working directory, which must be
 * the project root.
 */
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { expect, test } from 'vitest';

// From top to bottom. Each feature is a floor of its own.
const FLOORS = `app
  features/home features/settings
  features/explorer features/sharing features/assistant features/support features/incidences features/messages
  features/chats features/timeline
  features/plusButton features/countdown features/notifications
  features/calendar features/workareas features/forms features/signatures features/contacts features/tasks
  features/activities features/worktime features/nets features/people features/links features/session features/files
  features/meetings features/notebooks features/quizzes features/recent features/tags features/entities
  containers components service core i18n platform images`
  .split(/\s+/)
  .reverse();
/**
 * The first alternative captures names and path; the second takes bare and dynamic imports, which
 * have a path but no names.
 */
const IMPORT = /(?:(?:import|export) ([^;']*) from |import[ (])'([^']+)'/g;
const CLIENT = /\b(request|requestFile\w*|postJson|callServer|runCall|uploadToServer|io)\b/;

/**
 * The list was reversed, so a higher index is a higher floor: images is 0, core 3, service 4. The
 * slashes make whole folder names match. Unknown paths give -1, so a package, marked 'npm:', never
 * counts as above.
 */
const floor = (file: string) => FLOORS.findIndex((name) => `${file}/`.startsWith(`${name}/`));
const feature = (file: string) => file.split('/', 2).join('/');
const isTest = ({ from }: { from: string }) => /\.test\.tsx?$/.test(from);

const everything = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.tsx?$/.test(file))
  .flatMap((from) =>
    [...readFileSync(posix.join('src', from), 'utf8').matchAll(IMPORT)].map(([, names = '', path = '']) => ({
      from,
      names,
      to: path.startsWith('.') ? posix.join(from, '..', path) : path.replace(/^(@\/)?/, (own) => (own ? '' : 'npm:')),
    })),
  );

const imports = everything.filter((link) => !isTest(link));

// A link for which the predicate is true breaks the rule.
test.each<[string, (link: (typeof everything)[number]) => boolean]>([
  ['every file stands on a floor', ({ from }) => floor(from) < 0],
  ['nothing imports from a floor above', ({ from, to }) => floor(to) > floor(from)],
  [
    'screens are reached by their route',
    ({ from, to }) => /^features\/.*\/screens\//.test(to) && !from.startsWith('app/') && feature(from) !== feature(to),
  ],
  [
    'what draws asks through actions',
    ({ from, to, names }) => from.endsWith('.tsx') && /^service|socket\.io/.test(to) && CLIENT.test(names),
  ],
])('%s', (_, breaks) => expect(imports.filter(breaks)).toEqual([]));

// A test may start the whole app, but what it tests belongs to the highest feature that it names.
test('a test stands with the highest feature that it uses', () =>
  expect(
    everything.filter((link) => isTest(link) && /^features/.test(link.to) && floor(link.to) > floor(link.from)),
  ).toEqual([]));

test('the guide names only files that are there', () => {
  const named = readFileSync('ARCHITECTURE.md', 'utf8').matchAll(
    /`((?:src|test|e2e|sandbox|scripts|bench)\/[^`\s]*)`/g,
  );
  expect([...named].map(([, path = '']) => path).filter((path) => !existsSync(path))).toEqual([]);
});
