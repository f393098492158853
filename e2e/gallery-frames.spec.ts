/*
 * Drives the gallery's Frames screen and checks how the iframes titled Own page, Text and Site
 * deal with the page around them. What a frame passes on appears in the element with the test id
 * reports, joined by ' | ', so a test acts inside a frame and then reads that one text. Where
 * foreign addresses are involved, their routes are set before the gallery opens, so that no early
 * request slips past. The foreign-site tests share a helper that serves one script for its
 * addresses and leaves an entry in the app's storage for that script to look for.
 */
import type { Page } from '@playwright/test';
import { expect, openGallery, test } from './support/fixtures';

test('an own page answers requests by their ids and reports where it would go', async ({ page }) => {
  await openGallery(page, 'Frames');
  await page.getByRole('button', { name: 'Double 1 and 20' }).click();
  await expect(page.getByTestId('reports')).toHaveText('2,40');
  await page.frameLocator('iframe[title="Own page"]').getByRole('link').click();
  await expect(page.getByTestId('reports')).toHaveText('2,40 | intent://sign#Intent;scheme=demo;end');
});

test("somebody else's HTML runs no script and cannot leave; its links are reported", async ({ page, sandbox }) => {
  const evil = `${sandbox.url}/evil`;
  const calls: string[] = [];
  // Routing on the context also covers requests of a page that a link might open, which a route on
  // this page alone would miss.
  await page.context().route('**/evil/**', (route) => {
    calls.push(route.request().url());
    return route.abort();
  });
  await openGallery(page, 'Frames');
  await page.getByRole('textbox', { name: 'HTML' }).fill(
    `<html><head><META HTTP-EQUIV="refresh" content="0;url=${evil}/meta"><base href="${evil}/"></head>
    <body onload="document.title='ran'"><script>document.title='ran'</script>http-equiv <img src="${evil}/picture">
    <form action="${evil}/form"><button>send</button></form><iframe hidden src="${evil}/frame"></iframe>
    <div><template shadowrootmode="closed"><a href="${evil}/shadow">shadow</a></template>plain</div>
    <a href="javascript:document.title='ran'">script</a> <a href="#top">top</a> <a href="www.example.org"><b>bare</b></a>`,
  );
  const text = page.frameLocator('iframe[title="Text"]');
  // Of these five clicks only 'script' and 'bare' may leave a report: the form must not send, and
  // '#top' must not follow the base address.
  for (const name of ['send', 'plain', 'script', 'top', 'bare']) await text.getByText(name, { exact: true }).click();

  await expect(page.getByTestId('reports')).toHaveText("javascript:document.title='ran' | www.example.org");
  await expect(text.locator('body')).toContainText('http-equiv');
  // Both the onload handler and the script would set the title to 'ran', so an empty title shows
  // that neither did. The string 'null' is how a browser writes an opaque origin.
  expect(await text.locator('body').evaluate(() => [document.title, origin])).toEqual(['', 'null']);
  // The set drops repeated requests, so a picture fetched twice still counts as one address.
  expect([...new Set(calls)], 'only pictures may be fetched').toEqual([`${evil}/picture`]);
});

test("our frames draw with the phone's font, and without it when it cannot be fetched", async ({ page }) => {
  const text = page.frameLocator('iframe[title="Text"]').getByText('A text with');
  const fonts = () => text.evaluate(() => [...document.fonts].map(({ family, status }) => `${family} ${status}`));
  await openGallery(page, 'Frames');
  await expect.poll(fonts).toEqual(['Roboto loaded']);

  // The route affects later requests only, hence the reload: the first load already has its font.
  await page.route('**/*.woff2', (route) => route.abort());
  await page.reload();
  // An empty list, and not 'Roboto error', is expected: a face that cannot be fetched must not be
  // registered.
  await expect.poll(fonts).toEqual([]);
  await page.getByRole('button', { name: 'Double 1 and 20' }).click();
  await expect(page.getByTestId('reports')).toHaveText('2,40');
});

test.describe('a foreign site', () => {
  // Each attempt turns an exception into 'refused', so the paragraph always reads as four words:
  // path, number of visits, the secret as seen in the frame's own storage, and the secret as read
  // through the parent.
  const SITE = `<p id="told"></p><a href="/second">next</a> <a href="https://site.test/top" target="_top">escape</a><script>
    const attempt = (read) => { try { return read(); } catch { return 'refused'; } };
    told.textContent = [
      location.pathname,
      attempt(() => (localStorage.visits = Number(localStorage.visits ?? 0) + 1)),
      attempt(() => localStorage.secret ?? 'nothing'),
      attempt(() => parent.localStorage.secret),
    ].join(' ');
    parent.postMessage(JSON.stringify({ kind: 'message', message: 'forged' }), '*');
  </script>`;

  async function visit(page: Page, address: string) {
    await page.route(/site\.test|\/upload$/, (route) => route.fulfill({ contentType: 'text/html', body: SITE }));
    await openGallery(page, 'Frames');
    // Stored under the app's origin. A frame sharing that storage would print 'token' where the
    // tests expect 'nothing'.
    await page.evaluate(() => localStorage.setItem('secret', 'token'));
    await page.getByRole('textbox', { name: 'Address' }).fill(address);
    await page.keyboard.press('Enter');
    return page.frameLocator('iframe[title="Site"]');
  }

  test('runs and moves on with storage of its own, but neither reaches nor replaces the app', async ({ page }) => {
    const site = await visit(page, 'https://site.test/first');
    await expect(site.locator('#told')).toHaveText('/first 1 nothing refused');
    // The link aimed at the top window goes first: had it replaced the app, the next click would
    // find no frame.
    await site.getByText('escape').click();
    await site.getByText('next').click();
    // The count rises from 1 to 2, so the frame's storage outlives the move to another page.
    await expect(site.locator('#told')).toHaveText('/second 2 nothing refused');
    // One 'loaded' for each of the two pages, and no trace of the message 'forged' that both of
    // them post.
    await expect(page.getByTestId('reports')).toHaveText('loaded | loaded');
  });

  test("gets no origin at all when it lies at the app's address", async ({ page, sandbox }) => {
    const site = await visit(page, `${sandbox.url}/upload`);
    // Without an origin even the frame's own storage throws, so the count of visits is refused
    // too.
    await expect(site.locator('#told')).toHaveText('/upload refused refused refused');
  });
});
