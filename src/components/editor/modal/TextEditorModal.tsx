/*
 * Shows the text editor in a modal and connects it with picking and resizing pictures. A picked
 * picture is inserted and its size noted; pressing a picture looks that size up and opens the
 * resizing view, whose result goes back to the editor. What must outlive one opening is kept by
 * the outer component, the rest by the inner one.
 */
import { useRef, useState } from 'react';
import { Dimensions } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { TextIcon } from '@/components/ui/headers/TextIcon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { useInsets } from '@/components/ui/screen/useInsets';
import { t } from '@/i18n';
import { pickFiles } from '../../ui/outside/pickFiles';
import { EditorBody } from '../EditorBody';
import type { ImagePressRecord, Size } from '../page/protocol';
import { sizeOfPressed } from '../pictures/pictureSizes';
import { type EditorImageRecord, ResizeImage } from '../pictures/ResizeImage';
import { createEditorMemory, type EditorMemory, type TextEditorOptions, useTextEditor } from '../useTextEditor';

const CAMERA_LIMITS = { maxSize: 600, quality: 0.7 };

/** Stays mounted while hidden: its pictures and typing statistics add up over all its openings. */
export function TextEditorModal({ show = false, ...options }: TextEditorOptions & { show?: boolean }) {
  // The function is passed without calling it, so React runs it at the first render and the later
  // openings get the same object.
  const [memory] = useState(createEditorMemory);
  // Hiding unmounts the inner editor, which drops its pressed picture and its noted sizes.
  return show && <OpenEditor options={options} memory={memory} />;
}

function OpenEditor({ options, memory }: { options: TextEditorOptions; memory: EditorMemory }) {
  const editing = useTextEditor(options, memory);
  const { bottom } = useInsets();
  const [pressed, setPressed] = useState<EditorImageRecord>();
  // The window's size serves until the body reports its own box. A ref is enough, as a new box
  // needs no redraw here.
  const textBox = useRef<Size>(Dimensions.get('window'));
  // Sizes are rounded at each change; keeping the first one stops a picture's proportions from drifting.
  const references = useRef(new Map<string | undefined, Size>());

  async function addPicture() {
    editing.editor.current?.dismissKeyboard();
    const [picture] = await pickFiles({ pickOnlyPhotos: true, includeBase64: true, cameraLimits: CAMERA_LIMITS });
    // Nothing picked leaves the text as it was.
    if (!picture) return;
    const { idImage, size } = editing.insertPicture(picture, picture.uri, textBox.current);
    references.current.set(idImage, size);
  }

  function handlePressImage(picture: ImagePressRecord) {
    const current = sizeOfPressed(picture);
    if (!current) return;
    // `idImage` comes first because `addPicture` files its sizes under it.
    const key = picture.idImage ?? picture.adjunto ?? picture.urlImage;
    // Say a picture of 300 x 200 was shrunk to 100 x 67. Scaling that back to a width of 300 would
    // give a height of 201; from the size first noted it gives 200.
    const original = references.current.get(key) ?? current;
    references.current.set(key, original);
    editing.editor.current?.dismissKeyboard();
    setPressed({ ...picture, original, current });
  }

  return (
    <AppModal label={t('MSG_editor_de_texto')} onClose={editing.close} style={{ paddingBottom: bottom }}>
      <HeaderModal
        title={t('MSG_editor_de_texto')}
        customRightBtn={<TextIcon name={t('MSG_aceptar')} onPress={editing.close} />}
      />
      <EditorBody
        editing={editing}
        onPressAddImage={addPicture}
        onPressImage={handlePressImage}
        onTextBox={(box) => {
          textBox.current = box;
        }}
      />
      {pressed && (
        <ResizeImage
          imageData={pressed}
          onCancel={() => setPressed(undefined)}
          onResize={(width) => {
            editing.resizePicture(pressed, width, pressed.original);
            setPressed(undefined);
          }}
        />
      )}
    </AppModal>
  );
}
