/*
 * Hosts the editing page in a web frame and translates in both directions: calls on the handle
 * become posted commands, and messages from the page become callbacks. The page speaks first, with
 * `started`, and is answered with `load`, which carries the text and the settings. After that each
 * change brings the whole HTML, with embedded pictures replaced by numbers that are resolved here
 * before the caller sees it.
 */
import { type Ref, useImperativeHandle, useRef } from 'react';
import { Keyboard } from 'react-native';
import { t } from '@/i18n';
import { imagePicker } from '@/platform/imagePicker';
import { WebFrame, type WebFrameHandle } from '@/platform/WebFrame';
import { editorPage } from './editorPage';
import {
  type BeforeInput,
  EMBEDDED_MARK,
  type Format,
  type ImagePressRecord,
  type KeyDown,
  type PageCommands,
  type PageEvent,
} from './protocol';

export type RichEditorHandle = Omit<PageCommands, 'load' | 'showLocalPicture'>;

type Props = {
  /** Read when the editor starts. */
  initialContentHTML: string;
  placeholder?: string;
  editorInitializedCallback: () => void;
  onChange: (html: string) => void;
  /** The formats that hold at the caret. */
  onFormats: (formats: Format[]) => void;
  onKeyDown?: (event: KeyDown) => void;
  onBeforeInput?: (event: BeforeInput) => void;
  /** The person moved the caret to a place that is not in a mention being typed. */
  onMentionLeft: () => void;
  onPressImage?: (picture: ImagePressRecord) => void;
  ref: Ref<RichEditorHandle>;
};

const PREVIEW_SIZE = 1280;

/** The editing surface. It fills its room and scrolls by itself, which keeps the caret in sight. */
export function RichEditor({ ref, initialContentHTML, placeholder = '', ...on }: Props) {
  const frame = useRef<WebFrameHandle>(null);
  // A page that the system has ended starts again from the last text that it reported.
  const html = useRef(initialContentHTML);
  // Addresses of embedded pictures at the index that the page gave them, filled by one event and
  // read at the next changes.
  const embedded = useRef<string[]>([]);

  // Makes the sender for one command. The rest parameter lets it serve commands with and without
  // an argument, typed by `PageCommands`.
  function command<Name extends keyof PageCommands>(name: Name, { takesFocus = false } = {}) {
    return (...[argument]: Parameters<PageCommands[Name]>) => {
      // The focus goes to the frame before the command is posted, for commands that act at the
      // caret and let typing go on there.
      if (takesFocus) frame.current?.focus();
      frame.current?.post({ name, argument });
    };
  }

  useImperativeHandle(ref, () => ({
    focusContentEditor: command('focusContentEditor', { takesFocus: true }),
    format: command('format', { takesFocus: true }),
    insertText: command('insertText', { takesFocus: true }),
    insertMentionQuelva: command('insertMentionQuelva', { takesFocus: true }),
    insertImageHTML: command('insertImageHTML', { takesFocus: true }),
    insertTrackingMarker: command('insertTrackingMarker'),
    quelvaDeleteTrackingMention: command('quelvaDeleteTrackingMention'),
    updateImageSize: command('updateImageSize'),
    // Both halves are needed: the page gets its own command, and the native side closes the
    // keyboard.
    dismissKeyboard() {
      command('dismissKeyboard')();
      Keyboard.dismiss();
    },
  }));

  function handleEvent(event: PageEvent) {
    switch (event.type) {
      case 'started': {
        // When both listeners are given, `keyDown` wins; with neither, the page is told of no key
        // event to report.
        const keyEvents = on.onKeyDown ? 'keyDown' : on.onBeforeInput && 'beforeInput';
        command('load')({ html: html.current, placeholder, label: t('MSG_editor_de_texto'), keyEvents });
        return on.editorInitializedCallback();
      }
      case 'change':
        // Splitting puts text at even positions and numbers at odd ones: "a", mark, "0", mark, "b"
        // becomes "a", "0", "b", and the "0" gives way to the first stored address. This holds
        // even when the HTML begins with a mark, as the first part is then empty. The address must
        // have arrived before the change that names it.
        html.current = event.html
          .split(EMBEDDED_MARK)
          .map((part, position) => (position % 2 ? embedded.current[Number(part)] : part))
          .join('');
        return on.onChange(html.current);
      case 'embeddedPicture':
        embedded.current[event.index] = event.src;
        return;
      // Reading takes time, so the reply repeats the picture's `src`; replies may then come back
      // in another order than the requests.
      case 'localPicture':
        // A file that is gone keeps its grey box.
        return void imagePicker.readPreview(event.src, PREVIEW_SIZE).then(
          (dataUrl) => command('showLocalPicture')({ src: event.src, dataUrl }),
          () => {},
        );
      case 'formats':
        return on.onFormats(event.formats);
      case 'keyDown':
        return on.onKeyDown?.(event.event);
      case 'beforeInput':
        return on.onBeforeInput?.(event.event);
      case 'mentionLeft':
        return on.onMentionLeft();
      case 'pressImage':
        return on.onPressImage?.(event.picture);
    }
  }

  return (
    <WebFrame
      ref={frame}
      page={editorPage}
      title={t('MSG_editor_de_texto')}
      onMessage={(event) => handleEvent(event as PageEvent)}
    />
  );
}
