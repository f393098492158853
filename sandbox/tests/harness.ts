/*
 * Starts a sandbox for the calling test file and hands back clients for its HTTP methods and its
 * sockets. It registers hooks that give each test a new world and shut the server down at the end,
 * so it has to be called before the tests run, at the top of the file.
 */
import { io, type Socket } from 'socket.io-client';
import { afterAll, afterEach, expect } from 'vitest';
import type { RawParams } from '../core/params';
import { type SandboxOptions, startSandbox } from '../server';

/** A sandbox for one test file, and a client that reaches it over real HTTP and sockets. */
export async function harness(options?: SandboxOptions) {
  const sandbox = await startSandbox(options);
  const sockets: Socket[] = [];
  afterEach(() => {
    for (const socket of sockets.splice(0)) socket.close();
    // Crashes are read before the reset replaces the world, and checked after it, so that a failed
    // check still leaves the next test a new world.
    const crashes = sandbox.crashes();
    sandbox.reset();
    expect(crashes).toEqual([]);
  });
  afterAll(() => sandbox.close());

  const post = (method: string, body: RawParams = {}, headers: Record<string, string> = {}) =>
    fetch(`${sandbox.url}/${method}`, { method: 'POST', body: JSON.stringify(body), headers });

  // The method name goes into the address as it stands, so it may bring a query string along.
  const call = async (...request: Parameters<typeof post>) => (await post(...request)).json();

  async function connect(announcement: RawParams) {
    const socket = io(`${sandbox.url}/socketQuelva`, {
      transports: ['websocket'],
      reconnection: false,
      forceNew: true,
    });
    sockets.push(socket);
    const received: unknown[] = [];
    // Listens before the announcement is sent, so that nothing pushed in answer to it is missed.
    socket.on('send', (payload) => received.push(payload));

    async function emit(event: string, data: RawParams) {
      // The count is taken before sending; once it grows, the sandbox has registered the event and
      // the test may go on.
      const before = sandbox.emitted(event).length;
      socket.emit(event, data);
      await expect.poll(() => sandbox.emitted(event).length, { interval: 5, timeout: 10_000 }).toBeGreaterThan(before);
    }
    await emit('iniSocket', announcement);

    /** Ends the sockets, so that everything sent before has arrived, and gives it. */
    async function everythingReceived() {
      sandbox.dropSockets('server');
      // A socket delivers in order, so by the time the client notices the end, earlier messages
      // are in the list. Reconnection is off, which keeps this state from passing by unseen.
      await expect.poll(() => socket.connected, { interval: 5, timeout: 10_000 }).toBe(false);
      return received;
    }
    return { socket, emit, everythingReceived };
  }

  return { sandbox, post, call, connect };
}

export const SIGNALS = [
  'getNotificaciones',
  'getNotificacionesConBanderas',
  { tipo: 'chat', subtipo: 'getConversacionesChat' },
];
