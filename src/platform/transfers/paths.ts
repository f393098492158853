export const isUri = (path: string) => /^[a-z][a-z\d+.-]*:/i.test(path);

/** Other people's file names end up in paths, so no path may climb out of its folder. */
export function pathSegments(path: string): string[] {
  const segments = path.split('/').filter((segment) => segment !== '' && segment !== '.');
  if (segments.includes('..')) throw new Error('A path may not contain ".."');
  return segments;
}
