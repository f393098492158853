import { uuid } from 'expo-modules-core';
import { type Ref, useEffect, useImperativeHandle, useMemo, useRef, useState } from 'react';
import { Keyboard, type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';
import { WebView } from 'react-native-webview';
import { type ChannelListeners, createChannel } from './frame/channel';
import { inertDocument, type OwnPage, ownDocument } from './frame/documents';

export type WebFrameHandle = {
  post(message: unknown): void;
  /** Resolves with what the page's listener returned; fails when it threw or the page went away. */
  request(message: unknown): Promise<unknown>;
  /** Gives an own page the keyboard. */
  focus(): void;
};

/** One of the three. The frame loads anew whenever it changes, so an own page is a constant or memoised. */
type Content =
  /** Our own page: only its script runs, and it exchanges messages with the app. */
  | { page: OwnPage; html?: never; uri?: never }
  /** Somebody else's HTML, a fragment or a whole document: no script runs and it cannot leave. */
  | { html: string; page?: never; uri?: never }
  /** A foreign site, with scripts and storage, in an origin of its own. It moves freely between web addresses. */
  | { uri: string; page?: never; html?: never };

export type WebFrameProps = Content &
  ChannelListeners & {
    /** What a screen reader calls the frame. */
    title: string;
    /** For a foreign site. A browser always sends its own. */
    userAgent?: string;
    /** A load has ended, well or badly. */
    onLoadEnd?: () => void;
    /** The system ended the page, which starts again without anything that it was told or was doing. */
    onLost?: () => void;
    style?: StyleProp<ViewStyle>;
    ref?: Ref<WebFrameHandle>;
  };

/** Without a base, the web view swallows a link such as "www.example.org" instead of reporting it. */
const INERT_BASE = 'http://text.invalid/';

export function WebFrame({
  page,
  html,
  uri,
  title,
  userAgent,
  onLoadEnd,
  onLost,
  style,
  ref,
  ...listeners
}: WebFrameProps) {
  const view = useRef<WebView>(null);
  const keyboardOpener = useRef<TextInput>(null);
  // The system may end the web view's process when memory is short; the frame then starts again.
  const [life, setLife] = useState(0);

  const { channel, source } = useMemo(() => {
    const channel = createChannel(`${uuid.v4()}-${life}`, (text) => view.current?.postMessage(text));
    if (page) return { channel, source: { html: ownDocument(page, channel.key), baseUrl: page.base } };
    if (uri !== undefined) return { channel, source: { uri } };
    return { channel, source: { html: inertDocument(html ?? ''), baseUrl: INERT_BASE } };
  }, [page, html, uri, life]);

  useEffect(() => channel.close, [channel]);
  useImperativeHandle(
    ref,
    () => ({
      post: channel.post,
      request: channel.request,
      focus() {
        // A page cannot raise the keyboard without a touch; it can take over the one that an input has raised.
        if (!Keyboard.isVisible()) keyboardOpener.current?.focus();
        view.current?.requestFocus();
      },
    }),
    [channel],
  );

  const isSite = uri !== undefined;
  const base = page?.base ?? INERT_BASE;
  const keepsData = isSite || !!page?.base;

  function mayLoad({ url }: { url: string }) {
    if (url === 'about:blank' || url === base || (isSite && /^(https?|about|blob|data):/i.test(url))) return true;
    listeners.onNavigation?.(url.startsWith(INERT_BASE) ? url.slice(INERT_BASE.length) : url);
    return false;
  }

  function startAgain() {
    setLife(life + 1);
    onLost?.();
  }

  // The web view waits 250 ms for that answer and then goes ahead: a busy app would show the site in the text's place.
  function returnIfLeft(url: string) {
    if (!isSite && /^https?:/i.test(url) && url.split('#')[0] !== base) startAgain();
  }

  return (
    <View style={[styles.frame, style]}>
      <WebView
        key={life}
        ref={view}
        source={source}
        aria-label={title}
        userAgent={userAgent}
        // Whatever this list leaves out the web view would open in another app by itself.
        originWhitelist={['*']}
        onShouldStartLoadWithRequest={mayLoad}
        onLoadStart={({ nativeEvent }) => returnIfLeft(nativeEvent.url)}
        setSupportMultipleWindows={isSite}
        // Unheard, a site's new window would go to whatever app takes its address.
        onOpenWindow={({ nativeEvent }) => listeners.onNavigation?.(nativeEvent.targetUrl)}
        javaScriptEnabled={html === undefined}
        domStorageEnabled={keepsData}
        sharedCookiesEnabled={keepsData}
        thirdPartyCookiesEnabled={keepsData}
        keyboardDisplayRequiresUserAction={false}
        hideKeyboardAccessoryView={!isSite}
        overScrollMode="never"
        bounces={false}
        onMessage={page && (({ nativeEvent }) => channel.receive(nativeEvent.data, listeners))}
        onLoadEnd={() => onLoadEnd?.()}
        onRenderProcessGone={startAgain}
        onContentProcessDidTerminate={startAgain}
      />
      {page && <TextInput ref={keyboardOpener} aria-hidden style={styles.keyboardOpener} />}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden' },
  keyboardOpener: { position: 'absolute', left: -10, width: 1, height: 1 },
});
