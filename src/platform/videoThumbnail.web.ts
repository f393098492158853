/*
 * Loads the video into a detached element, seeks to the moment, draws that frame at the video's
 * full size and writes it as a JPEG.
 */
import { files } from './files';
import type { SaveVideoFrame } from './videoThumbnail';

export const saveVideoFrame: SaveVideoFrame = async (path, time, to) => {
  const video = Object.assign(document.createElement('video'), { muted: true, preload: 'auto' });
  video.src = await files.showableUri(path);
  await new Promise((seeked, failed) => {
    video.onloadeddata = () => {
      // The element counts in seconds: 1500 milliseconds become 1.5.
      video.currentTime = time / 1000;
    };
    video.onseeked = seeked;
    video.onerror = () => failed(new Error('The video cannot be read'));
  });
  const canvas = Object.assign(document.createElement('canvas'), {
    width: video.videoWidth,
    height: video.videoHeight,
  });
  canvas.getContext('2d')?.drawImage(video, 0, 0);
  // Only the base64 text after the data URL's first comma belongs in the file.
  await files.write(to, canvas.toDataURL('image/jpeg').replace(/^[^,]*,/, ''), 'base64');
};
