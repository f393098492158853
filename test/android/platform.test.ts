// What no walk reaches by pressing: each capability of the phone, down to its native module and back.
import { randomBytes } from 'node:crypto';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { demoFileNamed } from '../../sandbox/features/files/demoFiles';
import { startSandbox } from '../../sandbox/server';
import { watchPlatform } from './coverage';
import { PICKED } from './files';
import { startPhone } from './phone';
import type { Native } from './runtime';
import { diskOf } from './signedIn';
import { until } from './steps';
import { within } from './views';

/**
 * Has to come before `startPhone`: calls are counted from here on, and a function that ran earlier
 * would look idle in the last test.
 */
const idleFiles = await watchPlatform();
const sandbox = await startSandbox();
const phone = await startPhone(sandbox, diskOf(sandbox, 'manager'));
const { expo, nativeModuleProxy: native } = phone.global;

afterEach(() => {
  // Undoes what `watch` has spied on. What `orders` puts on a module is a plain assignment, so it
  // stays for the tests that follow.
  vi.restoreAllMocks();
  expect(phone.takeFaults()).toEqual([]);
});
afterAll(async () => {
  phone.stop();
  await sandbox.close();
});

function platform(file: string): Native {
  // The bundle lists its modules by number, with the source path as `verboseName`. The number
  // found here goes to `__r`, which gives the module's exports and runs the module first if
  // nothing has yet. A wrong name finds nothing and throws.
  const isIt = ([, { verboseName }]: Native) => verboseName?.replace(/\.tsx?$/, '') === `src/platform/${file}`;
  return phone.global.__r([...phone.global.__r.getModules()].find(isIt)[0]);
}

/** Draws a component of the platform alone, and gives the function that finds its native view. */
async function draw(component: string, props: object, viewName: RegExp) {
  // The name serves three times: as the file, as its export and as the root under which it is
  // opened.
  phone.global.RN$AppRegistry.registerComponent(component, () => platform(component)[component]);
  phone.open(component, props);
  // Searches the current views at each call instead of keeping one, since a component may replace
  // its native view.
  const view = (): Native => phone.views().find(({ name }) => viewName.test(name));
  await until(view);
  await phone.settle();
  return view;
}

/** Listens in on a native method, which answers as before. */
const watch = (module: Native, method: string) => vi.spyOn(module, method);
/** The same for a method that only takes orders. */
const orders = (module: Native, method: string) => (module[method] = vi.fn());

test('the app reaches its home', async () => {
  // The later tests push screens and dispatch actions on this same phone, so the signed-in home
  // has to stand before them.
  phone.open('main');
  await until(() => phone.has('home') && sandbox.isOnline('manager'));
  await phone.settle();
});

test('the screen in front ends above the keyboard', async () => {
  const moveKeyboard = (event: string, height: number) => phone.emit(event, { endCoordinates: { height } });
  // Its field lies at the foot, and must be raised once.
  phone.navigation.push('quirbo');
  await phone.settle();
  const { key } = phone.navigation.getStackRoutes().at(-1) ?? {};
  // Looks at the front screen alone, so that room made by the home beneath it does not count.
  const screen = () => within(phone.views().filter(({ props }) => props.screenId === key));
  // An odd height such as 321 is unlikely to belong to a view by design, so a view that has it was
  // put there for the keyboard. Two of them would raise the field twice.
  const rooms = () => screen().filter(({ props }) => props.height === 321).length;
  moveKeyboard('keyboardDidShow', 321);
  await expect.poll(rooms).toBe(1);
  moveKeyboard('keyboardDidHide', 0);
  await expect.poll(rooms).toBe(0);
  phone.navigation.goBack();
  await phone.settle();
});

