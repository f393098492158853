import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '@/i18n';
import { WebFrame, type WebFrameHandle } from '@/platform/WebFrame';
import { type DrawingRequest, drawingPage } from './drawingPage';
import { JPEG_PREFIX } from './jpegSegments';

/** The drawing page, to be placed, and the way to ask it. A request that fails answers like an empty page. */
export function useDrawingPage() {
  const frame = useRef<WebFrameHandle>(null);
  async function ask(request: DrawingRequest) {
    const answer = await frame.current?.request(request).catch(() => undefined);
    return typeof answer === 'string' ? answer : undefined;
  }
  return { ask, pad: <WebFrame ref={frame} page={drawingPage} title={t('MSG_dibujar_firma')} /> };
}

/** A JPEG stays as it is. Any other picture needs `converter` to be placed, which then works out of sight. */
export function useAsJpeg(image: string | null | undefined) {
  const { ask, pad } = useDrawingPage();
  const isOtherKind = !!image && !image.startsWith(JPEG_PREFIX);
  return {
    asJpeg: async () => (isOtherKind ? ask({ op: 'convert', image }) : (image ?? undefined)),
    converter: isOtherKind && (
      <View aria-hidden style={styles.hidden}>
        {pad}
      </View>
    ),
  };
}

const styles = StyleSheet.create({ hidden: { position: 'absolute', width: 1, height: 1, opacity: 0 } });
