import processConsole from 'node:console';
import { cleanup, configure } from '@testing-library/react';
import { afterEach, vi } from 'vitest';

// Test files share a worker and the packages it has loaded; the project's own modules start anew for each file.
vi.resetModules();

// The test page has no layout: it is given a phone's size, and a list's rows (placed absolutely) 60 points each,
// so that a long list draws one screenful, not every row.
Object.defineProperties(HTMLElement.prototype, {
  clientWidth: { configurable: true, get: () => 400 },
  clientHeight: {
    configurable: true,
    get(this: HTMLElement) {
      return this.style?.position === 'absolute' ? 60 : 800;
    },
  },
});

// The test page writes each request that fails to the process's own console, past Vitest: a broken connection with its
// stack, or `POST http://… 502 (Bad Gateway)`. The sender gets the same, and tests make many fail. `warn` prints the
// rest, and is never replaced.
const tellsOfRequest = (about: unknown) =>
  (about as { code?: unknown } | undefined)?.code === 'ECONNRESET' || /^[A-Z]+ http\S+ \d{3} \(/.test(String(about));
processConsole.error = (...about) => tellsOfRequest(about[0]) || processConsole.warn(...about);

configure({ asyncUtilTimeout: 10_000 });

afterEach(() => {
  cleanup();
  vi.useRealTimers();
  localStorage.clear();
});
