/** Base64 of a text's UTF-8 bytes: `btoa` alone only takes Latin-1. */
export function utf8ToBase64(text: string): string {
  let bytes = '';
  for (const byte of new TextEncoder().encode(text)) bytes += String.fromCharCode(byte);
  return btoa(bytes);
}
