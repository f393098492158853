import { CameraView } from 'expo-camera';
import { type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet } from 'react-native';

export type VideoCameraHandle = {
  /** Gives the video's address once it has been stopped or has reached that length. */
  record(maxSeconds: number): Promise<string>;
  stop(): void;
};

export type VideoCameraProps = {
  facing: 'back' | 'front';
  mute: boolean;
  onReady: () => void;
  ref: Ref<VideoCameraHandle>;
};

/** A camera's picture, filling its parent. It needs the camera permission. */
export function VideoCamera({ facing, mute, onReady, ref }: VideoCameraProps) {
  const camera = useRef<CameraView>(null);
  useImperativeHandle(ref, () => ({
    async record(maxDuration) {
      const video = await camera.current?.recordAsync({ maxDuration });
      if (!video) throw new Error('Nothing was recorded');
      return video.uri;
    },
    stop: () => camera.current?.stopRecording(),
  }));
  return (
    <CameraView
      ref={camera}
      mode="video"
      videoQuality="480p"
      facing={facing}
      mute={mute}
      onCameraReady={onReady}
      style={StyleSheet.absoluteFill}
    />
  );
}
