/*
 * Turns what the system hands over into one record, names it for the sheet's title and takes it to
 * the chosen screen. `parseShared` copies files into the app's own folder through `keepFile`, so
 * the record stays readable later. `sendShareData` looks at the current route first, to decide
 * between updating, replacing and pushing.
 */
import { CommonActions } from '@react-navigation/native';
import { getNavigation, push, replace } from '@/core/navigation/navigation';
import { receivedFolder } from '@/core/storage/ownFiles';
import { type Id, sameId } from '@/core/utils/sameId';
import { normalizeFileName } from '@/core/utils/TextUtils';
import { sentenceCase } from '@/core/utils/text/letters';
import { uniqueID } from '@/core/utils/uniqueID';
import { extensionesImagenes, getFilenameExtension } from '@/features/files/FilesUtils';
import { normalizeFilename } from '@/features/files/localFiles';
import type { SharedContentRecord, SharedFileRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import type { ReceivedShareItem } from '@/platform/receivedShares';
import type { ShareTarget } from './ShareSheet';

/** The sender's leave to read a file ends with the share, so the app keeps a copy under a name of its own. */
async function keepFile({ uri = '', fileName, mimeType }: ReceivedShareItem): Promise<SharedFileRecord> {
  // Keeps only the last part of a path, with either kind of slash: "a/b\c.pdf" becomes "c.pdf". A
  // missing or empty name gets a general one.
  const name = normalizeFilename({ fileName: fileName?.split(/[/\\]/).pop() || t('MSG_archivo'), mimeType });
  const extension = getFilenameExtension(name);
  // The unique name keeps two shares called "photo.jpg" from overwriting each other. The original
  // name lives on in `fileName`, for display.
  const path = `${receivedFolder()}/${normalizeFileName(`${uniqueID()}.${extension}`)}`;
  await files.copy(uri, path);
  return {
    fileName: name,
    uri: await files.showableUri(path),
    mimeType,
    extension,
    fileSize: (await files.check(path))?.size ?? 0,
  };
}

/** Rejects when a file can't be read. */
export async function parseShared(items: ReceivedShareItem[]): Promise<SharedContentRecord | undefined> {
  // Link and text count only when the share is a single item. With two or more, the empty object
  // stands in and just the items with a `uri` are used.
  const { weblink, text } = (items.length === 1 && items[0]) || {};
  if (weblink) return { type: 'url', value: { text: weblink } };
  if (text) return { type: 'text', value: { text } };
  const values = await Promise.all(items.filter(({ uri }) => uri).map(keepFile));
  // A share with nothing usable gives undefined. Otherwise `value` is the first of `values`, which
  // keep the order of the items.
  return values[0] && { type: 'file', value: values[0], values };
}

/**
 * One file of another kind is enough to make the whole share count as files. An empty list would
 * count as pictures.
 */
export const arePictures = (shared: SharedFileRecord[]) =>
  shared.every(({ extension = '' }) => extensionesImagenes.includes(extension));

export function titleOf(content: SharedContentRecord) {
  const title = (kind: string) => sentenceCase(`${t('MSG_compartir')} ${kind}`);
  if (content.type !== 'file') return title(t(content.type === 'url' ? 'MSG_enlace' : 'MSG_texto'));
  const { length } = content.values;
  const [one, several] = arePictures(content.values)
    ? [t('MSG_imagen'), t('MSG_imagenes')]
    : [t('MSG_archivo'), t('MSG_ficheros')];
  return title(length > 1 ? `${one} ${length} ${several}` : one);
}

/** Opens the chosen screen with the content. A conversation never comes to lie on another. */
export function sendShareData(
  target: ShareTarget | { route: 'importEventFormFile' },
  shareDataFromSelector: SharedContentRecord,
) {
  // Before there is a navigation, the current route is undefined, and the content is simply
  // pushed.
  const navigation = getNavigation();
  const current = navigation?.getCurrentRoute();
  const inConversation = current?.name === 'conversation';
  if (target.route === 'conversation') {
    // The same chat already on screen just receives the content as a param. A different open
    // conversation is replaced, and from any other screen the chosen one is pushed.
    const { chat } = target;
    const isOpen = inConversation && sameId((current.params as { idChat?: Id }).idChat, chat.idChat);
    if (isOpen) navigation?.dispatch(CommonActions.setParams({ shareDataFromSelector }));
    else (inConversation ? replace : push)('conversation', { chat, idChat: chat.idChat, shareDataFromSelector });
  } else if (target.route === 'chat' && (inConversation || current?.name === 'chat')) {
    // From a conversation or the list of chats itself, choosing goes on in a separate `shareWith`
    // screen.
    push('shareWith', { shareWith: true, shareDataFromSelector });
  } else push(target.route, { shareDataFromSelector });
}
