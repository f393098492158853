export function cropText(text: string, length = 30, ellipsis = '...', atWordBoundary = false): string {
  const cutLength = length > ellipsis.length ? length - ellipsis.length : length;
  if (text.length <= cutLength) return text;
  // Half an emoji would be drawn as a broken character.
  const cut = text.slice(0, cutLength).replace(/[\ud800-\udbff]$/, '');
  const boundary = atWordBoundary ? cut.search(/[ !.;?][^ !.;?]*$/) : -1;
  return (boundary > 0 ? cut.slice(0, boundary) : cut) + ellipsis;
}
