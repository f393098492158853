/*
 * Lays out the rich editor with its mention strip and toolbar, and wires them to one editing
 * session. The editor ref, the options and the memory come from `editing`; the loading flag and
 * the active formats live here. Keys go from the editor to the mention tracking and the typing
 * count, and the toolbar sends its formats back through the ref. Options that are off are passed
 * down as undefined handlers.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Loading } from '@/components/ui/Loading';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { AppStyles } from '@/components/ui/theme';
import { isIOS } from '@/platform/os';
import { MentionsList } from './mentions/MentionsList';
import { handleOnBeforeInput, handleOnPressKey, type MentionCandidate } from './mentions/tracking';
import { useMentions } from './mentions/useMentions';
import { EDITOR_PADDING } from './page/editorPage';
import type { Format, ImagePressRecord, Size } from './page/protocol';
import { RichEditor } from './page/RichEditor';
import { RichToolbar } from './page/RichToolbar';
import type { TextEditing } from './useTextEditor';

/**
 * `editing` is owned by the caller, so its memory can outlast one mounting of this component.
 */
type Props = {
  editing: TextEditing;
  onPressAddImage: () => void;
  onPressImage: (picture: ImagePressRecord) => void;
  /** The room that the text has. */
  onTextBox?: (box: Size) => void;
};

/**
 * One shared array, so that `useMentions` gets the same reference at each render when there are no
 * candidates.
 */
const NOBODY: readonly MentionCandidate[] = [];

/** The surface, the mention strip and the toolbar, which the modal and the screen share. */
export function EditorBody({ editing, onPressAddImage, onPressImage, onTextBox }: Props) {
  const { editor, memory } = editing;
  const { placeholder, canMention, canAddImages, usersCanBeMentioned } = editing.options;
  // Read at mounting only: if this editing has loaded before, the loading cover is not shown
  // again.
  const [isLoading, setLoading] = useState(!memory.hasLoaded);
  const [formats, setFormats] = useState<Format[]>([]);
  const mentions = useMentions(editor, usersCanBeMentioned ?? NOBODY);

  // Runs when the editor reports that it is initialized. Focus has to wait for this, and the
  // optional call covers a ref that is empty by then.
  function handleReady() {
    memory.hasLoaded = true;
    setLoading(false);
    editor.current?.focusContentEditor();
  }

  // Both key routes end here. `decide` gets what was typed so far and works out the mention state,
  // and the key is then added to the typing statistics.
  function handleKey(decide: Parameters<typeof mentions.track>[0]) {
    mentions.track(decide);
    memory.stats.countKey();
  }

  // The outer `onLayout` reports the text's room without the padding, which is taken off on both
  // sides: with a horizontal padding of 10, a width of 400 would give 380. The platform picks one
  // key source, `onKeyDown` on iOS and `onBeforeInput` elsewhere, so one key is not handled twice.
  return (
    <View style={styles.fill}>
      <View
        style={styles.fill}
        onLayout={({ nativeEvent: { layout } }) =>
          onTextBox?.({
            width: layout.width - 2 * EDITOR_PADDING.horizontal,
            height: layout.height - 2 * EDITOR_PADDING.vertical,
          })
        }
      >
        <RichEditor
          ref={editor}
          initialContentHTML={editing.initHTML}
          placeholder={placeholder}
          editorInitializedCallback={handleReady}
          onChange={editing.handleChange}
          onFormats={setFormats}
          onKeyDown={canMention && isIOS ? (key) => handleKey((typed) => handleOnPressKey(typed, key)) : undefined}
          onBeforeInput={
            canMention && !isIOS ? (input) => handleKey((typed) => handleOnBeforeInput(typed, input)) : undefined
          }
          onMentionLeft={mentions.handleMentionLeft}
          onPressImage={canAddImages ? onPressImage : undefined}
        />
        {isLoading && <Loading styleWrapper={AppStyles.loadingWrapper} />}
      </View>
      <MentionsList
        open={mentions.isOpen}
        suggestionsData={mentions.suggestions}
        onUserSelected={mentions.handleUserMentioned}
      />
      <FooterScreen>
        <RichToolbar
          selected={formats}
          onFormat={(format) => editor.current?.format(format)}
          onPressAddImage={canAddImages ? onPressAddImage : undefined}
          onPressMention={canMention ? mentions.handleToggleMentionsList : undefined}
          isMentionListOpen={mentions.isOpen}
        />
      </FooterScreen>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