test.each([false, true])('uploads a picked picture and downloads it again (big: %s)', async (isBigFile) => {
  // Random bytes show that the file read at the end is the one sent. `isBigFile` is given
  // outright, so 3000 bytes are enough to take the background path too.
  const bytes = randomBytes(3000);
  phone.disk.files.set(PICKED, bytes);
  const [picked] = await phone.imagePicker.pickFromLibrary({ maxSize: 600 });
  if (!picked) throw new Error('Nothing was picked');
  const upload = phone.uploadFile({ file: picked, isBigFile, tipoFichero: 1, idLlamada: 1, transactionID: 'a1' });
  const outcome = await phone.getStore().dispatch(upload);
  expect(outcome).toMatchObject({ ok: true, data: { originalFileName: 'año 1.jpg' } });
  const to = `${phone.files.documents}/copia de año 1.jpg`;
  await phone.files.download({ url: String(outcome.ok && outcome.data.urlFileTMP), to });
  expect(await phone.files.read(to, 'base64')).toBe(bytes.toString('base64'));
  if (isBigFile) {
    // The first notice has to hold the foreground service while the upload runs; the last one goes
    // by the transaction's id.
    expect(phone.notices[0]).toMatchObject({ android: { asForegroundService: true } });
    expect(phone.notices.at(-1)).toMatchObject({ id: 'a1' });
  }
});

test('downloads a stored file, leaves a copy among the downloads and hands it to another app', async () => {
  const { idFichero, name, bytes } = demoFileNamed(sandbox.world, 'Capítulos.json');
  const outcome = await phone.getStore().dispatch(phone.handeDownloadFile({ idFichero, nombre: name, idActividad: 1 }));
  // The copy among the downloads loses its accent, from `Capítulos` to `Capitulos`, while the
  // viewer is still given the full name to show.
  expect(phone.disk.files.get('content://media/Download/Quelva/Actividades/Capitulos.json')).toEqual(bytes);
  expect(outcome.ok && (await phone.handleFileViewer({ path: outcome.data, displayName: name }))).toBe(true);
});

test('picks a document and takes a still of it', async () => {
  const [picked] = await phone.pickDocuments();
  expect(picked).toMatchObject({ fileName: 'año 1.png', fileSize: 3000 });
  const still = await phone.createVideoThumbnailWhenPauseVideo({ path: picked?.uri ?? '', timeStamp: 100 });
  expect(await phone.files.check(still ?? '')).toMatchObject({ size: 3000 });
});

test('a document that comes from the network is fetched before it is uploaded', async () => {
  const opened = { exists: true, isDirectory: false, size: 0, modificationTime: 0 };
  // Size 0 is told once only, for the opened document. The later `check` asks the module again and
  // gets the true 3000 of the fetched copy.
  watch(expo.modules.ExponentFileSystem, 'getInfoAsync').mockResolvedValueOnce(opened);
  const [picked] = await phone.pickDocuments();
  expect(picked?.uri).toMatch('/cache/DocumentPicker/');
  expect(await phone.files.check(picked?.uri ?? '')).toMatchObject({ size: 3000 });
});

test('an alert that the system took down in the background comes back', async () => {
  // Dialogs of earlier tests would satisfy the first wait.
  phone.dialogs.length = 0;
  const request = { title: '¿Salir?', buttons: ['No', 'Sí'], cancelable: false, whenAllowed: async () => {} };
  const answer = platform('alert').systemAlert(request);
  // `shift` also removes the dialog, so the second wait can end only with one that was shown
  // again.
  await until(() => phone.dialogs.shift());
  for (const app_state of ['background', 'active']) phone.emit('appStateDidChange', { app_state });
  await until(() => phone.dialogs.length);
  phone.answer('Sí');
  // The answer is the position of the button: `Sí` is the second, hence 1.
  expect(await answer).toBe(1);
});

