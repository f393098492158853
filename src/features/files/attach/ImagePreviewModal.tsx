/*
 * Shows the files about to be sent to a chat and waits for the person to send or go back. Each
 * source, whether picked on the phone or already a file record, is first reduced to a name and a
 * picture address, so the views need not know where it came from. One file gets the whole area,
 * with zoom if it is a picture; several become a list whose rows shrink as their number grows.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { ResumableZoom } from 'react-native-zoom-toolkit';
import { IconButton } from '@/components/ui/controls/IconButton';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { List } from '@/components/ui/screen/List';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { getHeaderHeight } from '@/core/utils/measures';
import { t } from '@/i18n';
import { FileIconList } from '../components/FileIconList';
import { extensionesImagenes, getFilename, getFilenameExtension, getURLFile } from '../FilesUtils';
import { PictureLayers } from '../imagePreview/PictureLayers';
import { isPicked, type Source } from './uploadQueue';

/** `picture` is empty for a file that is none. */
type Entry = { nombre: string; picture: string };

/**
 * Up to this many files get large centred rows: 3 files are drawn with icons of 100, while 4
 * switch to compact rows with icons of 35.
 */
const MOST_LARGE_ROWS = 3;

/**
 * The extension in the name decides whether there is a picture; the content is not looked at. A
 * picked file is shown from its address on the phone, another through getURLFile.
 */
function entryOf(source: Source): Entry {
  const nombre = isPicked(source) ? getFilename(source) : (source.nombre ?? '');
  if (!extensionesImagenes.includes(getFilenameExtension(nombre))) return { nombre, picture: '' };
  return { nombre, picture: isPicked(source) ? source.uri : getURLFile({ file: source }) };
}

/** Shows what is about to go into a chat. True when the person sends it. */
export async function previewBeforeSending(sources: readonly Source[], chatName = '') {
  const entries = sources.map(entryOf);
  // Closing the overlay gives no value, which !! turns into false, so callers get a plain boolean.
  return !!(await openOverlay<true>((controls) => (
    <ImagePreviewModal entries={entries} chatName={chatName} {...controls} />
  )));
}

function ImagePreviewModal({
  entries,
  chatName,
  resolve,
  dismiss,
}: OverlayControls<true> & { entries: Entry[]; chatName: string }) {
  // Added as padding to the frame and not to the send line, so the frame's own colour fills the
  // strip at the bottom edge of the screen.
  const { bottom } = useInsets();
  const title = t('MVL_enviar_por_chat');
  return (
    <AppModal label={title} onClose={dismiss} style={[styles.frame, { paddingBottom: bottom }]}>
      <HeaderModal
        title={title}
        onGoBack={dismiss}
        backgroundColor={AppColors.secondary}
        textColor={AppColors.white}
        showHeaderBorderBottom={false}
      />
      <View style={styles.content}>
        {entries.length === 1 && entries[0] ? <OneFile {...entries[0]} /> : <SeveralFiles entries={entries} />}
      </View>
      <View style={styles.sendLine}>
        <Text numberOfLines={1} style={styles.to}>
          {`> ${t('MSG_enviar_a_DOSPUNTOS')} `}
          <Text style={styles.chat}>{chatName}</Text>
        </Text>
        <IconButton
          icon="paper-plane"
          solid
          color={AppColors.white}
          label={t('MSG_enviar')}
          onPress={() => resolve(true)}
          style={styles.send}
        />
      </View>
    </AppModal>
  );
}

/**
 * Without a picture the name stands above a large file icon, and zooming is left out.
 */
function OneFile({ nombre, picture }: Entry) {
  // Read before the early return, because hooks must run in the same order on every render.
  const { width, height } = useWindowDimensions();
  if (!picture) {
    return (
      <View style={[styles.large, styles.alone]}>
        <Text numberOfLines={1} style={[styles.name, styles.largeName]}>
          {nombre}
        </Text>
        <FileIconList file={{ nombre }} iconSize={150} containerStyle={AppStyles.containerCentered} />
      </View>
    );
  }
  // The zoomed view needs a size in numbers, so the picture gets the window's width and its height
  // less three header heights. With a window of 800 and a header of 56 that is 800 - 168 = 632.
  return (
    <ResumableZoom extendGestures>
      <View style={{ width, height: height - 3 * getHeaderHeight() }}>
        <PictureLayers preview={picture} />
      </View>
    </ResumableZoom>
  );
}

function SeveralFiles({ entries }: { entries: Entry[] }) {
  // Every row follows this one flag, so large and compact rows never mix in a list.
  const isLarge = entries.length <= MOST_LARGE_ROWS;
  // For compact rows the container style is false, which React Native ignores, so a long list
  // starts at the top instead of being centred.
  return (
    <List
      data={entries}
      contentContainerStyle={isLarge && styles.alone}
      renderItem={({ item: { nombre, picture } }) => (
        <View style={isLarge ? styles.large : styles.compact}>
          <FileIconList
            file={{ nombre }}
            picture={picture}
            iconSize={isLarge ? 100 : 35}
            containerStyle={isLarge ? AppStyles.containerCentered : undefined}
          />
          <Text numberOfLines={1} style={styles.name}>
            {nombre}
          </Text>
        </View>
      )}
    />
  );
}

/**
 * The growing container is what makes centring work: without flexGrow it would be only as high as
 * its rows and leave no room to centre them in.
 */
const styles = StyleSheet.create({
  frame: { backgroundColor: AppColors.secondary },
  content: { flex: 1, overflow: 'hidden', backgroundColor: '#EEEEEE' },
  alone: { flexGrow: 1, justifyContent: 'center' },
  large: { alignItems: 'center', gap: 10, padding: 16 },
  compact: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingHorizontal: 16, paddingVertical: 10 },
  name: { flexShrink: 1, maxWidth: '100%', fontSize: 14, fontWeight: 'bold', color: AppColors.black },
  largeName: { fontSize: 16 },
  sendLine: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 16, paddingVertical: 10 },
  to: { flex: 1, fontSize: 16, color: AppColors.white },
  chat: { fontWeight: 'bold' },
  send: { width: 50, height: 50, borderRadius: 25, backgroundColor: AppColors.primary },
});
