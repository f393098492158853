import { escapeHtml } from '../escapeHtml';
import { sameId } from '../sameId';

/** An anchor within one line; the group is its inner text. */
export const ANCHOR = /<a(?:\s[^>]*)?>(.*?)<\/a>/gi;

/** But for a table's cells: without one, the rest of its row would stand under the wrong headings. */
const EMPTY_ELEMENT = /<(?!t[dh][\s>])([^\s/<>][^\s<>]*)(?:\s+(?:[^\s/>][^>]*)?)?><\/\1>/g;

function removeEmptyTags(html: string): string {
  const rest = html.replace(EMPTY_ELEMENT, '');
  return rest === html ? html : removeEmptyTags(rest);
}

export function removeEmptyHTMLTags(html: string): string {
  return removeEmptyTags(html).replaceAll('&nbsp;', ' ');
}

const ATTRIBUTE = /([^\s=]+)=(?:"([^"]*)"|'([^']*)'|([^\s>]+))/g;

export interface UploadedEditorImage {
  idImage?: string | number;
  serverFileName?: string;
}

/** Puts the server's image element in place of each editor picture that has been uploaded. */
export function replaceImagesInTextEditor({
  text,
  files = [],
}: {
  text: string;
  files?: readonly UploadedEditorImage[];
}): string {
  return text.replace(/<img[^<>]*>/gi, (image) => {
    const attributes = [...image.matchAll(ATTRIBUTE)];
    const named = (part: string) => attributes.find(([, name]) => name?.includes(part));
    const id = named('idimage')?.slice(2).join('');
    const file = files.find(({ idImage }) => sameId(idImage, id));
    if (!file?.serverFileName) return image;
    const style = named('customstyle')?.[0].replace('data-customstyle', ' style') ?? '';
    return `<imagen-quelva${style}>${escapeHtml(file.serverFileName)}</imagen-quelva>`;
  });
}
