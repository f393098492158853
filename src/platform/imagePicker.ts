import { File } from 'expo-file-system';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import { type ImagePickerAsset, launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';

export type PickedImageRecord = {
  /** The local address. */
  uri: string;
  width: number;
  height: number;
  fileName: string;
  fileSize: number;
  /** The MIME type. */
  type: string;
  base64?: string;
};

export type PickOptions = {
  /** The longest side, in pixels. With this or `quality` a picture comes back as a JPEG; without, as it is stored. */
  maxSize?: number;
  /** From 0 to 1. */
  quality?: number;
  includeBase64?: boolean;
};

export type LibraryOptions = PickOptions & { multiple?: boolean; videos?: boolean };

/** Both pickers give an empty list when the person cancels, and fail when what was picked cannot be read. */
export type ImagePicker = {
  /** The caller has asked for the camera permission. The photo is not saved to the album. */
  takePhoto(options?: PickOptions): Promise<PickedImageRecord[]>;
  pickFromLibrary(options?: LibraryOptions): Promise<PickedImageRecord[]>;
  /** A reduced copy of a local picture as a data address, for a web frame, which cannot read local files. */
  readPreview(uri: string, maxSize: number): Promise<string>;
};

async function reduced(uri: string, maxSize = Number.POSITIVE_INFINITY) {
  const whole = await ImageManipulator.manipulate(uri).renderAsync();
  if (Math.max(whole.width, whole.height) <= maxSize) return whole;
  const size = whole.width >= whole.height ? { width: maxSize } : { height: maxSize };
  try {
    return await ImageManipulator.manipulate(whole).resize(size).renderAsync();
  } finally {
    whole.release();
  }
}

async function toRecord(asset: ImagePickerAsset, { maxSize, quality, includeBase64 }: PickOptions) {
  const isVideo = asset.type === 'video';
  const converts = !isVideo && (maxSize !== undefined || quality !== undefined);
  const { uri, width, height } = converts
    ? await (await reduced(asset.uri, maxSize)).saveAsync({ format: SaveFormat.JPEG, compress: quality })
    : asset;
  const file = new File(uri);
  const name = asset.fileName ?? file.name;
  return {
    uri,
    width,
    height,
    fileName: converts ? name.replace(/(\.\w+)?$/, '.jpg') : name,
    fileSize: file.size,
    type: converts ? 'image/jpeg' : (asset.mimeType ?? file.type),
    base64: includeBase64 && !isVideo ? await file.base64() : undefined,
  };
}

export const imagePicker: ImagePicker = {
  async takePhoto(options = {}) {
    const { assets } = await launchCameraAsync({ mediaTypes: 'images' });
    return Promise.all((assets ?? []).map((asset) => toRecord(asset, options)));
  },

  async pickFromLibrary({ multiple, videos, ...options } = {}) {
    const { assets } = await launchImageLibraryAsync({
      mediaTypes: videos ? ['images', 'videos'] : 'images',
      allowsMultipleSelection: multiple,
    });
    const records: PickedImageRecord[] = [];
    // One at a time: a decoded photo takes some fifty megabytes.
    for (const asset of assets ?? []) records.push(await toRecord(asset, options));
    return records;
  },

  async readPreview(uri, maxSize) {
    const picture = await reduced(uri, maxSize);
    const saved = await picture.saveAsync({ format: SaveFormat.WEBP, compress: 0.8, base64: true });
    new File(saved.uri).delete();
    return `data:image/webp;base64,${saved.base64}`;
  },
};
