import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet } from 'react-native';

/** Times are in seconds. */
export type VideoSurfaceProps = {
  uri: string;
  paused: boolean;
  startAt?: number;
  onLoad?: () => void;
  /** The length is 0 where the file does not tell it. */
  onProgress: (time: number, duration: number) => void;
  /** It has gone back to its start. */
  onEnd: () => void;
  onError: () => void;
};

/** Plays a video, or a sound, covering its parent. It has no controls and takes no touches. */
export function VideoSurface({ uri, paused, startAt = 0, onLoad, onProgress, onEnd, onError }: VideoSurfaceProps) {
  const player = useVideoPlayer(uri, (created) => {
    created.timeUpdateEventInterval = 0.25;
    created.currentTime = startAt;
  });
  const tellStatus = useEffectEvent((status: string) =>
    status === 'error' ? onError() : status === 'readyToPlay' && onLoad?.(),
  );
  const tellTime = useEffectEvent((time: number) => onProgress(time, player.duration));
  const rewind = useEffectEvent(() => {
    player.pause();
    player.currentTime = 0;
    onEnd();
  });

  useEffect(() => {
    const listeners = [
      player.addListener('statusChange', ({ status }) => tellStatus(status)),
      player.addListener('timeUpdate', ({ currentTime }) => tellTime(currentTime)),
      player.addListener('playToEnd', () => rewind()),
    ];
    tellStatus(player.status);
    return () => {
      for (const listener of listeners) listener.remove();
    };
  }, [player]);
  useEffect(() => (paused ? player.pause() : player.play()), [player, paused]);

  // Only a texture can be cut to a circle.
  return (
    <VideoView
      player={player}
      surfaceType="textureView"
      nativeControls={false}
      contentFit="cover"
      style={styles.fill}
    />
  );
}

const styles = StyleSheet.create({ fill: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
