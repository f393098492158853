import { memo, useCallback, useContext, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Loading } from '@/components/ui/Loading';
import { AppStyles } from '@/components/ui/theme';
import { HtmlContent } from './HtmlContent';
import { LinkOpener } from './LinkOpener';
import { PlainTextFallback } from './PlainTextFallback';
import { PressContext } from './pressContext';

interface Props {
  text?: string | null;
  selectable?: boolean;
  /** Links and pictures leave a press to whatever lies around the text. */
  ignoreClick?: boolean;
}

/** The server's HTML as native text and views, as wide as its parent and as high as its content. */
export const HTMLRender = memo(function HTMLRender({ text, selectable = true, ignoreClick = false }: Props) {
  const openLink = useContext(LinkOpener);
  const [decoding, setDecoding] = useState(false);
  const open = useCallback((address: string) => openLink(address, setDecoding), [openLink]);

  return (
    <View>
      {/* Whatever its styles say, a text draws nothing over the rest of the screen. */}
      <View style={styles.clip}>
        <PressContext value={ignoreClick ? undefined : open}>
          <PlainTextFallback text={text} selectable={selectable}>
            <HtmlContent text={text} selectable={selectable} />
          </PlainTextFallback>
        </PressContext>
      </View>
      {decoding && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
});

const styles = StyleSheet.create({ clip: { overflow: 'hidden' } });
