/*
 * Shows an HTML text as a page in a web frame, with a spinner over it until the frame reports the
 * end of loading. The route's screen merely settles the text and title, and the page component
 * builds the document and passes each navigation to the link opener found in context. That opener
 * also gets the spinner's setter.
 */
import { useContext, useState } from 'react';
import { View } from 'react-native';
import { Loading } from '@/components/ui/Loading';
import { AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { WebFrame } from '@/platform/WebFrame';
import { LinkOpener } from '../html/LinkOpener';
import { contentPage } from './contentPage';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    webViewContent: { text: string; title?: string; isActivity?: boolean; isComment?: boolean };
  }
}

/** A text too long for native views, full screen. */
export function WebViewContent({ route: { params } }: ScreenProps<'webViewContent'>) {
  // A title in the params wins; isActivity matters just for choosing the default one.
  const { text = '', isActivity, title = t(isActivity ? 'MSG_ver_actividad' : 'MSG_ver_comentario') } = params;
  return <ForeignPage text={text} title={title} />;
}

/** Anybody's HTML. It runs no script, and its links open as those of any text. */
export function ForeignPage({ text, title }: { text: string; title: string }) {
  const openLink = useContext(LinkOpener);
  // Built once, on mount: a later change of `text` does not alter the page, so another text needs
  // a new mount.
  const [page] = useState(() => contentPage(text));
  const [loading, setLoading] = useState(true);
  return (
    <View style={AppStyles.container}>
      <WebFrame
        html={page}
        title={title}
        onLoadEnd={() => setLoading(false)}
        onNavigation={(url) => openLink(url, setLoading)}
      />
      {loading && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
}
