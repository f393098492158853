import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { controls } from './controls';
import type { Method } from './core/feature';
import { metro as sources } from './core/metro';
import { site } from './core/site';
import { serveSockets } from './core/sockets';
import { serveCall } from './core/webService';
import { World } from './core/world';
import { accounts } from './directory/accounts';
import { features } from './features';
import { SHORT_HOST } from './features/links/model';
import { signingLibrary } from './features/signatures/signingApp';
import { guestLegalNotice } from './features/signIn/guestInvitations';

export type SandboxOptions = {
  /** Without one, any free port. */
  port?: number;
  host?: string;
  /** The folders of the exported app and of the gallery. */
  web?: string;
  gallery?: string;
  /** The port of a running Metro, which serves the app from its sources in place of `web`. */
  metro?: number;
};

export type Sandbox = Awaited<ReturnType<typeof startSandbox>>;

const methods = new Map<string, Method>();
for (const [name, method] of features.flatMap((feature) => Object.entries(feature.methods ?? {}))) {
  if (methods.has(name)) throw new Error(`Two features serve ${name}.`);
  methods.set(name, method);
}

/** Every host of the platform, and the exported app, on one port. */
export async function startSandbox({ port = 0, host = '127.0.0.1', web, gallery, metro }: SandboxOptions = {}) {
  const http = createServer();
  // A connection that the server ends as idle can swallow the call that a client sends at that moment.
  http.keepAliveTimeout = 0;
  await once(http.listen(port, host), 'listening');
  const url = `http://${host === '0.0.0.0' ? '127.0.0.1' : host}:${(http.address() as AddressInfo).port}`;

  const settings = {
    bearerAuthentication: `Bearer ${randomBytes(50).toString('base64').slice(0, 66)}`,
    idsUsersDevelopers: [accounts.developer.idPersona],
    idsUsersBoss: [],
    appRegister: 'Quelva Sandbox © 2026',
    companyName: 'Quelva Sandbox, S.L.',
    guestLegalNotice,
    signingLibrary,
    urlAndroidStore: `${url}/store`,
  };
  const app = metro ? sources(http, metro, settings) : web && site(web, '', settings);
  const showcase = gallery && site(gallery, '/gallery', settings);

  function newWorld() {
    const world = new World(url, settings.bearerAuthentication);
    for (const feature of features) feature.seed?.(world);
    return world;
  }
  let world = newWorld();

  async function route(request: IncomingMessage, response: ServerResponse) {
    const address = new URL(`http://${request.headers.host}${request.url}`);
    if (address.hostname === SHORT_HOST) address.pathname = `/enlace${address.pathname}`;
    const name = address.pathname.split('/')[1] ?? '';
    const pages = name === 'gallery' ? showcase : app;
    if (pages && request.method !== 'POST' && !methods.has(name)) await pages(address, request, response);
    else await serveCall(world, methods, address, request, response);
  }
  http.on('request', (request, response) => route(request, response).catch(() => response.destroy()));
  const ticker = setInterval(() => {
    for (const feature of features) feature.onTick?.(world);
  }, 250).unref();
  const sockets = serveSockets(http, features, () => world);

  return {
    url,
    settings,
    /** For the helpers that features export, such as `growOrganisation(sandbox.world, …)`. */
    get world() {
      return world;
    },
    get clock() {
      return world.clock;
    },
    ...controls(() => world),
    dropSockets: sockets.drop,
    reset() {
      sockets.drop('server');
      world = newWorld();
    },
    async close() {
      clearInterval(ticker);
      const closed = sockets.close();
      http.closeAllConnections();
      await closed;
    },
  };
}