test('a sound plays on the lock screen, tells how far it is, and is silent once closed', async () => {
  const { prototype } = expo.modules.ExpoAudio.AudioPlayer;
  // The player is made inside `openSound`, out of reach, so the spies sit on the prototype that it
  // inherits from.
  const [play, lockScreen, seek, remove] = ['play', 'setActiveForLockScreen', 'seekTo', 'remove'].map((method) =>
    watch(prototype, method),
  );
  const told = vi.fn();
  const sound = platform('sound').openSound('file:///cache/nota.m4a', told);
  sound.play({ title: 'Nota', artist: 'Marta' });
  sound.setRate(1.5);
  sound.seek(4);
  const status = { currentTime: 4, duration: 9, playing: true, isLoaded: true, isBuffering: false, error: null };
  // `contexts` holds the `this` of each call, which is how the test gets hold of the player and
  // can send events from it.
  const player: Native = play?.mock.contexts[0];
  const update = (more: object) => player.emit('playbackStatusUpdate', { ...status, ...more });
  update({ didJustFinish: false });
  update({ playing: false, isLoaded: false, error: 'Source error' });
  sound.pause();
  sound.close();
  // Sent after `close`, so it must not be told: three updates, two calls. In the second the
  // duration is 0 although the status still says 9, because nothing is loaded.
  update({});
  expect(told.mock.calls).toMatchObject([
    [{ position: 4, duration: 9, playing: true, ended: false, failed: false }],
    [{ duration: 0, playing: false, failed: true }],
  ]);
  expect(lockScreen).toHaveBeenCalledWith(true, { title: 'Nota', artist: 'Marta' });
  expect(seek).toHaveBeenCalledWith(4);
  expect(remove).toHaveBeenCalled();
});

test('a voice note is recorded as AAC, into the file that was asked for', async () => {
  const { files } = platform('files');
  const stop = await platform('recorder').startRecording(`${files.cache}/notas/nota 1.m4a`);
  await stop();
  // The name is the whole content of the folder, so the recording has arrived under it and left
  // nothing else beside it.
  expect(await files.list(`${files.cache}/notas`)).toEqual(['nota 1.m4a']);

  const { AudioRecorder } = expo.modules.ExpoAudio;
  // A recorder that reports 80 milliseconds at its stop, for a press that was too short. It must
  // be in place before `startRecording` creates its recorder.
  expo.modules.ExpoAudio.AudioRecorder = class extends AudioRecorder {
    stop = async () => ({ durationMillis: 80 });
  };
  const stopTooSoon = await platform('recorder').startRecording(`${files.cache}/notas/nota 2.m4a`);
  // Put back by hand, since `restoreAllMocks` knows nothing of an assigned class.
  expo.modules.ExpoAudio.AudioRecorder = AudioRecorder;
  await expect(stopTooSoon()).rejects.toThrow('Nothing was recorded');
});

test('the assistant speaks with a voice of the phone, and hears only finished phrases', async () => {
  const { speech } = platform('speech');
  const { ExpoSpeech, ExpoSpeechRecognition: recogniser } = expo.modules;
  const [speak, start] = [watch(ExpoSpeech, 'speak'), watch(recogniser, 'start')];
  // The voice is prepared first, so that the phrase below is spoken with its language, `es-ES`.
  await speech.prepareVoice();
  speech.speak('Hola');
  speech.stopSpeaking();
  const heard = vi.fn();
  const stop = speech.onPhrase(heard);
  speech.startListening('es-ES');
  // Although unfinished results are not asked for, one is sent here. It must be dropped, so of
  // `mis` and `mis tareas` only the second is heard.
  for (const [transcript, isFinal] of [
    ['mis', false],
    ['mis tareas', true],
  ])
    recogniser.emit('result', { isFinal, results: [{ transcript, confidence: 0.9, segments: [] }] });
  speech.stopListening();
  stop();
  expect(speak).toHaveBeenCalledWith(expect.any(String), 'Hola', expect.objectContaining({ language: 'es-ES' }));
  expect(start).toHaveBeenCalledWith({ lang: 'es-ES', interimResults: false });
  expect(heard.mock.calls).toEqual([['mis tareas']]);
});

test.each([
  [{ success: true }, 'recognised'],
  [{ success: false, error: 'lockout' }, 'lockedBriefly'],
  [{ success: false, error: 'user_cancel' }, 'cancelled'],
])('the sensor’s %j is %s', async (answer, meaning) => {
  const { biometrics } = platform('biometrics');
  // Replaces the answer to the prompt alone; whether there is a sensor is still asked of the
  // module.
  watch(expo.modules.ExpoLocalAuthentication, 'authenticateAsync').mockResolvedValue(answer);
  expect(await biometrics.hasUsableSensor()).toBe(true);
  expect(await biometrics.prompt({ description: 'Entrar', cancel: 'Cancelar' })).toBe(meaning);
  biometrics.release();
});

