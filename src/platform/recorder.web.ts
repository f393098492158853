/*
 * Records the microphone until the returned function is called, then writes the sound to `path`
 * through `files`. `recordStream` works on a stream it is given and leaves its tracks running, so
 * the caller has to `release` them.
 */
import { files } from './files';
import type { StartRecording } from './recorder';

export function release(stream: MediaStream | null | undefined) {
  for (const track of stream?.getTracks() ?? []) track.stop();
}

/** Records in the browser's own format, whatever the path's extension says. `saved` settles after the stop. */
export function recordStream(stream: MediaStream, path: string) {
  const recorder = new MediaRecorder(stream);
  const saved = new Promise<string>((resolve, reject) => {
    recorder.onerror = reject;
    recorder.ondataavailable = ({ data }) => {
      if (!data.size) return reject(new Error('Nothing was recorded'));
      const reader = new FileReader();
      reader.onload = () => resolve(String(reader.result).replace(/^.*;base64,/, ''));
      reader.readAsDataURL(data);
    };
  }).then((content) => files.write(path, content, 'base64'));
  // Started without a time slice, the recorder hands over everything in one `dataavailable` after
  // the stop, so one read settles `saved`.
  recorder.start();
  return { saved, stop: () => recorder.stop() };
}

export const startRecording: StartRecording = async (path) => {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true });
  const { saved, stop } = recordStream(stream, path);
  return () => {
    stop();
    release(stream);
    return saved;
  };
};
