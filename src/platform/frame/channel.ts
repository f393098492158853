type Envelope = { key: string } & (
  | { kind: 'ready' }
  | { kind: 'message'; message: unknown }
  | { kind: 'navigation'; url: string }
  | { kind: 'answer'; id: number; message?: unknown; error?: string }
);

export type ChannelListeners = {
  /** A message that the script of an own page posted. */
  onMessage?: (message: unknown) => void;
  /**
   * An address that the frame refused to go to: a pressed link, as it is written, or another app's address such as
   * "intent:". It comes from the page, so whoever opens it checks it first.
   */
  onNavigation?: (url: string) => void;
};

function open(text: unknown, key: string): Envelope | undefined {
  try {
    const envelope: Envelope = JSON.parse(String(text));
    return envelope.key === key ? envelope : undefined;
  } catch {
    return undefined;
  }
}

/** The app's end of the conversation with one document. What is sent before the page listens waits, in order. */
export function createChannel(key: string, deliver: (text: string) => void) {
  let waiting: string[] | undefined = [];
  let lastId = 0;
  const requests = new Map<number, { resolve: (answer: unknown) => void; reject: (error: Error) => void }>();

  function send(message: unknown, id?: number) {
    const text = JSON.stringify({ key, id, message });
    if (waiting) waiting.push(text);
    else deliver(text);
  }

  return {
    key,
    post: (message: unknown) => send(message),
    request: (message: unknown) =>
      new Promise<unknown>((resolve, reject) => {
        lastId += 1;
        requests.set(lastId, { resolve, reject });
        send(message, lastId);
      }),
    receive(text: unknown, listeners: ChannelListeners) {
      const envelope = open(text, key);
      if (envelope?.kind === 'message') listeners.onMessage?.(envelope.message);
      else if (envelope?.kind === 'navigation') listeners.onNavigation?.(envelope.url);
      else if (envelope?.kind === 'answer') {
        const request = requests.get(envelope.id);
        requests.delete(envelope.id);
        if (envelope.error === undefined) request?.resolve(envelope.message);
        else request?.reject(new Error(envelope.error));
      } else if (envelope?.kind === 'ready') {
        const texts = waiting ?? [];
        waiting = undefined;
        for (const waited of texts) deliver(waited);
      }
    },
    close() {
      for (const request of requests.values()) request.reject(new Error('The page was closed before it answered'));
      requests.clear();
    },
  };
}