test('each permission is asked of its own module', async () => {
  const { permissions } = platform('permissions');
  // `canAskAgain: false` is what makes a refusal `blocked` rather than `denied`.
  const refused = { status: 'denied', granted: false, canAskAgain: false, expires: 'never' };
  // Only the location's request is refused. Its check, another method, still says `granted`, and a
  // permission that was sent to this module by mistake would come out as `blocked` too.
  watch(expo.modules.ExpoLocation, 'requestForegroundPermissionsAsync').mockResolvedValue(refused);
  const answers: Record<string, string> = {};
  for (const name of ['camera', 'microphone', 'location', 'faceId', 'notifications', 'storage'])
    answers[name] = `${await permissions.check(name)} ${await permissions.request(name)}`;
  expect(answers).toEqual({
    camera: 'granted granted',
    microphone: 'granted granted',
    location: 'granted blocked',
    faceId: 'granted granted',
    notifications: 'granted granted',
    storage: 'denied denied',
  });
});

test('a place is found and shown on a map', async () => {
  const { geolocation } = platform('geolocation');
  const open = watch(native.IntentAndroid, 'openURL');
  expect(await geolocation.hasPermission()).toBe(true);
  const { latitude, longitude } = (await geolocation.currentPosition()).coords;
  await platform('linking').linking.openURL(platform('maps').mapAddress({ name: '', point: [latitude, longitude] }));
  // With an empty name the point itself is the search: 40.4 and -3.7 stand after `q=`, and the
  // position before it stays 0,0.
  expect(open).toHaveBeenCalledWith('geo:0,0?q=40.4,-3.7&z=10');
});

test('a companion app that is missing is told from other failures', async () => {
  // The failure carries no code, only this text, so `openURL` has to recognise the missing app by
  // its words and add the code itself.
  const missing = 'android.content.ActivityNotFoundException: Unable to find explicit activity class {a/b}';
  watch(expo.modules.ExpoIntentLauncher, 'startActivity').mockRejectedValue(new Error(missing));
  const { linking } = platform('linking');
  await expect(linking.openURL('https://x', { packageName: 'a', className: 'b' })).rejects.toMatchObject({
    code: 'EUNSPECIFIED',
  });
  await linking.openSettings();
  await platform('browser').openBrowser('https://example.org/');
  expect(phone.disk.intents.browsed).toEqual(['org.example.browser https://example.org/']);
});

test('a photo is reduced, copied, previewed and shared, whatever its name', async () => {
  const { files } = platform('files');
  const { imagePicker } = platform('imagePicker');
  const share = watch(expo.modules.ExpoSharing, 'shareAsync');
  phone.disk.files.set(PICKED, Buffer.from('PNG'));
  const [photo] = await imagePicker.takePhoto({ maxSize: 600, includeBase64: true });
  expect(photo).toMatchObject({ fileName: 'año 1.jpg', type: 'image/jpeg', base64: btoa('PNG') });
  const copy = `${files.documents}/año #1.jpg`;
  await files.copy(photo.uri, copy);
  expect(await imagePicker.readPreview(photo.uri, 100)).toBe(`data:image/webp;base64,${btoa('PNG')}`);
  await platform('share').shareFile(copy, 'image/jpeg');
  // The path has to be encoded: `ñ` becomes `%C3%B1`, the space `%20` and `#` becomes `%23`. A
  // bare `#` would start a fragment and cut the name short.
  expect(share).toHaveBeenCalledWith('file:///files/a%C3%B1o%20%231.jpg', { mimeType: 'image/jpeg' });
  expect(await platform('share').shareText('Hola', 'Quelva')).toMatchObject({ action: 'sharedAction' });
});

