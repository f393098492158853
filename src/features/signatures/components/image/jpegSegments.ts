export const JPEG_PREFIX = 'data:image/jpeg;base64,';

const [MARK, START_OF_SCAN, APP0, APP7] = [0xff, 0xda, 0xe0, 0xe7];

/**
 * The picture without the application segments that the signing app cannot read. They are skipped by their length,
 * since a camera's holds a whole small JPEG with marks of its own. What is no sound JPEG goes on as it came.
 */
export function withoutAppSegments(image: string): string {
  try {
    const bytes = atob(image.replace(JPEG_PREFIX, ''));
    const byte = (at: number) => bytes.charCodeAt(at);
    let kept = bytes.slice(0, 2);
    for (let at = 2; byte(at) === MARK; ) {
      const kind = byte(at + 1);
      if (kind === START_OF_SCAN) return JPEG_PREFIX + btoa(kept + bytes.slice(at));
      // A mark may be padded with more of its first byte.
      const end = kind === MARK ? at + 1 : at + 2 + byte(at + 2) * 256 + byte(at + 3);
      if (kind < APP0 || kind > APP7) kept += bytes.slice(at, end);
      at = end;
    }
    return image;
  } catch {
    return image;
  }
}
