import { useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { loadFrameFont } from './frame/browserFont';
import { createChannel } from './frame/channel';
import { inertDocument, ownDocument } from './frame/documents';
import { onFirstUse } from './frame/onFirstUse';
import type { WebFrameProps } from './WebFrame';

const useFrameFont = onFirstUse(loadFrameFont);

const newKey = () => crypto.getRandomValues(new Uint32Array(4)).join('-');

/** A site keeps its origin, for its cookies and storage, unless that origin is the app's. */
function siteSandbox(uri: string) {
  const isForeign = /^https?:/i.test(uri) && URL.canParse(uri) && new URL(uri).origin !== location.origin;
  return `allow-scripts allow-forms allow-modals allow-popups allow-downloads${isForeign ? ' allow-same-origin' : ''}`;
}

export function WebFrame({ page, html, uri, title, onLoadEnd, style, ref, ...listeners }: WebFrameProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const { loaded, retry } = useFrameFont();
  // A font that does not come must not keep the text away.
  const font = retry ? '' : loaded;

  const { channel, sourceWith } = useMemo(() => {
    // A sandboxed document has no origin that a message could be addressed to.
    const channel = createChannel(newKey(), (text) => frame.current?.contentWindow?.postMessage(text, '*'));
    const sourceWith = (fontStyle: string) => {
      if (uri !== undefined) return { sandbox: siteSandbox(uri), src: uri };
      const srcDoc = page
        ? ownDocument({ ...page, style: fontStyle + page.style }, channel.key)
        : inertDocument(`<style>${fontStyle}</style>${html ?? ''}`, channel.key);
      return { sandbox: 'allow-scripts', srcDoc };
    };
    return { channel, sourceWith };
  }, [page, html, uri]);
  const source = useMemo(() => (font === undefined ? undefined : sourceWith(font)), [sourceWith, font]);

  const receive = useEffectEvent((event: MessageEvent) => {
    if (event.source === frame.current?.contentWindow) channel.receive(event.data, listeners);
  });

  useLayoutEffect(() => {
    const listener = (event: MessageEvent) => receive(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  useEffect(() => channel.close, [channel]);
  useImperativeHandle(
    ref,
    () => ({ post: channel.post, request: channel.request, focus: () => frame.current?.focus() }),
    [channel],
  );

  return (
    <View style={[styles.frame, style]}>
      {/* A new element for each document: one that navigates would add entries to the browser's history. */}
      {source && (
        <iframe key={channel.key} ref={frame} title={title} style={fill} onLoad={() => onLoadEnd?.()} {...source} />
      )}
    </View>
  );
}

const fill = { position: 'absolute', width: '100%', height: '100%', border: 0 } as const;
const styles = StyleSheet.create({ frame: { flex: 1, overflow: 'hidden' } });