test('a reminder is scheduled inexactly without the right to alarms, and a notice can be taken back', async () => {
  const { notices } = platform('notices');
  const schedule = watch(native.NotifeeApiModule, 'createTriggerNotification');
  const person = { name: '' };
  const notice = { id: 'n', channel: { id: 'c', name: 'Avisos' }, body: 'Hola', data: {} };
  // An hour ahead, as the library refuses a trigger time that has passed.
  const timestamp = Date.now() + 3_600_000;
  await notices.schedule(notice, timestamp);
  const SET_AND_ALLOW_WHILE_IDLE = 1;
  // The trigger is the second argument. Inexact alarms need no special right, and this type still
  // fires while the phone is idle.
  expect(schedule.mock.calls[0]?.[1]).toMatchObject({ timestamp, alarmManager: { type: SET_AND_ALLOW_WHILE_IDLE } });
  await notices.setBadge(1);
  // Each way of taking back gets a notice shown anew, so none can pass because an earlier one has
  // emptied the tray.
  for (const takeBack of [() => notices.cancel('n'), notices.cancelDisplayed, notices.cancelAll]) {
    await notices.show({ ...notice, conversation: { person, messages: [{ text: '', timestamp, person }] } });
    expect(await notices.displayed()).toMatchObject([notice]);
    await takeBack();
    expect(await notices.displayed()).toEqual([]);
  }
});

test('a notice is handed over as the HTML that the library takes it for, and comes back as it was', async () => {
  const { notices } = platform('notices');
  const notice = { id: 'n', channel: { id: 'c', name: 'Avisos' }, title: 'I+D & más', body: 'a <b\nc', data: {} };
  await notices.show(notice);
  // The markup signs are escaped and the line break becomes `<br>`. Without that, the text from
  // `<b` on would be read as a tag.
  expect(phone.disk.tray.get('n')).toMatchObject({ title: 'I+D &amp; más', body: 'a &lt;b<br>c' });
  expect(await notices.displayed()).toMatchObject([notice]);
  // The tray is shared with the tests that follow.
  await notices.cancel('n');
});

test('when the first of two uploads is cancelled from its notice, the second takes over the service', async () => {
  const begin = (id: string) => {
    // `upload` is declared on the next line, which is fine because `onCancel` runs only after a
    // press. Cancelling ends the upload, as a real one would.
    const notice = { id, title: id, text: '', cancelLabel: 'Cancelar', onCancel: () => upload.end('Cancelado') };
    const upload = platform('backgroundUpload').beginBackgroundUpload(notice);
    upload.progress(10);
    return upload;
  };
  // The uploads share one notice under this id, the one that the foreground service hangs on; it
  // shows one upload at a time.
  const service = () => phone.disk.tray.get('upload-service');
  const stopped = watch(native.NotifeeApiModule, 'stopForegroundService');
  const [, second] = [begin('uno'), begin('dos')];
  await until(() => service()?.title === 'uno');
  const finished = orders(native.HeadlessJsTaskSupport, 'notifyTaskFinished');
  const task = { notification: service() };
  // Starts the task with which the service keeps the app running. It gets the number 9 and must
  // stay open as long as an upload remains.
  phone.global.RN$AppRegistry.startHeadlessTask(9, 'app.notifee.foreground-service-headless-task', task);
  const { pressAction } = service().android.actions[0];
  // Presses the first action of the notice, which at this moment belongs to `uno`.
  phone.noticeEvent({ type: 2, detail: { notification: service(), pressAction } });
  await until(() => service().title === 'dos');
  // `dos` is still running, so neither the service nor its task may end yet. Both do once
  // `second.end` leaves no upload.
  expect(stopped).not.toHaveBeenCalled();
  expect(finished).not.toHaveBeenCalledWith(9);
  second.end('Hecho');
  await until(() => stopped.mock.calls.length);
  await expect.poll(() => finished.mock.calls).toContainEqual([9]);
});

// The app swallows the failures of these, so only what arrives tells that they work.
test('crashes, cookies and emptied caches reach their modules', async () => {
  const [setCookie, clearCookies] = ['setCookie', 'clearAll'].map((method) => watch(native.CookieManager, method));
  const clearPictures = watch(expo.modules.ExpoImage, 'clearDiskCache');
  const { webCookies } = platform('webCookies');
  // The error is built with the phone's own `Error`, the class that the app's code knows.
  platform('crashReporter').crashReporter.recordError(new phone.global.Error('Vaya'));
  await webCookies.set('https://a.example', { name: 'id', value: '7', expires: new Date(0), secure: true });
  await webCookies.clear();
  await platform('imageCache').clearImageCache();
  await until(() => phone.events.includes('error: Vaya'));
  // The date crosses to the module as text: `new Date(0)` arrives as the first moment of 1970 in
  // ISO form.
  expect(setCookie?.mock.calls[0]?.[1]).toMatchObject({ name: 'id', expires: '1970-01-01T00:00:00.000Z' });
  for (const clear of [clearCookies, clearPictures]) expect(clear).toHaveBeenCalled();
});

