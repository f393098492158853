export function isEmail(text: string): boolean {
  return /^[a-z0-9._%+-]+@[a-z0-9.-]+\.[a-z]{2,10}$/i.test(text);
}

export function isURL2(text: string): boolean {
  return /^https?:\/\/(?:www\.|(?!www))[^\s.]+\.\S{2,}$/i.test(text);
}

/** Percent-decodes a text that may hold plain percent signs ("50% off"). What can't be decoded comes back as it is. */
export function decodeURIComponentSafe<Text extends string | null | undefined>(text: Text): Text | string {
  if (!text) return text;
  try {
    return decodeURIComponent(text.replace(/%(?!\d[\da-f])/gi, '%25'));
  } catch {
    return text;
  }
}

export function replaceStrangeTilde(text: string): string {
  return encodeURI(text);
}
