/*
 * Keeps pictures visible in the page while keeping their bulk out of the reported content. A
 * picture with a local address is requested from the app once and shows a blank drawing until
 * `showLocalPicture` delivers its data and goes over the editor again. `tidyPictures` undoes this
 * in the content it is given and swaps embedded data for a numbered mark. A press is remembered by
 * element, so that a later resize reaches the same picture.
 */
import { EMBEDDED_MARK, type PageCommands, type PictureIdentity } from '../protocol';
import { app, editor, exec, parse } from './dom';

const LOCAL = 'img[data-idimage]:is([src^="file:"], [src^="content:"], [src^="blob:"])';

const addressOf = (data: BlobPart, type: string) => URL.createObjectURL(new Blob([data], { type }));
const WAITING = `${addressOf('<svg xmlns="http://www.w3.org/2000/svg"/>', 'image/svg+xml')}#waiting`;

/** By local address, the copy to show. It goes into `srcset`, so that `src` stays as the app wrote it. */
const copies = new Map<string, string>();
const embedded = new Map<string, number>();
let pressed: HTMLImageElement | undefined;

export function showLocalPictures(content: ParentNode) {
  for (const picture of content.querySelectorAll(LOCAL)) {
    const src = picture.getAttribute('src') ?? '';
    if (!copies.has(src)) {
      // Stored before the request, so a second picture with this address finds an entry and asks
      // for nothing.
      copies.set(src, WAITING);
      app.post({ type: 'localPicture', src });
    }
    picture.setAttribute('srcset', copies.get(src) ?? WAITING);
  }
}

export const showLocalPicture: PageCommands['showLocalPicture'] = ({ src, dataUrl }) => {
  // `data:image/png;base64,AAAA` splits into an empty string, `image/png` and `AAAA`.
  const [, type = '', base64 = ''] = dataUrl.split(/^data:|;base64,/);
  const bytes = Uint8Array.from(atob(base64), (character) => character.charCodeAt(0));
  copies.set(src, addressOf(bytes, type));
  showLocalPictures(editor);
};

export function insertPicture(html: string) {
  const template = parse(html);
  showLocalPictures(template.content);
  exec('insertHTML', template.innerHTML);
}

/** An embedded photo weighs megabytes; sent with every key, it would make typing lag. */
export function tidyPictures(content: DocumentFragment) {
  for (const picture of content.querySelectorAll(LOCAL)) picture.removeAttribute('srcset');
  for (const picture of content.querySelectorAll('img[src^="data:"]')) {
    const src = picture.getAttribute('src') ?? '';
    if (!embedded.has(src)) {
      if (/["&<>]/.test(src)) continue;
      // The size before the entry is added serves as its number: the first picture gets 0, the
      // next 1. The data is posted this once; later readings send only the mark.
      app.post({ type: 'embeddedPicture', index: embedded.size, src });
      embedded.set(src, embedded.size);
    }
    picture.setAttribute('src', `${EMBEDDED_MARK}${embedded.get(src)}${EMBEDDED_MARK}`);
  }
}

const identify = (picture: HTMLImageElement): PictureIdentity => ({
  idImage: picture.dataset.idimage,
  adjunto: picture.dataset.adjunto ?? picture.getAttribute('adjunto') ?? undefined,
  urlImage: picture.getAttribute('src') ?? undefined,
});

export function reportPress(picture: HTMLImageElement) {
  pressed = picture;
  const { top, width, height } = picture.getBoundingClientRect();
  const styles = picture.getAttribute('style') ?? '';
  app.post({ type: 'pressImage', picture: { ...identify(picture), positionY: top, styles, drawn: { width, height } } });
}

export const updateImageSize: PageCommands['updateImageSize'] = ({ currentSize, ...wanted }) => {
  // The first identity that has a value decides, in this order. With none, only the pressed
  // picture can match.
  const key = (['idImage', 'adjunto', 'urlImage'] as const).find((name) => wanted[name]);
  const matching = [...editor.querySelectorAll('img')].filter((img) => !key || identify(img)[key] === wanted[key]);
  // A text may hold one picture twice.
  const picture = matching.find((img) => img === pressed) ?? (key && matching[0]);
  if (!picture) return;
  Object.assign(picture.style, currentSize);
  picture.dataset.customstyle = `width: ${currentSize.width}; height: ${currentSize.height};`;
};
