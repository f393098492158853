/*
 * Runs both upload paths down to a mocked `postMultipart`, so that the form, the progress, the
 * failures and the cancelling are tested without a network. A test sets what `post` answers and
 * then reads what was handed to it, what the caller got, or what the notice says. `beforeEach`
 * puts back an accepted answer and a stored session, so a test names only what differs. The
 * `uploadToServer` tests run once per path, because callers must see the same outcome on both.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { clearDatabase, initDatabase, setCredentials } from '@/core/LocalStore';
import type { Dispatch, RootState } from '@/core/store/store';
import { t } from '@/i18n';
import type { MultipartAnswer, MultipartPost } from '@/platform/transfers/multipart';
import { cancelPendingRequest, existTransactionID } from '../pendingRequests';
import type { UploadRequest } from './records';
import { requestFile } from './requestFile';
import { requestFileBackgroundUpload } from './requestFileBackgroundUpload';
import { cancelUpload, uploadToServer } from './uploadToServer';

/**
 * `vi.mock` is moved above the imports, and its factory needs `post` by then; a plain constant
 * would not exist yet.
 */
const post = vi.hoisted(() => vi.fn<(post: MultipartPost) => Promise<MultipartAnswer>>());
vi.mock('@/platform/transfers/multipart', () => ({ postMultipart: post }));

const method = 'ficheros_uploadFile';
const file = { uri: 'content://7', fileName: 'Año.PDF' };
const ACCEPTED = '{"status":"OK","data":{"files":{"file":{"id":1}}}}';

const answerWith = (body: string, status = 200) => post.mockResolvedValue({ status, body });
/**
 * Settles only by the `abort` event. A signal that was aborted before the call would never fire
 * it, so the tests wait for `posted` before they cancel.
 */
const neverAnswer = () =>
  post.mockImplementation(({ signal }) => new Promise((_, reject) => signal.addEventListener('abort', reject)));
const posted = () => vi.waitFor(() => expect(post).toHaveBeenCalled());
const sentParts = () => post.mock.lastCall?.[0].parts.map(({ name, data }) => `${name}=${data}`).join(' ');
const lastNotice = () => window.quelva.backgroundUpload.notices.at(-1);

const dispatch = vi.fn();

/**
 * The fixed id is what `cancelUpload('t1')` looks for. `pick` goes down to `files.file`, so an
 * accepted answer with empty `files` has no result.
 */
function upload(inBackground: boolean) {
  const pick = (data: { files?: { file?: object } }) => data.files?.file;
  const action = uploadToServer(method, { file, transactionID: 't1' }, { inBackground, pick });
  return action(dispatch as Dispatch, () => ({}) as RootState);
}

// The reset also drops the answer of `post`, so `answerWith` has to follow it.
beforeEach(async () => {
  vi.resetAllMocks();
  answerWith(ACCEPTED);
  initDatabase();
  await setCredentials({ token: 'secret', idPersona: 5, idEntorno: 2, SESSION_ID: 'session' });
});

describe('the form', () => {
  it('leaves out empty fields and ends with a new transaction id that the caller gets too', async () => {
    const data: UploadRequest['data'] = { file, idRed: 0, tipoFichero: 1, publico: false, idEntorno: '' };
    await requestFile({ method, data });
    // The id is read from the caller's own object after the call, which shows that `requestFile`
    // has written it there.
    expect(sentParts()).toBe(
      `SESSION_ID=session TOKEN=secret idPersona=5 idEntorno=2 file=content://7 tipoFichero=1 transactionID=${data.transactionID}`,
    );
    // Index 4 is the file, after the four credentials. The type is found although the extension is
    // in capitals.
    expect(post.mock.lastCall?.[0].parts[4]).toMatchObject({ filename: 'Año.PDF', type: 'application/pdf' });
  });

  it('keeps 0 and false in the background, and sends a given environment once', async () => {
    const data = { file, transactionID: 't1', idRed: 0, publico: false, idGrupo: null, idEntorno: 9 };
    await requestFileBackgroundUpload({ method, data });
    // The given environment 9 stands in for the session's 2, and the null `idGrupo` is gone.
    expect(sentParts()).toBe(
      'SESSION_ID=session TOKEN=secret idPersona=5 idRed=0 publico=false idEntorno=9 transactionID=t1 file=content://7',
    );
  });

  it('has no credentials without a session', async () => {
    await clearDatabase();
    await requestFile({ method, data: { transactionID: 't1', icsFile: file } });
    expect(sentParts()).toBe('transactionID=t1 icsFile=content://7');
  });
});

