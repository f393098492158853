/*
 * Puts a running Metro behind the given HTTP server. Socket upgrades are tunnelled as raw bytes to
 * its local port, while the returned handler takes ordinary requests: it fetches the root page
 * whole, to put the settings in, and streams the answers for other addresses through.
 */
import { request as ask, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { connect } from 'node:net';
import { Reply, sendReply } from './reply';
import { pageWith } from './site';

/** The sockets through which Metro tells an open page of an edit. */
const METROS_SOCKETS = /^\/(hot|message)\b/;

/** Serves the app straight from its sources, through a running Metro, in place of an exported build. */
export function metro(http: Server, port: number, settings: object) {
  http.on('upgrade', (request, socket, head) => {
    // Other upgrades stay untouched, because another listener on the same server may own them.
    if (!METROS_SOCKETS.test(request.url ?? '')) return;
    const upstream = connect(port, '127.0.0.1', () => {
      // The raw list alternates names and values, so even places are names: ['Host', 'a'] gives
      // "Host: a".
      const headers = request.rawHeaders.flatMap((name, place, all) =>
        place % 2 ? [] : [`${name}: ${all[place + 1]}`],
      );
      upstream.write([`GET ${request.url} HTTP/1.1`, ...headers, '', ''].join('\r\n'));
      // Bytes that came right behind the handshake are already read from the socket, and the pipe
      // would miss them.
      upstream.write(head);
      socket.pipe(upstream).pipe(socket);
    });
    upstream.on('error', () => socket.destroy());
    socket.on('error', () => upstream.destroy());
  });

  return async (url: URL, { headers }: IncomingMessage, response: ServerResponse) => {
    const path = url.pathname + url.search;
    if (url.pathname === '/') {
      const page = await fetch(`http://127.0.0.1:${port}/`);
      return sendReply(response, pageWith(settings, await page.text()));
    }
    ask({ port, path, headers }, (answer) => {
      response.writeHead(answer.statusCode ?? 502, answer.headers);
      answer.pipe(response);
    })
      .on('error', () => void sendReply(response, new Reply('text/plain', 'Metro does not answer.', {}, 502)))
      .end();
  };
}
