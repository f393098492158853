/*
 * Records one voice note at a time and hands it to the caller, or discards it. start() runs the
 * whole life of a note: permissions, orientation lock, recorder, a wait for the end, then cleanup.
 * It waits on a promise that stop() settles through the ending ref, so the two can be called from
 * separate touch events.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { offerSettings } from '@/components/ui/outside/offerSettings';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useAppDispatch } from '@/core/store/hooks';
import { checkMicrophonePermission, checkStoragePermission } from '@/core/utils/permissions';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { lockOrientation } from '@/platform/orientation';
import { startRecording } from '@/platform/recorder';
import { dropRecording } from '../actions/unsentNotes';
import { resetVoicePlayer } from '../actions/voicePlayer';
import type { RecordedNote } from '../records';

const tellFailure = () => void showAlert(t('MSG_error'), t('MVL_no_se_pudo_grabar_el_audio'));

/** The system's question takes the finger away, so a hold that has to ask records nothing. */
async function mayRecord() {
  const held = await Promise.all([checkMicrophonePermission(true), checkStoragePermission(true)]);
  if (held.every((result) => result === 'granted')) return true;
  const microphone = (await checkMicrophonePermission()) === 'granted';
  const storage = (await checkStoragePermission()) === 'granted';
  // Granted by now but not at the first look: the hold is given up without offering the settings,
  // and the next one can record.
  if (microphone && storage) return false;
  const text = t(
    microphone ? 'MSG_no_tiene_permiso_para_almacenar_archivos_en_el_dispositivo' : 'MVL_acceso_al_microfono',
  );
  await offerSettings(t('MSG_atencion'), text);
  return false;
}

export type VoiceRecording = ReturnType<typeof useVoiceRecording>;

export function useVoiceRecording(idPersona: number | undefined, onRecorded: (note: RecordedNote) => void) {
  const dispatch = useAppDispatch();
  const { width, height } = useWindowDimensions();
  const [startedAt, setStartedAt] = useState<number>();
  // Set from the start of a note until its cleanup, so it also turns away a second start() in the
  // meantime.
  const ending = useRef<(keep: boolean) => void>(undefined);

  async function start() {
    if (ending.current) return;
    // The finger may lift at any moment, also while the microphone is still opening.
    let lifted = false;
    // A promise settles once, so stop(false) followed by stop(true) still discards. If the finger
    // lifts while the recorder opens, the answer is already waiting here.
    const ended = new Promise<boolean>((resolve) => {
      ending.current = (keep) => {
        lifted = true;
        resolve(keep);
      };
    });
    let unlock: (() => void) | undefined;
    try {
      if (!(await mayRecord()) || lifted) return;
      const uri = `${files.cache}/Audio/nota-audio-${idPersona}-${Date.now()}.aac`;
      unlock = lockOrientation(width < height ? 'portrait' : 'landscape');
      dispatch(resetVoicePlayer());
      const finish = await startRecording(uri);
      setStartedAt(Date.now());
      const keep = await ended;
      // A kept note that fails to finish reaches the catch and is reported; a discarded one fails
      // in silence.
      if (keep) await finish().then(() => onRecorded({ type: 'audio', uri }));
      else
        await finish().then(
          () => dropRecording(uri),
          () => {},
        );
    } catch {
      tellFailure();
    } finally {
      // Also runs after the early return, without which no later note could start.
      ending.current = undefined;
      setStartedAt(undefined);
      unlock?.();
    }
  }

  const stop = (keep: boolean) => ending.current?.(keep);
  // An effect event lets the cleanup keep empty dependencies, so it runs when the screen leaves
  // and not at each render.
  const abandon = useEffectEvent(() => stop(false));
  useEffect(() => () => abandon(), []);

  return { startedAt, start, stop };
}
