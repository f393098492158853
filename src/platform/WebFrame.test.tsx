/*
 * Tests the phone's `WebFrame` against a mocked web view that draws nothing and records its props
 * once per mount. The tests call those recorded handlers as the system would, and read the length
 * of `views` as the number of times the frame has started.
 */
import { act, render } from '@testing-library/react';
import { useEffect } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type * as Android from './WebFrame';

type Native<Event> = (event: { nativeEvent: Event }) => void;
type ViewProps = {
  javaScriptEnabled: boolean;
  onShouldStartLoadWithRequest: (request: { url: string }) => boolean;
  onLoadStart: Native<{ url: string }>;
  onOpenWindow: Native<{ targetUrl: string }>;
};

/**
 * Hoisted because the mock's factory is moved above the ordinary declarations and needs this
 * array.
 */
const views = vi.hoisted(() => [] as ViewProps[]);
vi.mock('react-native-webview', () => ({
  WebView: function WebView(props: ViewProps) {
    // biome-ignore lint/correctness/useExhaustiveDependencies: one entry for each web view that starts
    useEffect(() => void views.push(props), []);
    return null;
  },
}));

// With its extension, or the browser's twin would be found.
const { WebFrame } = await vi.importActual<typeof Android>('./WebFrame.tsx');

const onNavigation = vi.fn();
beforeEach(() => {
  // Emptied in place, since the mock keeps pushing to this same array.
  views.length = 0;
  onNavigation.mockClear();
});

test("a site moves between web addresses; other apps' addresses and new windows are only reported", () => {
  render(<WebFrame title="" uri="https://site.test/" onNavigation={onNavigation} />);
  const urls = ['HTTPS://other.test/', 'intent://sign#Intent;end', 'file:///data/session'];
  // The upper-case scheme passes because the pattern ignores case. The other two are refused and
  // handed to `onNavigation`.
  expect(urls.map((url) => views[0]?.onShouldStartLoadWithRequest({ url }))).toEqual([true, false, false]);
  act(() => views[0]?.onLoadStart({ nativeEvent: { url: 'https://other.test/' } }));
  views[0]?.onOpenWindow({ nativeEvent: { targetUrl: 'https://window.test/' } });
  expect(onNavigation.mock.calls.flat()).toEqual([...urls.slice(1), 'https://window.test/']);
  expect(views).toHaveLength(1);
});

test('a text runs no script and refuses to leave, and comes back when the web view left without waiting', () => {
  render(<WebFrame title="" html="<p>Text</p>" onNavigation={onNavigation} />);
  expect(views[0]?.javaScriptEnabled).toBe(false);
  expect(views[0]?.onShouldStartLoadWithRequest({ url: 'http://text.invalid/www.example.org' })).toBe(false);
  expect(onNavigation.mock.calls).toEqual([['www.example.org']]);

  // The base, the base with a fragment and `about:blank` all still count as the text, so none of
  // them starts the frame anew.
  for (const url of ['http://text.invalid/', 'http://text.invalid/#top', 'about:blank']) {
    act(() => views[0]?.onLoadStart({ nativeEvent: { url } }));
  }
  expect(views).toHaveLength(1);
  // A load that starts at another web address means the text was left: the frame's `life` goes up,
  // its key changes, and a second web view mounts.
  act(() => views[0]?.onLoadStart({ nativeEvent: { url: 'https://evil.test/' } }));
  expect(views).toHaveLength(2);
});
