/*
 * Tests the support code the other specs lean on, not the app: how a lost answer looks to a
 * browser, and whether further phones take their options and report errors.
 */
import { expect, test } from './support/fixtures';

test('a browser meets a lost answer as a failure, and does not repeat the call by itself', async ({
  page,
  sandbox,
}) => {
  await page.goto('/mailbox');
  sandbox.loseAnswer('userDefaults_get');
  const outcome = await page.evaluate(
    (body) =>
      new Promise((resolve) => {
        const request = new XMLHttpRequest();
        // Resolves with the event's name, so 'load' would mean that an answer arrived.
        request.onload = request.onerror = ({ type }) => resolve(type);
        request.open('POST', '/userDefaults_get');
        request.send(body);
      }),
    JSON.stringify(sandbox.credentials('regular')),
  );
  expect(outcome).toBe('error');
  // The call did reach the server, once.
  expect(sandbox.calls('userDefaults_get')).toHaveLength(1);
});

test('a second phone has the options asked for, and its uncaught errors are noticed', async ({
  newPhone,
  pageErrors,
}) => {
  const other = await newPhone({ locale: 'pt-PT' });
  await other.goto('/mailbox');
  expect(await other.evaluate(() => [navigator.language, innerWidth, innerHeight])).toEqual(['pt-PT', 400, 800]);
  await other.addScriptTag({ content: 'throw new Error("boom")' });
  await expect.poll(() => pageErrors).toHaveLength(1);
  // The deliberate error is removed, leaving the shared list empty.
  pageErrors.pop();
});
