import { vi } from 'vitest';

type Params = Record<string, unknown>;
type Method = (params: Params) => unknown;

export type SeenCall = { method: string; params: Params; body: Params; headers: Record<string, string> };

/** A failure with the platform's envelope, for a method to return. */
export const refusal = (error: unknown, status = 400, errorCodeQel = '1') =>
  Response.json({ status: 'ERROR', error, errorCodeQel }, { status });

export const offline = () => Promise.reject(new TypeError('Failed to fetch'));

export const never = () => new Promise<never>(() => {});

/**
 * Answers the app's calls in unit tests, where timers are faked and a real server would be in the way.
 * A method returns its `data` or a whole `Response`; one that is not listed answers `{}`.
 */
export function fakeServer(methods: Record<string, Method> = {}) {
  const calls: SeenCall[] = [];
  vi.stubGlobal('fetch', async (url: string, request: { body: string; headers: Record<string, string> }) => {
    const method = new URL(url).pathname.slice(1);
    const body = JSON.parse(request.body);
    if (method === 'formatParams' && !methods.formatParams) return Response.json({ wrapped: body.data });
    const params = body._formatParams ? JSON.parse(decodeURIComponent(atob(body._formatParams.wrapped))) : body;
    calls.push({ method, params, body, headers: request.headers });
    const data = await (methods[method] ?? (() => ({})))(params);
    return data instanceof Response ? data : Response.json({ status: 'OK', data });
  });
  return { methods, calls, callsTo: (method: string) => calls.filter((call) => call.method === method) };
}