it('reports progress in hundredths and 1 with the answer', async () => {
  post.mockImplementation(async ({ onProgress }) => {
    onProgress(1 / 3);
    return { status: 200, body: ACCEPTED };
  });
  const getProgress = vi.fn();
  await requestFile({ method, data: { file }, getProgress });
  // A third is rounded to 0.33; the 1 comes from `requestFile`, as the mock reports once.
  expect(getProgress.mock.calls).toEqual([[0.33], [1]]);
});

it('tells the parts of a failed upload without the secrets', async () => {
  post.mockRejectedValue(new Error('Network Error'));
  const failure = await requestFile({ method, data: { file, transactionID: 't1' } }).catch((error) => error);
  expect(failure.config.data).toContain('Año.PDF');
  expect(failure.config.data).not.toMatch(/secret|session/);
  expect(existTransactionID('t1')).toBe(false);
});

describe.each([false, true])('uploadToServer, in the background: %s', (inBackground) => {
  it('settles with the result', async () => {
    expect(await upload(inBackground)).toEqual({ ok: true, data: { id: 1 } });
  });

  const general = t('MSG_se_ha_producido_un_error_subiendo_archivo');
  // In turn: a refusal with its own text, an accepted answer without the file, a body that is not
  // JSON, and an HTTP error, which alone names its status.
  it.each([
    ['{"status":"ERROR","error":"Virus","errorCodeQel":"V1"}', 200, { text: 'Virus', errorCodeQel: 'V1' }],
    ['{"status":"OK","data":{"files":{}}}', 200, { text: general }],
    ['<html>', 200, { text: general }],
    ['<html>', 502, { kind: 'noAnswer', text: 'Request failed with status code 502' }],
  ])('takes the error path for %s (%i)', async (body, status, failure) => {
    answerWith(body, status);
    expect(await upload(inBackground)).toMatchObject({ ok: false, failure });
    expect(dispatch).toHaveBeenCalledWith({
      type: 'ERRORS_NET_ERROR',
      data: expect.objectContaining({ ws: method, error: failure.text }),
    });
  });

  it('is cancelled without a word', async () => {
    neverAnswer();
    const outcome = upload(inBackground);
    await posted();
    cancelUpload('t1');
    expect(await outcome).toMatchObject({ failure: { kind: 'cancelled' } });
    expect(dispatch).not.toHaveBeenCalled();
  });
});

describe("a background upload's notice", () => {
  it('does not call a refusal completed', async () => {
    // The refusal comes with HTTP status 200, so the notice must go by the body's `status`.
    answerWith('{"status":"ERROR","error":"Virus"}');
    await upload(true);
    expect(lastNotice()).toMatchObject({ ended: true, text: t('MSG_se_ha_producido_un_error_subiendo_archivo') });
  });

  it('outlasts the end of the session and stops with its own cancel action', async () => {
    neverAnswer();
    const outcome = upload(true);
    await posted();
    // The background upload keeps its `AbortController` in a map of its own, which this call does
    // not touch.
    cancelPendingRequest();
    expect(post.mock.lastCall?.[0].signal.aborted).toBe(false);
    lastNotice()?.pressCancel();
    expect(await outcome).toMatchObject({ failure: { kind: 'cancelled' } });
    expect(lastNotice()).toMatchObject({ ended: true, text: t('MSG_subida_cancelada') });
  });
});
