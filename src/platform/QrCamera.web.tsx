/*
 * Shows the camera's picture in a video element and, while mounted, looks for QR codes in it every
 * 250 ms. Codes that the detector reads and codes that the `qrCamera` twin shows pass through one
 * module-wide set of listeners, so `onRead` hears both the same way.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { createListeners } from './listeners';
import type { QrCameraProps } from './QrCamera';
import { expose } from './twins';

export type QrCameraTwin = {
  /** Holds a code with this text before the camera. */
  show(text: string): void;
};

type Detector = { detect(video: HTMLVideoElement): Promise<{ rawValue: string }[]> };

declare global {
  interface Window {
    /** Only some browsers read codes. */
    BarcodeDetector?: new (options: {
      formats: string[];
    }) => Detector;
  }
}

const SCAN_INTERVAL_MS = 250;

const codes = createListeners<string>();
expose('qrCamera', { show: codes.emit });

function watch(video: HTMLVideoElement) {
  const detector = window.BarcodeDetector && new window.BarcodeDetector({ formats: ['qr_code'] });
  const opening = navigator.mediaDevices?.getUserMedia({ video: { facingMode: 'environment' } }).catch(() => null);
  void opening?.then((stream) => {
    video.srcObject = stream;
  });
  // A code that stays in view is emitted again at each tick, so `onRead` has to bear repeats. A
  // browser without a detector, or a failed detection, yields an empty list and emits nothing.
  const timer = setInterval(async () => {
    const [first] = (await detector?.detect(video).catch(() => [])) ?? [];
    if (first) codes.emit(first.rawValue);
  }, SCAN_INTERVAL_MS);
  // The tracks are stopped through the promise, so a camera that opens only after the unmount is
  // released too.
  return () => {
    clearInterval(timer);
    void opening?.then((stream) => {
      for (const track of stream?.getTracks() ?? []) track.stop();
    });
  };
}

export function QrCamera({ onRead }: QrCameraProps) {
  const video = useRef<HTMLVideoElement>(null);
  const read = useEffectEvent(onRead);
  useEffect(() => codes.add((text) => read(text)), []);
  useEffect(() => (video.current ? watch(video.current) : undefined), []);
  return <video ref={video} autoPlay muted playsInline style={fill} />;
}

const fill = { position: 'absolute', width: '100%', height: '100%', objectFit: 'cover' } as const;
