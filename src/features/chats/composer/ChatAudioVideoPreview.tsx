/*
 * Lets the person play a recorded note in a dialog and then send or cancel it. The stored address
 * is first turned into one the player can show; the player then reports loading, progress and end,
 * which drive the spinner, the bar and the button. Sound and video use the same player, and what
 * happens to the note is left to the two callbacks.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Slider } from '@/components/ui/controls/Slider';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { Loading } from '@/components/ui/Loading';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { sentenceCase } from '@/core/utils/text/letters';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { VideoSurface } from '@/platform/VideoSurface';
import type { RecordedNote } from '../records';

/**
 * Closing the dialog, its header and the cancel button all end in `onCancel`, so any way out other
 * than sending counts as a refusal.
 */
type Props = { note: RecordedNote; onSend: () => void; onCancel: () => void };

/** A note that was just recorded, to hear or see before it is sent. */
export function ChatAudioVideoPreview({ note, onSend, onCancel }: Props) {
  const [uri, setUri] = useState<string>();
  const [loading, setLoading] = useState(true);
  const [playing, setPlaying] = useState(false);
  // A fraction from 0 to 1: 3 seconds of 12 give 0.25, which the bar shows as 25 of 100. An
  // unknown or zero duration counts as 0, to avoid dividing by it. The bar ignores changes, so it
  // cannot be used to seek.
  const [progress, setProgress] = useState(0);
  const isVideo = note.type === 'video';
  const title = sentenceCase(t('TEMPLATE_enviar_este_TYPE', { type: t(isVideo ? 'MSG_video' : 'MSG_audio') }));

  // If the address cannot be resolved, the player is not mounted and the spinner ends; the note
  // can still be sent or cancelled.
  useEffect(() => void files.showableUri(note.uri).then(setUri, () => setLoading(false)), [note.uri]);

  return (
    <AppModal variant="dialog" label={title} closeOnBackdrop={false} onClose={onCancel} style={styles.card}>
      <HeaderModal title={title} defaultHeight={false} onCloseModal={onCancel} />
      <View style={isVideo ? styles.disc : styles.unseen}>
        {uri && (
          <VideoSurface
            uri={uri}
            paused={!playing}
            onLoad={() => setLoading(false)}
            onError={() => setLoading(false)}
            onProgress={(time, duration) => setProgress(duration ? time / duration : 0)}
            onEnd={() => {
              // The player stops by itself at the end, so the button and the bar have to be
              // brought back here.
              setPlaying(false);
              setProgress(0);
            }}
          />
        )}
        {isVideo && loading && <Loading styleWrapper={AppStyles.loadingWrapper} />}
      </View>
      <View style={styles.controls}>
        <Touchable label={t(playing ? 'MVL_pausar' : 'MVL_reproducir')} onPress={() => setPlaying(!playing)}>
          <Icon name={playing ? 'pause' : 'play'} solid size={28} color={AppColors.primary} />
        </Touchable>
        <Slider label={title} value={progress * 100} max={100} onChange={() => {}} style={styles.bar} />
      </View>
      <FooterScreen
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={onCancel}
        confirmBtnText={t('MSG_enviar')}
        confirmBtnAction={onSend}
      />
    </AppModal>
  );
}

/**
 * For sound the player stays mounted with no height: it must exist to be heard, but has nothing to
 * show.
 */
const styles = StyleSheet.create({
  card: { padding: 0, overflow: 'hidden' },
  disc: {
    alignSelf: 'center',
    flexShrink: 1,
    height: 250,
    aspectRatio: 1,
    marginTop: 20,
    borderRadius: 125,
    overflow: 'hidden',
    backgroundColor: AppColors.black,
  },
  unseen: { height: 0, overflow: 'hidden' },
  controls: { flexDirection: 'row', alignItems: 'center', padding: 20 },
  bar: { flex: 1 },
});
