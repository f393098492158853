import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { useOrientationLock } from '@/components/ui/screen/useOrientationLock';
import { TOUCH_TARGET } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { getURLFile } from '@/features/files/FilesUtils';
import type { FileRecord } from '@/features/files/records';
import { t } from '@/i18n';
import { PAGE, type Size } from '../../SignaturesUtils';

const MARGIN = 15;
const RETRIES = 5;
const RETRY_MS = 250;

/** Where the page lies in the preview, and how many units of the screen a point of it takes. */
export type PageLayout = { left: number; top: number; scale: number };

type Props = { file: FileRecord; page: number; children: (layout: PageLayout) => ReactNode };

/** A page of a document, whole in the room that there is, with space above it for a marker's buttons. */
export function PagePreview({ file, page, children }: Props) {
  useOrientationLock('portrait');
  const [room, setRoom] = useState<Size>();
  const scale = room
    ? Math.min((room.width - 2 * MARGIN) / PAGE.width, (room.height - TOUCH_TARGET - MARGIN) / PAGE.height)
    : 0;
  const [width, height] = [PAGE.width * scale, PAGE.height * scale];
  const layout = room &&
    scale > 0 && { left: (room.width - width) / 2, top: Math.max(TOUCH_TARGET, (room.height - height) / 2), scale };
  const uri = `${getURLFile({ file })}&getPagina=${page}`;

  return (
    // A covered screen measures 0 in a browser.
    <View
      style={styles.panel}
      onLayout={({ nativeEvent }) => nativeEvent.layout.width > 0 && setRoom(nativeEvent.layout)}
    >
      {layout && (
        <>
          <View
            testID="page"
            style={[AppStyles.containerCentered, styles.page, { left: layout.left, top: layout.top, width, height }]}
          >
            <PagePicture key={uri} uri={uri} />
          </View>
          {children(layout)}
        </>
      )}
    </View>
  );
}

/** The server draws a page when it is first asked for, and may not have it at once. */
function PagePicture({ uri }: { uri: string }) {
  const [attempt, setAttempt] = useState({ number: 0, left: RETRIES, failed: false });
  useEffect(() => {
    if (!attempt.failed || !attempt.left) return;
    const timer = setTimeout(() => setAttempt({ number: Date.now(), left: attempt.left - 1, failed: false }), RETRY_MS);
    return () => clearTimeout(timer);
  }, [attempt]);

  if (attempt.failed && !attempt.left) {
    return (
      <Button
        type="outline"
        title={t('MVL_volver_a_intentar')}
        onPress={() => setAttempt({ ...attempt, left: RETRIES })}
      />
    );
  }
  return (
    <ImageQuelva
      aria-hidden
      source={{ uri: attempt.number ? `${uri}&retry=${attempt.number}` : uri }}
      resizeMode="stretch"
      onError={() => setAttempt({ ...attempt, failed: true })}
      style={StyleSheet.absoluteFill}
    />
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, overflow: 'hidden', backgroundColor: AppColors.colorSignaturePanel, userSelect: 'none' },
  page: { position: 'absolute', backgroundColor: AppColors.white, boxShadow: '0 1px 6px rgba(0, 0, 0, 0.35)' },
});