test('a locked orientation goes back to what it was', async () => {
  const lock = watch(expo.modules.ExpoScreenOrientation, 'lockAsync');
  // Locks and releases at once, without waiting in between. The two orders must still reach the
  // module in this sequence, 6 and then 3.
  platform('orientation').lockOrientation('landscape')();
  const [LANDSCAPE_LEFT, PORTRAIT_UP] = [6, 3];
  await expect.poll(() => lock.mock.calls).toEqual([[LANDSCAPE_LEFT], [PORTRAIT_UP]]);
});

test('the back key goes to who waits for it, and the app can close itself', () => {
  // Replaced rather than watched, so that the order to leave is noted and not carried out.
  const leave = orders(native.DeviceEventManager, 'invokeDefaultBackPressHandler');
  const dismiss = vi.fn(() => true);
  const stop = platform('dismissKey').onDismissKey(dismiss);
  phone.emit('hardwareBackPress');
  stop();
  // The listener returned true, which means that the key was dealt with, so the app was not told
  // to leave.
  expect([dismiss.mock.calls.length, leave.mock.calls.length]).toEqual([1, 0]);
  platform('closeApp').closeApp();
  expect(leave).toHaveBeenCalled();
});

test('a drawn signature becomes a picture', async () => {
  // The capture is asked for by the tag of a native view, so it needs one that is drawn at this
  // moment.
  const view = phone.views().findLast(({ name }) => name === 'RCTView');
  expect(await platform('captureView').captureView({ current: view?.tag })).toBe('iVBORw0KGgo=');
});

test('the camera reads a code', async () => {
  const onRead = vi.fn();
  const view = await draw('QrCamera', { onRead }, /ExpoCamera/);
  // Of the whole event the caller gets the text alone.
  phone.send(view(), 'topBarcodeScanned', { data: 'quelva://7', raw: 'quelva://7', type: 'qr', cornerPoints: [] });
  expect(onRead).toHaveBeenCalledWith('quelva://7');
});

test('the camera records a video until it is stopped', async () => {
  const [ref, onReady] = [{ current: null as Native }, vi.fn()];
  const view = await draw('VideoCamera', { facing: 'front', mute: false, onReady, ref }, /ExpoCamera/);
  phone.send(view(), 'topCameraReady');
  expect(onReady).toHaveBeenCalled();
  // The promise settles when the recording ends, so it must not be awaited before `stop` is
  // called.
  const recorded = ref.current.record(60);
  ref.current.stop();
  expect(await recorded).toBe('file:///cache/Camera/video.mp4');
});

test('a video tells its progress, rewinds at its end, and tells a failure', async () => {
  const play = watch(expo.modules.ExpoVideo.VideoPlayer.prototype, 'play');
  const [onProgress, onEnd, onError] = [vi.fn(), vi.fn(), vi.fn()];
  await draw('VideoSurface', { uri: 'file:///v.mp4', paused: false, startAt: 2, onProgress, onEnd, onError }, /Video/);
  // The player is made by the component; the `this` of its `play` call gives access to it.
  const player = Object.assign(play.mock.contexts[0] as Native, { duration: 9 });
  player.emit('timeUpdate', { currentTime: 3, bufferedPosition: 9 });
  // The position is still 2, from `startAt`: a `timeUpdate` is passed on to the caller but does
  // not move the player.
  expect([player.currentTime, ...onProgress.mock.calls]).toEqual([2, [3, 9]]);
  player.emit('playToEnd');
  player.emit('statusChange', { status: 'error', oldStatus: 'loading', error: { message: 'Source error' } });
  // Position 0 is the rewind after `playToEnd`; the end and the failure are told once each.
  expect([player.currentTime, onEnd.mock.calls.length, onError.mock.calls.length]).toEqual([0, 1, 1]);
});

