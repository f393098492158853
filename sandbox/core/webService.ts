/*
 * Takes one HTTP call from its body to its answer. The inner `answer` reads and logs the
 * parameters, takes a matching fault, runs the method and wraps its result in the envelope; what
 * it throws becomes an error envelope. The fault is shared with the outer steps, which may delay
 * the answer or hand the fault to `sendReply`, to damage the answer on its way out.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { setTimeout as sleep } from 'node:timers/promises';
import { readBody } from './body';
import type { Method } from './feature';
import { pusher } from './push';
import { Refusal, refuse } from './refusal';
import { jsonReply, Reply, sendReply } from './reply';
import { appendToLog, type Fault, takeFault, traffic } from './traffic';
import type { World } from './world';
import { unwrap } from './wrapping';

type Failure = { error: unknown; code: string; http: number };

function envelope(world: World, funcName: string, began: number, data: unknown, failure?: Failure) {
  const now = world.clock.now();
  const body = {
    status: failure ? 'ERROR' : 'OK',
    funcName,
    error: failure?.error ?? null,
    errorCodeQel: failure?.code ?? '0',
    data: data ?? null,
    version: 2,
    compressed: false,
    time: { requestDate: new Date(began), responseDate: new Date(now), duration: now - began },
    droplet: 'sandbox',
  };
  // Without a failure the status is undefined, and `jsonReply` falls back to 200.
  return jsonReply(body, failure?.http);
}

/**
 * A refusal is an ordinary answer and keeps its own text, code and status. Anything else counts as
 * a crash: it is logged for tests to find, and the caller sees a bare 500.
 */
function failureOf(world: World, thrown: unknown): Failure {
  if (thrown instanceof Refusal) return { error: thrown.error, code: thrown.code, http: thrown.http };
  console.error(thrown);
  appendToLog(traffic(world).crashes, thrown);
  return { error: null, code: '0', http: 500 };
}

/** One call of any host, from its bytes to its answer. */
export async function serveCall(
  world: World,
  methods: Map<string, Method>,
  url: URL,
  request: IncomingMessage,
  response: ServerResponse,
) {
  // Taken before the body is read, so `duration` includes the waits of faults such as "hold".
  const began = world.clock.now();
  response.setHeader('date', new Date(began).toUTCString());
  const method = url.pathname.slice(1);
  // "u/12" gives the name "u", which finds the method, and the path "12". Logs, fault rules and
  // the envelope use the full "u/12".
  const [name = '', ...path] = method.split('/');
  const { headers } = request;
  let fault: Fault | undefined;

  async function answer(): Promise<Reply> {
    const body = await readBody(request);
    const wrapped = '_formatParams' in body;
    // In an unwrapped call a body field wins over a query parameter of the same name.
    const raw = wrapped ? unwrap(world, method, body) : { ...Object.fromEntries(url.searchParams), ...body };
    const logged = { method, params: raw, body, wrapped, headers };
    appendToLog(traffic(world).calls, logged);

    fault = takeFault(traffic(world).rules, logged);
    if (fault?.kind === 'fail') return envelope(world, method, began, null, fault);
    // Here the method does not run at all, whereas "loseAnswer" goes on, does the work and loses
    // only the reply.
    if (fault?.kind === 'cut') return jsonReply(null);
    if (fault?.kind === 'hold') await fault.until();
    if (fault?.kind === 'giveUp') {
      const lost = fault.breaks ? jsonReply(null) : jsonReply(null, 504);
      const end: Fault | undefined = fault.breaks ? { kind: 'cut' } : undefined;
      // Not awaited, so the caller is answered while the work goes on. With `after` 1000 and
      // `work` 5000, the 504 leaves after one second, the method starts after five, and its result
      // is dropped below because the headers are already sent.
      void sleep(fault.after).then(() => sendReply(response, lost, end));
      await sleep(fault.work);
    }

    const run = methods.get(name) ?? refuse(`No existe la función [/${method}]`, { http: 404 });
    const ip = request.socket.remoteAddress ?? '';
    const push = pusher(world, raw.transactionID);
    const result = await run({ world, raw, headers, path: path.join('/'), origin: url.origin, ip, push });
    // A ready `Reply` skips both the envelope and the "alter" fault.
    if (result instanceof Reply) return result;
    // The answer may hold the platform's own records.
    const altered = fault?.kind === 'alter' ? fault.change(JSON.parse(JSON.stringify(result ?? null))) : result;
    return envelope(world, method, began, altered);
  }

  // If the request broke off before its end, an error other than a refusal gives no reply and is
  // not logged as a crash; the connection is just destroyed.
  const reply = await answer().catch((thrown) =>
    request.complete || thrown instanceof Refusal
      ? envelope(world, method, began, null, failureOf(world, thrown))
      : undefined,
  );
  // The work is already done at this point; only its answer waits.
  if (fault?.kind === 'late') await fault.until();
  if (response.headersSent) return;
  if (reply) await sendReply(response, reply, fault);
  else response.destroy();
}
