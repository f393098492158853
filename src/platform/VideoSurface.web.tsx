/*
 * Plays the address in a video element that takes no touches, following `paused` and reporting
 * time, end and errors to its parent. The length is looked up once the metadata is there and kept
 * in a ref; until then progress is told with a length of 0.
 */
import { useEffect, useRef } from 'react';
import { lengthOf } from './sound.web';
import type { VideoSurfaceProps } from './VideoSurface';

export function VideoSurface({ uri, paused, startAt = 0, onLoad, onProgress, onEnd, onError }: VideoSurfaceProps) {
  const video = useRef<HTMLVideoElement>(null);
  const duration = useRef(0);

  useEffect(() => {
    // `play` rejects when the browser refuses to start or a pause interrupts it; the empty catch
    // keeps that from surfacing as an unhandled rejection.
    if (paused) video.current?.pause();
    else video.current?.play().catch(() => {});
  }, [paused]);

  return (
    // biome-ignore lint/a11y/useMediaCaption: people's own recordings have none
    <video
      ref={video}
      src={uri}
      playsInline
      style={fill}
      onLoadedMetadata={async ({ currentTarget }) => {
        if (startAt) currentTarget.currentTime = startAt;
        // Awaited before `onLoad`, so the length is known by the time the parent hears of the
        // load.
        duration.current = await lengthOf(currentTarget);
        onLoad?.();
      }}
      onTimeUpdate={({ currentTarget }) => onProgress(currentTarget.currentTime, duration.current)}
      onEnded={({ currentTarget }) => {
        currentTarget.currentTime = 0;
        onEnd();
      }}
      onError={onError}
    />
  );
}

const fill = {
  position: 'absolute',
  width: '100%',
  height: '100%',
  objectFit: 'cover',
  pointerEvents: 'none',
} as const;
