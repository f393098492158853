import { useRef, useState } from 'react';
import { watchSession } from '@/core/sessionScope';
import type { PickedImageRecord } from '@/platform/imagePicker';
import { type EditorFiles, resetEditorData, setEditorData } from './editorData';
import type { MentionCandidate } from './mentions/tracking';
import { type ImagePressRecord, MENTION_START, type Size } from './page/protocol';
import type { RichEditorHandle } from './page/RichEditor';
import { fitInto, newPictureId, pictureElement, sizeStyle } from './pictures/pictureSizes';
import { createTypingStats } from './typingStats';

export type TextEditorOptions = {
  initHTML?: string;
  placeholder?: string;
  canMention?: boolean;
  usersCanBeMentioned?: readonly MentionCandidate[];
  /** Keys are only seen, and so counted, while mentions are on. */
  statsEnabled?: boolean;
  canAddImages?: boolean;
  /** At every change, for a caller that must not lose the text should the editor never be closed. */
  onEdit?: (html: string) => void;
  /** Likewise, with every picture so far, at each one that is inserted. */
  onPicture?: (files: EditorFiles) => void;
  /** Called after the result has been stored; `getEditorData` reads it. */
  onClose: () => void;
};

/** What lasts over all the openings of one editor. */
export const createEditorMemory = (files: EditorFiles = {}) => ({
  files,
  stats: createTypingStats(),
  hasLoaded: false,
});

export type EditorMemory = ReturnType<typeof createEditorMemory>;

export type TextEditing = ReturnType<typeof useTextEditor>;

/** One opening of the editor, as a modal or as a screen. The text is no state: typing draws nothing anew. */
export function useTextEditor(options: TextEditorOptions, memory: EditorMemory) {
  const editor = useRef<RichEditorHandle>(null);
  const [initHTML] = useState(options.initHTML ?? '');
  const [sameSession] = useState(watchSession);
  const edited = useRef<string>(undefined);

  return {
    options,
    memory,
    editor,
    initHTML,

    handleChange(html: string) {
      edited.current = html;
      options.onEdit?.(html.replaceAll(MENTION_START, '@'));
    },

    insertPicture(picture: PickedImageRecord, src: string, box: Size) {
      const idImage = newPictureId();
      const size = fitInto(box, picture);
      memory.files = { ...memory.files, [idImage]: { ...picture, idImage } };
      options.onPicture?.(memory.files);
      editor.current?.insertImageHTML(pictureElement(idImage, src, size));
      return { idImage, size };
    },

    resizePicture({ idImage, adjunto, urlImage }: ImagePressRecord, width: number, reference: Size) {
      editor.current?.updateImageSize({ idImage, adjunto, urlImage, currentSize: sizeStyle(width, reference) });
    },

    close() {
      setEditorData({
        text: edited.current?.replaceAll(MENTION_START, '@') ?? initHTML,
        files: memory.files,
        stats: options.statsEnabled ? memory.stats.totals() : undefined,
      });
      options.onClose();
      // An editor closed by the end of the session hands its text to its caller, and leaves none for the next person.
      if (!sameSession()) resetEditorData();
    },
  };
}
