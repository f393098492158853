/**
 * The server publishes once for each token. So another try of the same content goes with the same one, and other
 * content needs a new one: under the old one it would be taken for a repetition, and dropped.
 *
 * `sentWith` is the only content that a draft's token may still be sent with, as it may have been published elsewhere.
 */
export function createPublishingToken(sentWith?: string) {
  let tried = sentWith;
  let renewed: { token?: string } | undefined;
  const current = (first?: string) => (renewed ?? { token: first }).token;
  const isSpent = (first: string | undefined, content: string) => !!current(first) && !!tried && tried !== content;

  return {
    /** `first` is the token that the composer opened with. */
    forDraft: (first: string | undefined, content: string) => (isSpent(first, content) ? undefined : current(first)),
    /** Publishing goes on without a token where none can be had. */
    async forSending(first: string | undefined, content: string, ask: () => Promise<string | undefined>) {
      if (isSpent(first, content)) renewed = { token: await ask() };
      tried = content;
      return current(first);
    },
  };
}
