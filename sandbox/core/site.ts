import { readFile } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import path from 'node:path';
import sirv from 'sirv';
import { htmlReply, Reply, sendReply } from './reply';

/** The app's page, with the installation's settings. */
export function pageWith(settings: object, html: string) {
  const script = `<script>window.quelvaSettings = ${JSON.stringify(settings).replaceAll('<', '\\u003c')}</script>`;
  return htmlReply(html.replace('</head>', () => `${script}</head>`));
}

/** Serves an exported web build. Every address that is no file opens its page, with the installation's settings. */
export function site(folder: string, base: string, settings: object) {
  const files = sirv(folder, { dev: true, etag: true, extensions: [] });

  const page = () =>
    readFile(path.join(folder, 'index.html'), 'utf8').then(
      (html) => pageWith(settings, html),
      () => new Reply('text/plain', `Nothing is built in ${folder}.`, {}, 404),
    );

  return async (url: URL, request: IncomingMessage, response: ServerResponse) => {
    const file = url.pathname.slice(base.length);
    if (file === '/index.html' || !path.extname(file)) return sendReply(response, await page());
    request.url = file;
    files(request, response);
  };
}
