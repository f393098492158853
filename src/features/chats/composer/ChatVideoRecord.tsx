/*
 * Records a short video note in a modal, from the permissions to the question whether to keep it.
 * The camera is mounted once access is granted, and the record button waits until the camera is
 * ready. One pending call spans the whole recording, and stopping the camera lets it continue with
 * the file. If the modal was closed meanwhile, the file is dropped; otherwise the person's answer
 * decides whether it goes to the parent.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { offerSettings } from '@/components/ui/outside/offerSettings';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { ProgressRing } from '@/components/ui/progress/ProgressRing';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { checkCameraPermission, checkMicrophonePermission, type PermissionResult } from '@/core/utils/permissions';
import { t } from '@/i18n';
import { VideoCamera, type VideoCameraHandle, type VideoCameraProps } from '@/platform/VideoCamera';
import { dropRecording } from '../actions/unsentNotes';
import type { RecordedNote } from '../records';

/**
 * The camera gets this limit in seconds, 30, while the ring uses it as its full circle: 7500 ms
 * elapsed fill a quarter.
 */
const LONGEST_MS = 30_000;
const TICK_MS = 250;

export type Facing = VideoCameraProps['facing'];

type Props = {
  facing: Facing;
  onFlip: () => void;
  sendVideoMessage: (note: RecordedNote) => void;
  onCloseModal: () => void;
};

/**
 * Only 'denied' gets the longer text that points to the device settings.
 */
const refusalText = (result: PermissionResult) =>
  result === 'denied'
    ? `${t('MSG_el_permiso_para_acceder_a_la_camara_esta_denegado_por_usted')}\n${t('MSG_para_poder_usar_la_camara_debe_acceder_a_la_configuracion_de_su_dispositivo_y_habilitar_el_permiso')}`
    : t('MSG_no_tiene_permiso_para_acceder_a_la_camara');

export function ChatVideoRecord({ facing, onFlip, sendVideoMessage, onCloseModal }: Props) {
  const camera = useRef<VideoCameraHandle>(null);
  // A ref and not state, because `record` goes on after long waits and must see the present value,
  // not the one its render captured.
  const closed = useRef(false);
  const [allowed, setAllowed] = useState<{ mute: boolean }>();
  const [ready, setReady] = useState(false);
  // Undefined means not recording. 0 is already a recording, hence the comparison with undefined
  // instead of a truth test.
  const [elapsed, setElapsed] = useState<number>();
  const recording = elapsed !== undefined;

  function close() {
    // Has to be set before the camera stops: stopping lets `record` continue, and it must then
    // find the modal closed and ask nothing.
    closed.current = true;
    if (recording) camera.current?.stop();
    onCloseModal();
  }

  // As an effect event it can use the current `close` without becoming a dependency, so the
  // permissions are asked for on mount and not on every render.
  const prepare = useEffectEvent(async () => {
    const result = await checkCameraPermission();
    // A refused microphone does not prevent recording; the video is then made without sound. Only
    // the camera is indispensable.
    const mute = (await checkMicrophonePermission()) !== 'granted';
    if (result === 'granted') return setAllowed({ mute });
    await offerSettings(t('MSG_error'), refusalText(result), { cancelText: t('MSG_volver'), cancelable: false });
    close();
  });
  useEffect(() => {
    void prepare();
    // Covers an unmount that did not pass through `close`.
    return () => {
      closed.current = true;
    };
  }, []);

  async function record() {
    const startedAt = Date.now();
    const clock = setInterval(() => setElapsed(Date.now() - startedAt), TICK_MS);
    // Switches the button to stop at once instead of after the first tick, 250 ms later.
    setElapsed(0);
    // Waits until the recording ends, by the button or at the limit. An error and a missing camera
    // both give undefined, and so lead to the same alert below.
    const uri = await camera.current?.record(LONGEST_MS / 1000).catch(() => undefined);
    // A clock left running would set `elapsed` again and make the finished recording look active.
    clearInterval(clock);
    setElapsed(undefined);
    if (closed.current) return uri && dropRecording(uri);
    const buttons = { acceptText: t('MSG_previsualizacion'), cancelable: false };
    // Without a file the question is skipped. Accepting passes the note on; declining drops the
    // file.
    const wanted = uri && (await confirm(t('MSG_enviar_video_mensaje_PREGUNTA'), '', buttons));
    onCloseModal();
    if (!uri) void showAlert(t('MSG_error'), t('MSG_no_se_pudo_almacenar_el_video_grabado'));
    else if (wanted) sendVideoMessage({ type: 'video', uri });
    else dropRecording(uri);
  }

  return (
    <AppModal label={t('MSG_video_mensaje')} onClose={close}>
      <HeaderModal title={t('MSG_video_mensaje')} onCloseModal={close} />
      <View style={[AppStyles.container, AppStyles.containerCentered, styles.page]}>
        <ProgressRing
          label={t('MVL_grabar')}
          progress={(elapsed ?? 0) / LONGEST_MS}
          size={265}
          thickness={7}
          color={AppColors.primaryWithOpacity}
          trackColor="transparent"
        >
          <View style={styles.disc}>
            {allowed && <VideoCamera ref={camera} facing={facing} mute={allowed.mute} onReady={() => setReady(true)} />}
          </View>
        </ProgressRing>
        <View style={styles.buttons}>
          {/* The camera would end a recording when it is turned. */}
          <Touchable label={t('MVL_cambiar_de_camara')} disabled={recording} onPress={onFlip}>
            <Icon name="flip-camera-ios" size={36} color={AppColors.primary} />
          </Touchable>
          <Touchable
            label={t(recording ? 'MVL_detener_grabacion' : 'MVL_grabar')}
            disabled={!ready}
            onPress={() => (recording ? camera.current?.stop() : record())}
          >
            <Icon
              name={recording ? 'stop-circle-outline' : 'record-circle-outline'}
              size={50}
              color={AppColors.error}
            />
          </Touchable>
        </View>
      </View>
    </AppModal>
  );
}

const styles = StyleSheet.create({
  page: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'center', gap: 30 },
  disc: { width: 250, height: 250, borderRadius: 125, overflow: 'hidden', backgroundColor: AppColors.black },
  buttons: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 40, width: 265 },
});
