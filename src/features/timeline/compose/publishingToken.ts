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

  const forDraft = (first: string | undefined, content: string) =>
    isSpent(first, content) ? undefined : current(first);

  return {
    /** `first` is the token that the composer opened with. */
    forDraft,
    /** Publishing goes on without a token where none can be had. So does another try then, or the same came twice. */
    async forSending(first: string | undefined, content: string, ask: () => Promise<string | undefined>) {
      if (!renewed || tried !== content) renewed = { token: forDraft(first, content) ?? (await ask()) };
      tried = content;
      return renewed.token;
    },
  };
}
