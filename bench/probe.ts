type Fiber = {
  alternate: Fiber | null;
  child: Fiber | null;
  sibling: Fiber | null;
  stateNode: unknown;
  memoizedProps: unknown;
};

declare global {
  var probe: ReturnType<typeof createProbe>;
}

/** The instruments that every measured page has. Its text is sent to the browser, so it can use no import. */
function createProbe() {
  const GIVE_UP = 30_000;
  /** A virtualised list draws a batch every 50 ms. */
  const QUIET = 100;
  const ANY_CHANGE = { subtree: true, childList: true, characterData: true, attributes: true };

  // The home's cat comes in even minutes only, and would be animated through half of the rounds.
  const { getMinutes } = Date.prototype;
  Date.prototype.getMinutes = function () {
    return getMinutes.call(this) | 1;
  };

  let redrawn: Set<Element> | undefined;
  function collect(fiber: Fiber) {
    const { alternate: before, stateNode } = fiber;
    if (stateNode instanceof Element && before?.memoizedProps !== fiber.memoizedProps) redrawn?.add(stateNode);
    if (before?.child === fiber.child) return;
    for (let child = fiber.child; child; child = child.sibling) collect(child);
  }
  // React reports each commit to its developer tools, also in a release.
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberRoot: (_: number, root: { current: Fiber }) => redrawn && collect(root.current),
    },
  });

  /** Waits until the page has stopped changing, but for the counters that tick. */
  function calm() {
    return new Promise<void>((resolve, reject) => {
      const giveUp = setTimeout(() => reject(new Error('The page never came to rest')), GIVE_UP);
      let changed = true;
      const observer = new MutationObserver((records) => {
        const ticks = (node: Node) => (node instanceof Element ? node : node.parentElement)?.closest('[role=timer]');
        changed ||= records.some(({ target }) => !ticks(target));
      });
      observer.observe(document.body, ANY_CHANGE);
      const look = () => {
        if (changed) {
          changed = false;
          // Layout is reported with a frame, and a list then waits for an idle moment: a busy machine is late with both.
          requestAnimationFrame(() => setTimeout(() => requestIdleCallback(() => requestIdleCallback(look)), QUIET));
          return;
        }
        observer.disconnect();
        clearTimeout(giveUp);
        resolve();
      };
      look();
    });
  }

  /** Milliseconds from the action until the page has what is awaited, laid out. */
  function timeUntil(action: () => unknown, isDone: () => unknown) {
    return new Promise<number>((resolve, reject) => {
      const giveUp = setTimeout(() => reject(new Error(`The page never came to ${isDone}`)), GIVE_UP);
      const observer = new MutationObserver(() => {
        if (!isDone()) return;
        observer.disconnect();
        document.body.getBoundingClientRect();
        resolve(performance.now() - began);
        clearTimeout(giveUp);
      });
      observer.observe(document.body, ANY_CHANGE);
      const began = performance.now();
      action();
    });
  }

  // A call lasts until the app has the answer's text. Taking in a long one costs a browser under remote control as
  // much as drawing a screen, and none of that is the app's work.
  const calls: { url: string; asked: number; answered: number }[] = [];
  const { fetch } = window;
  window.fetch = async (...request) => {
    const asked = performance.now();
    const response = await fetch(...request);
    const read = response.text.bind(response);
    response.text = () => read().finally(() => calls.push({ url: response.url, asked, answered: performance.now() }));
    return response;
  };

  /** The same, with the first call of a method that was answered meanwhile. */
  async function timeWithCall(method: string, action: () => unknown, isDone: () => unknown) {
    calls.length = 0;
    const began = performance.now();
    const ms = await timeUntil(action, isDone);
    const call = calls.find(({ url }) => url.endsWith(method));
    if (!call) throw new Error(`${method} was not answered meanwhile`);
    return { fromAnswer: began + ms - call.answered, withoutWait: ms - (call.answered - call.asked) };
  }

  return {
    calm,
    timeUntil,
    timeWithCall,
    shows: (text: string) => document.body.textContent.includes(text),
    watchRedraws() {
      redrawn = new Set();
    },
    /** How many parts of each kind React has drawn since the watch began. What is drawn counts for its nearest part. */
    redraws(...kinds: string[]) {
      const parts = [...new Set([...(redrawn ?? [])].map((element) => element.closest(kinds.join())))];
      redrawn = undefined;
      return kinds.map((kind) => parts.filter((part) => part?.matches(kind)).length);
    },
  };
}

// tsx wraps named functions in a helper, which the page lacks.
export const probeScript = `{ const __name = (named) => named; globalThis.probe = (${createProbe})(); }`;
