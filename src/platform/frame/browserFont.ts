import roboto from '@fontsource-variable/roboto/files/roboto-latin-wght-normal.woff2';

const PATIENCE_MS = 2000;

/** The style that gives a frame the phone's font. It carries the font itself, as the frame may fetch none from us. */
export async function loadFrameFont(): Promise<string> {
  const answer = await fetch(String(roboto), { signal: AbortSignal.timeout(PATIENCE_MS) });
  if (!answer.ok) throw new Error('The font could not be fetched');
  const bytes = Array.from(new Uint8Array(await answer.arrayBuffer()), (byte) => String.fromCharCode(byte));
  const address = `data:font/woff2;base64,${btoa(bytes.join(''))}`;
  return `@font-face{font-family:Roboto;font-weight:100 900;src:url(${address})}html{font-family:Roboto,sans-serif}`;
}
