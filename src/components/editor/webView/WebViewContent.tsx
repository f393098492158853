import { useState } from 'react';
import { View } from 'react-native';
import type { ScreenProps } from '@/app/navigation/params';
import { useAppDispatch } from '@/app/store/hooks';
import { Loading } from '@/components/ui/Loading';
import { AppStyles } from '@/components/ui/theme';
import { t } from '@/i18n';
import { openLink } from '@/links/openLink';
import { WebFrame } from '@/platform/WebFrame';
import { contentPage } from './contentPage';

declare module '@/app/navigation/params' {
  interface DeclaredParams {
    webViewContent: { text: string; isActivity?: boolean; isComment?: boolean };
  }
}

/** A text too long for native views, full screen. It runs no script, and its links open as those of any text. */
export function WebViewContent({ route: { params } }: ScreenProps<'webViewContent'>) {
  const dispatch = useAppDispatch();
  const [page] = useState(() => contentPage(params.text ?? ''));
  const [loading, setLoading] = useState(true);
  return (
    <View style={AppStyles.container}>
      <WebFrame
        html={page}
        title={t(params.isActivity ? 'MSG_ver_actividad' : 'MSG_ver_comentario')}
        onLoadEnd={() => setLoading(false)}
        onNavigation={(url) => dispatch(openLink(url, setLoading))}
      />
      {loading && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
}
