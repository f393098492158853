import { escapeAttribute } from '@/core/utils/escapeHtml';
import type { ImagePressRecord, Size } from '../page/protocol';

export const SMALLEST_WIDTH = 20;

// A reopened draft brings the ids of an earlier run, which a count from zero would give out again.
let lastNumber = Date.now();

export function newPictureId() {
  lastNumber += 1;
  return `imagen_${lastNumber}`;
}

/** The largest size in whole pixels, of the picture's proportions, that the box holds. */
export function fitInto(box: Size, { width, height }: Size): Size {
  const ratio = Math.min(box.width / width, box.height / height);
  return { width: Math.round(width * ratio), height: Math.round(height * ratio) };
}

export function pictureElement(id: string, src: string, { width, height }: Size): string {
  const style = `width: ${width}px; height: ${height}px;`;
  return (
    `<img id="${id}" src="${escapeAttribute(src)}" style="${style}" data-customstyle="${style}"` +
    ` data-ignoreclick="true" data-idimage="${id}" />`
  );
}

/** The size that a tapped picture has in the text; none when its style sets no width. */
export function sizeOfPressed({ styles, drawn }: ImagePressRecord): Size | undefined {
  const read = (property: string) => {
    const [, number, unit] =
      new RegExp(`(?:^|;)\\s*${property}\\s*:\\s*([\\d.]+)\\s*([a-z%]*)`, 'i').exec(styles) ?? [];
    return { isSet: Number(number) > 0, pixels: unit?.toLowerCase() === 'px' ? Number(number) : 0 };
  };
  if (!read('width').isSet) return undefined;
  // What the style does not give in pixels is taken as drawn: a height of none would make the picture vanish.
  const width = read('width').pixels || drawn.width;
  const height = read('height').pixels || (width * drawn.height) / drawn.width;
  return height > 0 ? { width, height } : undefined;
}

export const heightAt = (width: number, reference: Size) => (width * reference.height) / reference.width;

export function sizeStyle(width: number, reference: Size) {
  return { width: `${Math.round(width)}px`, height: `${Math.max(1, Math.round(heightAt(width, reference)))}px` };
}
