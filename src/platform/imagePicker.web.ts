/*
 * Picks pictures through a hidden file input and turns each chosen file into a record whose `uri`
 * is an object address. With `maxSize` or `quality`, a picture is decoded, drawn on a canvas and
 * encoded as a JPEG, and that new file goes through `toRecord` once more. Previews share the
 * canvas step but end as a WebP data address.
 */
import type { ImagePicker, PickedImageRecord, PickOptions } from './imagePicker';

export function chooseFiles(attributes: { accept?: string; multiple?: boolean; capture?: string }): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), { type: 'file', hidden: true }, attributes);
  document.body.append(input);
  return new Promise((resolve) => {
    const done = () => {
      input.remove();
      resolve([...(input.files ?? [])]);
    };
    input.addEventListener('change', done);
    // A dismissed dialog fires `cancel` and no `change`; without this the promise would stay
    // pending.
    input.addEventListener('cancel', done);
    input.click();
  });
}

async function load(uri: string) {
  const image = Object.assign(new Image(), { src: uri });
  await image.decode();
  return image;
}

function reduced(image: HTMLImageElement, maxSize = Number.POSITIVE_INFINITY, background = 'transparent') {
  // Shrinks but never enlarges: 4000 × 3000 with a `maxSize` of 1000 gives 0.25, so 1000 × 750.
  // Without `maxSize` the ratio is 1.
  const ratio = Math.min(1, maxSize / Math.max(image.width, image.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(image.width * ratio));
  // At least one pixel, since a canvas without height cannot be encoded: 4000 × 1 at 0.25 would
  // round to 0.
  canvas.height = Math.max(1, Math.round(image.height * ratio));
  const context = canvas.getContext('2d');
  if (!context) throw new Error('The picture cannot be drawn');
  context.fillStyle = background;
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas;
}

const toBase64 = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).replace(/^[^,]*,/, ''));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });

export const describe = (file: File) => ({
  uri: URL.createObjectURL(file),
  fileName: file.name,
  fileSize: file.size,
  type: file.type,
});

async function toRecord(file: File, { maxSize, quality, includeBase64 }: PickOptions): Promise<PickedImageRecord> {
  const record = describe(file);
  // A video is not decoded: its size is given as 0 × 0, and neither the conversion options nor
  // `includeBase64` apply.
  if (file.type.startsWith('video/')) return { ...record, width: 0, height: 0 };

  const image = await load(record.uri);
  if (maxSize === undefined && quality === undefined) {
    const base64 = includeBase64 ? await toBase64(file) : undefined;
    return { ...record, width: image.width, height: image.height, base64 };
  }

  // JPEG has no transparency, so see-through parts are laid on white instead of turning black.
  const canvas = reduced(image, maxSize, 'white');
  // The picture is already drawn, so the original's address can go; the JPEG gets its own in the
  // second pass.
  URL.revokeObjectURL(record.uri);
  const jpeg = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality));
  if (!jpeg) throw new Error('The picture cannot be converted');
  // Without the size options, the second pass takes the early return above, which ends the
  // recursion. Both "scan.png" and "scan" become "scan.jpg".
  return toRecord(new File([jpeg], file.name.replace(/(\.\w+)?$/, '.jpg'), { type: jpeg.type }), { includeBase64 });
}

export const imagePicker: ImagePicker = {
  async takePhoto(options = {}) {
    const files = await chooseFiles({ accept: 'image/*', capture: 'environment' });
    return Promise.all(files.map((file) => toRecord(file, options)));
  },

  async pickFromLibrary({ multiple = false, videos, ...options } = {}) {
    const files = await chooseFiles({ accept: videos ? 'image/*,video/*' : 'image/*', multiple });
    return Promise.all(files.map((file) => toRecord(file, options)));
  },

  readPreview: async (uri, maxSize) => reduced(await load(uri), maxSize).toDataURL('image/webp', 0.8),
};
