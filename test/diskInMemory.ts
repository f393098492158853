/**
 * Keeps a tree of folders and files in memory behind navigator.storage. Lookups start at the root
 * and create an entry only when asked to; a missing name or one of the other kind rejects with the
 * DOMException built here.
 */
const missing = () => new DOMException('Nothing has that name', 'NotFoundError');
const otherKind = () => new DOMException('It is of the other kind', 'TypeMismatchError');

class FileHandle {
  #content: File;

  constructor(name: string) {
    this.#content = new File([], name);
  }

  getFile = async () => this.#content;

  async createWritable() {
    const parts: BlobPart[] = [];
    return {
      write: async (part: BlobPart) => void parts.push(part),
      close: async () => {
        // Written parts become visible only on close. They replace the old content rather than
        // extend it, because each writer starts with no parts.
        this.#content = new File(parts, this.#content.name);
      },
    };
  }
}

class FolderHandle {
  readonly #entries = new Map<string, FileHandle | FolderHandle>();

  #entry<Handle extends FileHandle | FolderHandle>(Kind: new (name: string) => Handle, name: string, create = false) {
    // An existing entry is kept even with create set, so asking again returns the same handle with
    // its content.
    if (create && !this.#entries.has(name)) this.#entries.set(name, new Kind(name));
    const entry = this.#entries.get(name);
    if (!entry) throw missing();
    if (!(entry instanceof Kind)) throw otherKind();
    return entry;
  }

  getFileHandle = async (name: string, options?: { create?: boolean }) =>
    this.#entry(FileHandle, name, options?.create);

  getDirectoryHandle = async (name: string, options?: { create?: boolean }): Promise<FolderHandle> =>
    this.#entry(FolderHandle, name, options?.create);

  async removeEntry(name: string) {
    if (!this.#entries.delete(name)) throw missing();
  }

  async *keys() {
    yield* this.#entries.keys();
  }
}

/** The test page has no file system. This gives `@/platform/files` an empty one. */
export function emptyDisk() {
  const root = new FolderHandle();
  // Being configurable lets a later call define the property again with a new root, where it would
  // otherwise throw.
  Object.defineProperty(navigator, 'storage', { configurable: true, value: { getDirectory: async () => root } });
}
