/*
 * Shows an attachment as a cell to press: a picture, or an icon chosen by extension, over the file
 * name. MessageImagePreview stacks the full picture on the small one and reports its size, which
 * MessageImage keeps for the viewer. While a scan is running it asks the host to refresh the
 * message, and the new file prop then decides whether the full picture may load. A press opens the
 * image viewer, or gets the file's record and opens the carousel.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { Loading } from '@/components/ui/Loading';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { getNavigation, push } from '@/core/navigation/navigation';
import { canShowPreview, getTypeFile, getURLFile } from '@/features/files/FilesUtils';
import { getFilesById } from '@/features/files/getFilesById';
import type { FileRecord } from '@/features/files/records';
import { toldIfFails } from '@/service/callServer';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import type { ChatFile, ChatMessageRecord } from '../records';
import { useMessageHost } from './host';

/**
 * Limits two separate things: the refresh requests during a scan and the reloads of a full picture
 * that failed.
 */
const TRIES = 3;
const PAUSE_MS = 1000;

type Size = { width: number; height: number };
type PictureProps = { file: ChatFile; onSize: (size: Size) => void; refresh: () => void };

/** The server's small preview, and the full picture over it once the virus scan has let it through. */
function MessageImagePreview({ file, onSize, refresh }: PictureProps) {
  // One object, so that each failure or retry is a new identity and runs the retry effect below
  // again.
  const [full, setFull] = useState({ tries: 0, failed: false });
  const [previewFailed, setPreviewFailed] = useState(false);
  const { clamav, localUri } = file;
  // clamav has three states: undefined counts as showable, a present but falsy value as still
  // scanning, and an object as finished, showable unless infected is set.
  const scanning = clamav !== undefined && !clamav;
  const isClean = clamav === undefined || (!!clamav && !clamav.infected);

  // A full picture that had failed gets its whole set of retries back. One that has loaded is left
  // alone, as full then keeps its identity.
  useOnReconnect(() => {
    if (full.failed) setFull({ tries: 0, failed: false });
    setPreviewFailed(false);
  });

  // The parent passes a new refresh on each render. As an effect event it can be called in its
  // latest form without restarting the timers.
  const askAgain = useEffectEvent(refresh);
  useEffect(() => {
    // Requests go out at 500, 1500 and 2500 ms. Those still waiting are cancelled when scanning
    // turns false or the row unmounts.
    const timers = scanning
      ? Array.from({ length: TRIES }, (_, at) => setTimeout(() => askAgain(), (at + 0.5) * PAUSE_MS))
      : [];
    return () => timers.forEach(clearTimeout);
  }, [scanning]);
  // failed takes the picture out of the tree, and clearing it a second later mounts it anew, which
  // is what starts another load. With TRIES at 3 that makes one first load and up to three more.
  useEffect(() => {
    if (!full.failed || full.tries >= TRIES) return;
    const timer = setTimeout(() => setFull({ tries: full.tries + 1, failed: false }), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [full]);

  // A picture on the device needs neither server address. This return must stay below the hooks,
  // which have to run on every render.
  if (localUri) return <ImageQuelva alt="" source={{ uri: localUri }} resizeMode="cover" style={styles.picture} />;
  const showsFull = isClean && !full.failed && !!file.idFichero;
  return (
    <View style={[styles.picture, AppStyles.containerCentered]}>
      {previewFailed || !file.idFichero ? (
        <Icon name="image" light size={80} color={AppColors.primary} />
      ) : (
        <ImageQuelva
          alt=""
          source={{ uri: getURLFile({ file, preview: true }) }}
          resizeMode="cover"
          onError={() => setPreviewFailed(true)}
          style={StyleSheet.absoluteFill}
        />
      )}
      {showsFull && (
        <FastImageQuelva
          accessibilityLabel={file.nombre}
          source={{ uri: getURLFile({ file }) }}
          resizeMode="cover"
          onLoad={({ source: { width, height } }) => onSize({ width, height })}
          onError={() => setFull({ ...full, failed: true })}
          style={StyleSheet.absoluteFill}
        />
      )}
    </View>
  );
}

/** A picture, or the icon of any other file. */
export function MessageImage({ message, file }: { message: ChatMessageRecord; file: ChatFile }) {
  const host = useMessageHost();
  const { busy, submit } = useSubmit();
  // Kept in a ref because neither value is drawn: imageSize comes from the loaded picture and
  // record from the first successful request, and storing them must not cause a render.
  const known = useRef<{ imageSize?: Size; record?: FileRecord }>({}).current;
  const { iconName, color } = getTypeFile(file.extension?.toLowerCase());
  const { idFichero, nombre = '' } = file;

  function open() {
    // Without an id there is nothing to open or ask the server for.
    if (!idFichero || message.fakeMessageFile) return;
    const stored = { ...file, idFichero };
    if (canShowPreview(file)) {
      // A second press can come before the picture covers the conversation.
      if (getNavigation()?.getCurrentRoute()?.name === 'imagePreview') return;
      // imageSize is still undefined if the press comes before the full picture has loaded.
      const addresses = { urlImage: getURLFile({ file }), urlImagePreview: getURLFile({ file, preview: true }) };
      return push('imagePreview', { file: stored, ...addresses, localUri: file.localUri, imageSize: known.imageSize });
    }
    if (known.record) return push('carouselFiles', { files: [known.record] });
    // If the answer is empty, the carousel gets the message's own file data instead. known.record
    // then stays empty, so the next press asks again; otherwise it is reused without a call.
    void submit(toldIfFails(getFilesById({ idFichero })), (record) => {
      known.record = record;
      push('carouselFiles', { files: [record ?? stored] });
    });
  }

  return (
    <Touchable label={nombre} onPress={open} onLongPress={() => host.onSelectedMessage?.(message)} style={styles.cell}>
      {canShowPreview(file) ? (
        <MessageImagePreview
          file={file}
          onSize={(size) => {
            known.imageSize = size;
          }}
          refresh={() => host.handleRefreshMessageFile?.(message)}
        />
      ) : (
        <Icon name={iconName} light size={90} color={color} style={styles.icon} />
      )}
      <Text numberOfLines={1} ellipsizeMode="middle" style={styles.name}>
        {nombre.toLowerCase()}
      </Text>
      {busy && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </Touchable>
  );
}

/**
 * The size is fixed, so the cell does not jump while pictures load, and overflow clips the two
 * stacked images to the rounded corners.
 */
const styles = StyleSheet.create({
  cell: { alignSelf: 'center', alignItems: 'center', width: 120, gap: 3, marginTop: 3 },
  picture: { width: 115, height: 105, borderRadius: 4, overflow: 'hidden' },
  icon: { marginVertical: 4 },
  name: { maxWidth: 115, fontSize: 11, color: AppColors.messageText },
});
