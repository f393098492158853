import { memo, useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppDispatch } from '@/app/store/hooks';
import { onFirstUse } from '@/app/utils/onFirstUse';
import { Button } from '@/components/ui/controls/Button';
import { Loading } from '@/components/ui/Loading';
import { AppStyles } from '@/components/ui/theme';
import { t } from '@/i18n';
import { openLink } from '@/links/openLink';
import { PlainTextFallback } from './PlainTextFallback';
import { PressContext } from './pressContext';

interface Props {
  text?: string | null;
  selectable?: boolean;
  /** Links and pictures leave a press to whatever lies around the text. */
  ignoreClick?: boolean;
}

const useRenderer = onFirstUse(() => import('./HtmlContent'));

/** The server's HTML as native text and views, as wide as its parent and as high as its content. */
export const HTMLRender = memo(function HTMLRender({ text, selectable = true, ignoreClick = false }: Props) {
  const dispatch = useAppDispatch();
  const [decoding, setDecoding] = useState(false);
  const open = useCallback((address: string) => dispatch(openLink(address, setDecoding)), [dispatch]);

  const { loaded: renderer, retry } = useRenderer();

  if (retry) return <Button title={t('MVL_volver_a_intentar')} onPress={retry} />;
  return (
    <View>
      {/* Whatever its styles say, a text draws nothing over the rest of the screen. */}
      <View style={styles.clip}>
        <PressContext value={ignoreClick ? undefined : open}>
          <PlainTextFallback text={text} selectable={selectable}>
            {renderer && <renderer.HtmlContent text={text} selectable={selectable} />}
          </PlainTextFallback>
        </PressContext>
      </View>
      {decoding && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
});

const styles = StyleSheet.create({ clip: { overflow: 'hidden' } });
