/*
 * Shows the camera's picture and records it to a `.webm` path under the cache folder. A change of
 * `facing` or `mute` releases the stream and opens another; `record` uses whichever stream the
 * video element holds when it is called.
 */
import { useEffect, useImperativeHandle, useRef } from 'react';
import { files } from './files';
import { recordStream, release } from './recorder.web';
import type { VideoCameraProps } from './VideoCamera';

export function VideoCamera({ facing, mute, onReady, ref }: VideoCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const stop = useRef(() => {});

  useEffect(() => {
    const wanted = { video: { facingMode: facing === 'front' ? 'user' : 'environment' }, audio: !mute };
    const opening = navigator.mediaDevices.getUserMedia(wanted).catch(() => null);
    void opening.then((stream) => {
      if (video.current) video.current.srcObject = stream;
    });
    // Waits for the opening, so a stream that arrives after the cleanup is still released.
    return () => void opening.then(release);
  }, [facing, mute]);

  useImperativeHandle(ref, () => ({
    async record(maxSeconds) {
      const path = `${files.cache}/Camera/${Date.now()}.webm`;
      const recording = recordStream(video.current?.srcObject as MediaStream, path);
      // The time limit and `stop` end a recording through the same function. With `maxSeconds` 15
      // the timer fires after 15000 ms, unless the saving settles first and clears it.
      const limit = setTimeout(recording.stop, maxSeconds * 1000);
      stop.current = recording.stop;
      await recording.saved.finally(() => clearTimeout(limit));
      return path;
    },
    stop: () => stop.current(),
  }));

  return <video ref={video} autoPlay muted playsInline onPlaying={onReady} style={fill} />;
}

const fill = { position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' } as const;
