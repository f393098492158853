import type { OwnPage } from '@/platform/frame/documents';

/** `read` and `convert` answer with a JPEG's data address, cut to what is drawn, or with null when that is nothing. */
export type DrawingRequest = { op: 'read' | 'clear' | 'undo' | 'redo' } | { op: 'convert'; image: string };

// Text, since the phone's engine keeps no source of functions.
const script = `
const canvas = document.querySelector('canvas');
const pen = canvas.getContext('2d');
const [THINNEST, THICKEST, LONGEST_SIDE, BLANK] = [1, 4, 1600, 250];
let [strokes, undone, stroke] = [[], [], undefined];
let [reach, scale] = [{ x: 0, y: 0 }, 1];

function drawUpTo(points, at) {
  const middle = (a, b) => [(a.x + b.x) / 2, (a.y + b.y) / 2];
  const [first, second, third] = [2, 1, 0].map((back) => points[Math.max(0, at - back)]);
  pen.lineWidth = third.width;
  pen.beginPath();
  pen.moveTo(...middle(first, second));
  pen.quadraticCurveTo(second.x, second.y, ...middle(second, third));
  pen.lineTo(middle(second, third)[0] + 0.01, middle(second, third)[1]);
  pen.stroke();
}

function redraw() {
  canvas.width = innerWidth * devicePixelRatio;
  canvas.height = innerHeight * devicePixelRatio;
  // What was drawn before the phone turned shrinks into the new window, since only what is seen is read.
  scale = Math.min(1, innerWidth / reach.x, innerHeight / reach.y);
  pen.scale(devicePixelRatio * scale, devicePixelRatio * scale);
  pen.lineCap = 'round';
  for (const points of strokes) points.forEach((_, at) => drawUpTo(points, at));
}

function follow({ clientX, clientY, timeStamp: time }) {
  const [x, y] = [clientX / scale, clientY / scale];
  reach.x = Math.max(reach.x, Math.min(x, innerWidth / scale));
  reach.y = Math.max(reach.y, Math.min(y, innerHeight / scale));
  const last = stroke.at(-1);
  const speed = last ? Math.hypot(x - last.x, y - last.y) / Math.max(1, time - last.time) : 0.4;
  const width = Math.max(THINNEST, THICKEST / (1 + speed));
  stroke.push({ x, y, time, width: last ? 0.7 * last.width + 0.3 * width : width });
  drawUpTo(stroke, stroke.length - 1);
}

canvas.onpointerdown = (event) => {
  if (!event.isPrimary) return;
  canvas.setPointerCapture(event.pointerId);
  strokes.push((stroke = []));
  undone = [];
  follow(event);
};
canvas.onpointermove = (event) => event.isPrimary && stroke && follow(event);
canvas.onpointerup = canvas.onpointercancel = (event) => {
  if (!event.isPrimary || !stroke) return;
  follow(event);
  stroke = undefined;
};

function trimmedOnWhite(picture) {
  const ratio = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height));
  const [width, height] = [picture.width, picture.height].map((side) => Math.max(1, Math.round(side * ratio)));
  const sheet = (width, height) => Object.assign(document.createElement('canvas'), { width, height }).getContext('2d');
  const whole = sheet(width, height);
  whole.fillStyle = 'white';
  whole.fillRect(0, 0, width, height);
  whole.drawImage(picture, 0, 0, width, height);
  const { data } = whole.getImageData(0, 0, width, height);
  let [left, top, right, bottom] = [width, height, -1, -1];
  for (let y = 0, at = 0; y < height; y++) {
    for (let x = 0; x < width; x++, at += 4) {
      if (data[at] >= BLANK && data[at + 1] >= BLANK && data[at + 2] >= BLANK) continue;
      [left, top, right, bottom] = [Math.min(left, x), Math.min(top, y), Math.max(right, x), y];
    }
  }
  if (right < 0) return null;
  const cut = sheet(right - left + 1, bottom - top + 1);
  cut.drawImage(whole.canvas, -left, -top);
  return cut.canvas.toDataURL('image/jpeg');
}

host.listen(async ({ op, image }) => {
  if (op === 'read') return trimmedOnWhite(canvas);
  if (op === 'convert') {
    const picture = new Image();
    await new Promise((onload, onerror) => Object.assign(picture, { onload, onerror, src: image }));
    return trimmedOnWhite(picture);
  }
  if (op === 'clear') [strokes, undone, reach] = [[], [], { x: 0, y: 0 }];
  if (op === 'undo') undone.push(...strokes.splice(-1));
  if (op === 'redo') strokes.push(...undone.splice(-1));
  redraw();
});
addEventListener('resize', redraw);
redraw();`;

/** A pad to draw a signature on, which also turns any picture into a JPEG on white. */
export const drawingPage: OwnPage = {
  body: '<canvas></canvas>',
  style:
    'html, body { margin: 0; overflow: hidden; background: white } canvas { display: block; width: 100vw; height: 100vh; touch-action: none }',
  script,
};
