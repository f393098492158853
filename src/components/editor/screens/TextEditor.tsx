/*
 * Runs the editor as a navigation screen around `useTextEditor`. Its memory starts from the files
 * already stored, and leaving the screen is what stores the result. A pressed picture with a known
 * size opens `ResizePanel`, whose widths go back through `editing.resizePicture`.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { clamp } from '@/core/utils/numbers';
import { pickFiles } from '../../ui/outside/pickFiles';
import { EditorBody } from '../EditorBody';
import { getEditorData } from '../editorData';
import type { ImagePressRecord, Size } from '../page/protocol';
import { sizeOfPressed } from '../pictures/pictureSizes';
import { createEditorMemory, type TextEditorOptions, useTextEditor } from '../useTextEditor';
import { ResizePanel } from './ResizePanel';

/**
 * Merges this screen's parameters into the shared list, which types `route.params` below.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    textEditor: TextEditorOptions;
  }
}

/** The editor as a screen. It embeds its pictures in the text and resizes them in place. */
export function TextEditor({ navigation, route }: ScreenProps<'textEditor'>) {
  // The initializer runs on the first render only, so redrawing keeps the same files and counts.
  const [memory] = useState(() => createEditorMemory(getEditorData().files));
  const editing = useTextEditor(route.params, memory);
  const window = useWindowDimensions();
  const [pressed, setPressed] = useState<{ picture: ImagePressRecord; size: Size }>();

  const close = useEffectEvent(editing.close);
  // Covers every removal of the screen, by button or gesture, so no way out skips `close`. The
  // returned unsubscriber serves as the effect's cleanup.
  useEffect(() => navigation.addListener('beforeRemove', () => close()), [navigation]);

  async function addPicture() {
    // An empty pick leaves `picture` undefined and inserts nothing.
    const [picture] = await pickFiles({ pickOnlyPhotos: true, includeBase64: true });
    if (picture) editing.insertPicture(picture, `data:image/jpeg;base64,${picture.base64}`, window);
  }

  function handlePressImage(picture: ImagePressRecord) {
    const size = sizeOfPressed(picture);
    // A press while the panel is open closes it, even on another picture.
    setPressed(size && !pressed ? { picture, size } : undefined);
  }

  return (
    <View style={AppStyles.container}>
      <EditorBody editing={editing} onPressAddImage={addPicture} onPressImage={handlePressImage} />
      {pressed && (
        <ResizePanel
          width={pressed.size.width}
          position={clamp(pressed.picture.positionY, 0, window.height - 200)}
          onChangeSize={(width) => editing.resizePicture(pressed.picture, width, pressed.size)}
          onClose={() => setPressed(undefined)}
        />
      )}
    </View>
  );
}
