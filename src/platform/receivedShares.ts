import { applicationId } from 'expo-application';
import { clearSharedPayloads, getResolvedSharedPayloadsAsync, getSharedPayloads } from 'expo-sharing';

/** A link, a text or a file. `uri` can be read until `forget`. */
export type ReceivedShareItem = { weblink?: string; text?: string; uri?: string; fileName?: string; mimeType?: string };

export type ReceivedShares = {
  /** What another app has shared with this one; nothing when none has. */
  read(): Promise<ReceivedShareItem[]>;
  /** Forgets what was read. False when another app has shared something since: that stays, to be read. */
  forget(): boolean;
};

/** The sender names the file, and we read it with our own rights: it must not be one of this app's. */
function isOfAnotherApp(uri: string) {
  const provider = /^content:\/\/(?:[^/@]*@)?([\w.-]+)\//.exec(uri)?.[1];
  return !!provider && provider !== applicationId && !provider.startsWith(`${applicationId}.`);
}

let read: string | undefined;

export const receivedShares: ReceivedShares = {
  async read() {
    const payloads = getSharedPayloads();
    read = JSON.stringify(payloads);
    const [first] = payloads;
    // Resolving a link would fetch it.
    if (
      payloads.length === 1 &&
      first &&
      /^text\/plain$/.test(first.mimeType ?? '') &&
      !first.value.startsWith('content://')
    ) {
      return [first.shareType === 'url' ? { weblink: first.value } : { text: first.value }];
    }
    if (!first || !payloads.every(({ value }) => isOfAnotherApp(value))) return [];
    return (await getResolvedSharedPayloadsAsync()).map(({ contentUri, originalName, contentMimeType }) => ({
      // The library writes "file:/path".
      uri: contentUri?.replace(/^file:\/+/, 'file:///'),
      fileName: originalName ?? undefined,
      mimeType: contentMimeType ?? undefined,
    }));
  },
  forget() {
    if (JSON.stringify(getSharedPayloads()) !== read) return false;
    clearSharedPayloads();
    return true;
  },
};
