export type Size = { width: number; height: number };

type Measures = Partial<Size> & { screenWidth: number; screenHeight: number; headerHeight: number };

/** The box of a picture in the viewing area. A side that cannot be told is 0. */
export function getOptimalSize({ width = 0, height = 0, screenWidth, screenHeight, headerHeight }: Measures): Size {
  const boxWidth = Math.min(screenWidth, width);
  const boxHeight = width ? Math.min((boxWidth * height) / width, screenHeight - headerHeight) : 0;
  return { width: Math.round(boxWidth), height: Math.round(boxHeight) };
}
