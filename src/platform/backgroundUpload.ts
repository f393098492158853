import notifee, { AndroidImportance, EventType, type NotificationAndroid } from 'react-native-notify-kit';
import { onNoticeEvent } from './noticeEvents';
import { asNoticeText, NOTICE_LOOK } from './notices';

export type UploadNotice = { id: string; title: string; text: string; cancelLabel: string; onCancel(): void };

/** Keeps the app running, and tells so in a silent notice with progress and a cancel action, until `end`. */
export type BeginBackgroundUpload = (notice: UploadNotice) => {
  progress(percent: number): void;
  /** The notice shows this text for a moment and clears itself. */
  end(text: string): void;
};

type Running = UploadNotice & { percent: number };

const CHANNEL = 'quelva-uploads';
/** Android's foreground service has one notice: it shows the oldest upload, and the others have their own. */
const SERVICE_NOTICE = 'upload-service';
const OUTCOME_MS = 4000;
/** Android drops the updates of a notice that come faster than a few a second. */
const UPDATE_MS = 1000;

const running: Running[] = [];
let lastStep: Promise<unknown> = Promise.resolve();

/** In order, so that late progress cannot replace an outcome. An upload goes on when its notice is refused. */
function inTurn(step: () => Promise<unknown>) {
  lastStep = lastStep.then(step).catch(() => {});
}

const cancelAction = ({ id }: Running) => `cancel-upload:${id}`;

function display(id: string, { title, text }: UploadNotice, android: NotificationAndroid) {
  const look = { ...NOTICE_LOOK, channelId: CHANNEL, onlyAlertOnce: true };
  const texts = { title: asNoticeText(title), body: asNoticeText(text) };
  inTurn(() => notifee.displayNotification({ id, ...texts, android: { ...look, ...android } }));
}

function displayProgress(upload: Running) {
  const asForegroundService = upload === running[0];
  display(asForegroundService ? SERVICE_NOTICE : upload.id, upload, {
    asForegroundService,
    ongoing: true,
    progress: { max: 100, current: upload.percent },
    actions: [{ title: upload.cancelLabel, pressAction: { id: cancelAction(upload) } }],
  });
}

// The service has no work of its own. While its task is open, the app's timers run on in the background, at each frame.
const openTasks: (() => void)[] = [];
notifee.registerForegroundService(
  () => new Promise<void>((close) => (running.length > 0 ? openTasks.push(close) : close())),
);

function stopService() {
  for (const close of openTasks.splice(0)) close();
  return notifee.stopForegroundService();
}

onNoticeEvent(({ type, detail }) => {
  if (type !== EventType.ACTION_PRESS) return;
  running.find((upload) => cancelAction(upload) === detail.pressAction?.id)?.onCancel();
});

export const beginBackgroundUpload: BeginBackgroundUpload = (notice) => {
  const upload = { ...notice, percent: 0 };
  let updatedAt = Date.now();
  running.push(upload);
  inTurn(() => notifee.createChannel({ id: CHANNEL, name: notice.title, importance: AndroidImportance.LOW }));
  displayProgress(upload);

  return {
    progress(percent) {
      upload.percent = percent;
      if (!running.includes(upload) || Date.now() - updatedAt < UPDATE_MS) return;
      updatedAt = Date.now();
      displayProgress(upload);
    },
    end(text) {
      const place = running.indexOf(upload);
      if (place < 0) return;
      running.splice(place, 1);
      const [next] = running;
      if (!next) inTurn(stopService);
      else if (place === 0) {
        inTurn(() => notifee.cancelNotification(next.id));
        displayProgress(next);
      }
      display(upload.id, { ...upload, text }, { timeoutAfter: OUTCOME_MS });
    },
  };
};
