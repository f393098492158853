// Draws the logos, launcher icons and status pictures of src/images, and the browser's icon: `npm run pictures`.
import { execSync } from 'node:child_process';
import { chromium } from '@playwright/test';
import { phosphorPath } from './phosphor';

const BLUE = '#1479BB';
const PINK = '#E8387C';
const NAVY = '#17233D';
const WHITE = '#FFFFFF';

/**
 * Used twice in `mark`: filled as the leaf itself, and in the mask with a black stroke of 14,
 * which clears the ring for 7 units beyond the leaf's edge.
 */
const LEAF = 'M92 104C128 100 154 122 158 158C122 162 96 140 92 104Z';

/** A Q in conversation, with a leaf for its tail; 160 × 160. */
const mark = (ring: string, leaf: string) => `
  <mask id="gap"><rect width="160" height="160" fill="#fff"/><path d="${LEAF}" stroke="#000" stroke-width="14" stroke-linejoin="round"/></mask>
  <circle cx="78" cy="78" r="64" fill="none" stroke="${ring}" stroke-width="24" mask="url(#gap)"/>
  <g fill="${ring}"><circle cx="52" cy="76" r="9"/><circle cx="78" cy="76" r="9"/><circle cx="104" cy="76" r="9"/></g>
  <path d="${LEAF}" fill="${leaf}"/>`;

/** The name in one round stroke; 160 × 48. */
const word = (color: string) => `
  <g fill="none" stroke="${color}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round">
    <circle cx="14" cy="24" r="10.5"/><path d="M24.5 14V45"/>
    <path d="M34.5 14V25.500a9 9 0 0 0 18 0V14"/>
    <path d="M62 24H82.500a10.5 10.5 0 1 0 -3.5 7.8"/>
    <path d="M92 3V34.5"/>
    <path d="M101 14L110 34.500L119 14"/>
    <circle cx="135.5" cy="24" r="10.5"/><path d="M146 14V34.5"/>
  </g>`;

/**
 * The name starts at 176 and is 48 × 1.07, about 51, high. It ends near 227, just inside the box
 * of 228 that the upright logos use.
 */
const upright = (ring: string, leaf: string, name: string) =>
  `${mark(ring, leaf)}<g transform="translate(0 176) scale(1.07)">${word(name)}</g>`;

/**
 * Shrinks the mark about the centre of its box of 160. A share of 0.62 moves it by 30.4, so that
 * it spans 30.4 to 129.6.
 */
const launcher = (share: number) =>
  `<g transform="translate(${80 - 80 * share} ${80 - 80 * share}) scale(${share})">${mark(WHITE, WHITE)}</g>`;

const tile = (radius: number) => `<rect width="160" height="160" rx="${radius}" fill="${BLUE}"/>`;

const disc = (color: string, sign: string) => `<circle cx="128" cy="128" r="128" fill="${color}"/>${sign}`;
/**
 * Fits a path from the grid of 256 into the disc: 256 × 0.703 is about 180, and 38 on either side
 * centres it.
 */
const sign = (path: string) => `<path transform="translate(38 38) scale(0.703)" fill="${WHITE}" d="${path}"/>`;

/**
 * The keys become file names under `status/`. The icons are read while this object is built, so a
 * missing one stops the script before a browser starts.
 */
const statuses = {
  disponible: disc('#27AE60', sign(phosphorPath('check-fat', 'fill'))),
  enfermo: disc('#00A5B5', `<path fill="${WHITE}" d="M104 56h48v48h48v48h-48v48h-48v-48h-48v-48h48z"/>`),
  'de-vacaciones': disc('#F39200', sign(phosphorPath('tree-palm', 'fill'))),
  ocupado: disc('#E74C3C', `<rect x="52" y="106" width="152" height="44" rx="12" fill="${WHITE}"/>`),
  'de-viaje': disc(BLUE, sign(phosphorPath('airplane-tilt', 'fill'))),
  teletrabajo: disc('#7C4DFF', sign(phosphorPath('house', 'fill'))),
  'desconexion-digital': disc(NAVY, sign(phosphorPath('moon', 'fill'))),
};

/**
 * The box is the drawing's own coordinate system, and `scale` turns it into pixels: `icon` is 160
 * × 6.4 = 1024 wide, a status 256 × 0.375 = 96.
 */
type Picture = [file: string, box: [width: number, height: number], scale: number, drawing: string];

const pictures: Picture[] = [
  ['quelva_blanco', [160, 228], 2.5, upright(WHITE, WHITE, WHITE)],
  ['quelva_azul', [160, 228], 2.5, upright(BLUE, PINK, BLUE)],
  ['logoQuelva', [540, 160], 1.5, `${mark(BLUE, PINK)}<g transform="translate(188 24) scale(2.35)">${word(NAVY)}</g>`],
  ['icon', [160, 160], 6.4, tile(0) + launcher(0.62)],
  ['adaptive-icon', [160, 160], 6.4, launcher(0.42)],
  ['../../public/favicon', [160, 160], 0.4, tile(36) + launcher(0.72)],
  ['notification-icon', [160, 160], 0.6, launcher(0.92)],
  ...Object.entries(statuses).map(([name, drawing]): Picture => [`status/${name}`, [256, 256], 0.375, drawing]),
];

/**
 * The shell's output ends in a line break, which would otherwise become part of the path. If
 * `CHROME` is unset and the command is not found, `execSync` throws.
 */
const executablePath = process.env.CHROME ?? execSync('command -v chromium-headless-shell').toString().trim();
const browser = await chromium.launch({ executablePath });
const page = await browser.newPage();
// One page serves for all pictures, so they must be drawn in turn: viewport and content belong to
// the picture being saved.
for (const [file, [width, height], scale, drawing] of pictures) {
  // The svg has no size of its own and fills the width of the body. The viewport therefore has to
  // keep the proportions of the box, in whole pixels.
  await page.setViewportSize({ width: Math.round(width * scale), height: Math.round(height * scale) });
  await page.setContent(
    `<body style="margin:0"><svg style="display:block" viewBox="0 0 ${width} ${height}">${drawing}</svg></body>`,
  );
  // Without `omitBackground` the page's white would fill what the drawing leaves open, such as the
  // surroundings of `adaptive-icon`, which has no tile. The path counts from the working
  // directory.
  await page.screenshot({ path: `src/images/${file}.png`, omitBackground: true });
}
await browser.close();
