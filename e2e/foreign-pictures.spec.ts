/*
 * Gives picture addresses a host outside the sandbox, opens the screens of DRAW_PICTURES one after
 * another, and checks that no request to that host carries the TOKEN of the session. A route
 * handler notes each foreign address in asked and answers with an empty SVG, so no real host is
 * needed. The rewriting of the answers reads shown when it runs, so shown has to change before the
 * next screen is opened.
 */
import { demoActivities } from '../sandbox/features/activities/demoActivities';
import { instanceOfActivity, named } from '../sandbox/features/forms/instances';
import { stepsTo, stops } from '../test/walk/stops';
import { expect, signIn, test } from './support/fixtures';
import { openRoute } from './support/walk';

const FOREIGN = 'http://pictures.example';

const DRAW_PICTURES = [
  ...['home', 'form', 'timeline', 'notifications', 'organization', 'nets'],
  ...['infoNet', 'infoMembersNet', 'search-hits', 'taskInfo'],
];

test('a picture on a foreign host is asked for without the token of the session', async ({ page, sandbox }) => {
  test.slow();
  const asked: string[] = [];
  await page.route(`${FOREIGN}/**`, (route) => {
    asked.push(route.request().url());
    return route.fulfill({ contentType: 'image/svg+xml', body: '<svg xmlns="http://www.w3.org/2000/svg"/>' });
  });
  const form = instanceOfActivity(sandbox.world, demoActivities.withForm);
  const photo = named(form?.template.components, 'Fotografía');
  if (!form || !photo) throw new Error('The demo form has no picture');
  form.values[photo.id] = `${FOREIGN}/photo?TOKEN=__TOKEN__`;

  // Each screen has a folder of its own, or its pictures would come from the cache.
  let shown = 'home';
  // With shown at "nets", an address under sandbox.url that ends in __TOKEN__ moves to the folder
  // /nets/ of the foreign host.
  sandbox.alter('*', (data) =>
    JSON.parse(
      JSON.stringify(data).replace(/"http[^"]*__TOKEN__"/g, (url) => url.replace(sandbox.url, `${FOREIGN}/${shown}`)),
    ),
  );
  const { TOKEN } = await signIn(page, 'manager');
  await page.mouse.move(200, 400);
  for (const name of DRAW_PICTURES) {
    shown = name;
    const stop = stops.find((row) => row.name === name);
    if (!stop) throw new Error(`No row is called ${name}`);
    for (const { route, params } of await stepsTo(stop, sandbox)) await openRoute(page, route, params);
    // The photo of the form is foreign from the start, so the rewriting finds no sandbox.url in it
    // and it keeps its /photo? address.
    const own = name === 'form' ? '/photo?' : `/${name}/`;
    await expect(async () => {
      if (name === 'form') await page.mouse.wheel(0, 600);
      expect(asked.filter((url) => url.includes(own))).not.toEqual([]);
    }, `${name} draws a picture`).toPass({ timeout: 15_000 });
  }
  // This proves something because the loop has already seen a request from each screen.
  expect(asked.filter((url) => url.includes(TOKEN))).toEqual([]);
});
