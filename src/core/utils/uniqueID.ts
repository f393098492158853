/** A temporary id for something that the server has not numbered yet. */
export function uniqueID(prefix = ''): string {
  return prefix + (Date.now().toString(36) + Math.random().toString(36).slice(2, 7)).toUpperCase();
}

let lastLocalId = 0;

/** The app-wide counter of local identifiers: 1, 2, 3… for as long as the program runs. */
export function nextLocalId(): number {
  lastLocalId += 1;
  return lastLocalId;
}