test('an own page answers a request, and its links do not load in it', async () => {
  const commands = orders(phone.global.nativeFabricUIManager, 'dispatchCommand');
  const [ref, onNavigation] = [{ current: null as Native }, vi.fn()];
  const page = { body: '', style: '', script: '' };
  const view = await draw('WebFrame', { page, title: 'Editor', onNavigation, ref }, /WebView/);
  const { messagingModuleName, newSource } = view().props;
  // The page's script holds a key of its own, and a message has to bring it along to be taken as
  // the page's. It is read from the HTML that was handed to the native view.
  const key = /[\da-f-]{36}-0/.exec(newSource.html)?.[0];
  const messaging = phone.call('RNCWebViewMessagingModule');
  const say = (envelope: object) =>
    messaging.onMessage({ messagingModuleName, nativeEvent: { data: JSON.stringify({ key, ...envelope }) } });
  // Asked before the page has said that it is ready, and answered all the same.
  const answer = ref.current.request('text');
  ref.current.focus();
  say({ kind: 'ready' });
  // `focus` sends a command as well, so the request is found by the command's name. Its id goes
  // back with the answer, which pairs the two.
  const [, , [posted]]: Native = commands.mock.calls.find(([, command]) => command === 'postMessage');
  say({ kind: 'answer', id: JSON.parse(posted).id, message: 'Hola' });
  expect(await answer).toBe('Hola');

  const decided = orders(native.RNCWebViewModule, 'shouldStartLoadWithLockIdentifier');
  messaging.onShouldStartLoadWithRequest({
    messagingModuleName,
    nativeEvent: { url: 'https://example.org/', lockIdentifier: 1 },
  });
  // False refuses the load under the same lock number 1, and the address goes to `onNavigation`
  // instead.
  expect(decided).toHaveBeenCalledWith(false, 1);
  expect(onNavigation).toHaveBeenCalledWith('https://example.org/');
});

test('a page that has left its own address, or has died, is loaded anew', async () => {
  const view = await draw('WebFrame', { html: '<p>Hola</p>', title: 'Correo' }, /WebView/);
  for (const [event, payload] of [
    ['topLoadingStart', { url: 'https://example.org/' }],
    ['topRenderProcessGone', { didCrash: true }],
  ] as const) {
    // Taken anew in each round: the second event has to go to the view that the first reload
    // created.
    const before = view();
    expect(before.props).toMatchObject({ javaScriptEnabled: false, newSource: { baseUrl: 'http://text.invalid/' } });
    phone.send(before, event, payload);
    // A reload shows as a native view with another tag, since the old one is thrown away.
    await until(() => view().tag !== before.tag);
  }
});

test('the keystore, the widget’s storage and a folder can be emptied', async () => {
  const { files } = platform('files');
  const { secureStore } = platform('secureStore');
  const { widgetStorage } = platform('widgetStorage');
  await files.write(`${files.cache}/copias/año.txt`, 'ñ');
  await secureStore.set('pin', '1234', 'whenUnlocked');
  widgetStorage.set('user', {});
  // Puts the same three questions before and after, so that the empty answers at the end mean
  // something.
  const left = async () => [
    await files.list(`${files.cache}/copias`),
    await secureStore.get('pin'),
    phone.disk.stores.get('widget')?.has('user'),
  ];
  expect(await left()).toEqual([['año.txt'], '1234', true]);
  await Promise.all([files.delete(`${files.cache}/copias`), secureStore.remove('pin'), widgetStorage.clear()]);
  // A folder that is gone is listed as empty and a removed secret reads as null; neither throws.
  expect(await left()).toEqual([[], null, false]);
});

test('every Android file has done some of its work above', async () => {
  // Must stay last, and counts on the tests above having run. `platform` loads the modules that
  // nothing has used, because the engine knows no functions of a module that has not run. A file
  // appears here by name when none of its named functions was called.
  expect(await idleFiles(platform)).toEqual([]);
});
