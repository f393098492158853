import { expect, test } from 'vitest';
import { createPublishingToken } from './publishingToken';

// In the second correction "a" comes back after "b" and still gets a new token, since just the
// latest content tried is remembered.
test.each([
  ['a first try', undefined, ['a'], ['first'], 'first'],
  ['another try of the same', undefined, ['a', 'a'], ['first', 'first'], 'first'],
  ['a correction after a try', undefined, ['a', 'b', 'b'], ['first', 'new 1', 'new 1'], 'new 1'],
  ['a second correction', undefined, ['a', 'b', 'a'], ['first', 'new 1', 'new 2'], 'new 2'],
  ['a draft as it was kept', 'a', ['a'], ['first'], 'first'],
  ['a draft that was changed', 'a', ['b'], ['new 1'], 'new 1'],
])('%s goes with the right token', async (_, sentWith, contents, tokens, kept) => {
  const token = createPublishingToken(sentWith);
  let asked = 0;
  const sent = [];
  for (const content of contents) sent.push(await token.forSending('first', content, async () => `new ${++asked}`));
  expect(sent).toEqual(tokens);
  expect(token.forDraft('first', contents.at(-1) ?? '')).toBe(kept);
  // Every case has tried something by now, so a draft with other content must not take the token
  // along.
  expect(token.forDraft('first', 'changed since')).toBeUndefined();
});

test('what was tried without a token goes without one again, and other content with a new one', async () => {
  const token = createPublishingToken();
  const none = async () => undefined;
  const send = (content: string, ask = none as () => Promise<string | undefined>) =>
    token.forSending('late', content, ask);
  // The first token is not there yet and none can be had. When "late" turns up, the next try of
  // "a" still goes without one, as the earlier try may have been published.
  expect(await token.forSending(undefined, 'a', none)).toBeUndefined();
  expect(await send('a')).toBeUndefined();
  expect(await send('b', async () => 'new')).toBe('new');
  expect(await send('c')).toBeUndefined();
});
