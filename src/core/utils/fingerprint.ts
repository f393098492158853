/** Stands for a text that must not be kept itself, such as one with a password. Two texts hardly ever share one. */
export function fingerprint(text: string): string {
  let [first, second] = [0xdeadbeef, 0x41c6ce57];
  for (let at = 0; at < text.length; at++) {
    const code = text.charCodeAt(at);
    first = Math.imul(first ^ code, 0x9e3779b1);
    second = Math.imul(second ^ code, 0x5f356495);
  }
  return `${first} ${second}`;
}
