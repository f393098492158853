/*
 * Shows the page of an online editor in a web frame. An address that does not qualify gets an
 * empty state with a way back; otherwise a loading cover stays until the frame has finished
 * loading.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Loading } from '@/components/ui/Loading';
import { openOutside } from '@/components/ui/outside/openOutside';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { AppStyles } from '@/components/ui/theme';
import { getUserAgent } from '@/core/LocalStore';
import { goBack } from '@/core/navigation/navigation';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { WebFrame } from '@/platform/WebFrame';

/** The platform's online editor. Editing and saving are the page's own business. */
export function Collabora({ route }: ScreenProps<'collabora'>) {
  const { urlCollabora = '' } = route.params;
  const [userAgent, setUserAgent] = useState<string>();
  const [loading, setLoading] = useState(true);
  // `void` keeps the promise from being returned, since React would take it for a cleanup
  // function.
  useEffect(() => void getUserAgent().then(setUserAgent), []);

  // A missing address has become an empty string and fails here too. The return comes after the
  // hooks, which must run in the same order on each render.
  if (!/^https?:\/\//i.test(urlCollabora)) {
    return (
      <EmptyState
        icon="file-word"
        title={t('MVL_no_se_ha_podido_abrir')}
        action={{ label: t('MSG_volver'), onPress: goBack }}
      />
    );
  }
  return (
    <View style={AppStyles.container}>
      {!!userAgent && (
        <WebFrame
          uri={urlCollabora}
          title={t('MVL_editor_ofimatica')}
          userAgent={userAgent}
          onLoadEnd={() => setLoading(false)}
          onNavigation={openOutside}
        />
      )}
      {loading && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
}
