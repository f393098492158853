/*
 * Draws the pictures of a text at a size known before the download where possible. The size comes
 * from the style, then the attributes, then a measurement of the image, and is limited by the
 * window. A picture that fails gives way to a placeholder, whose retry clears the failure and so
 * mounts the image again. Whether a picture takes presses depends on `PressContext`.
 */
import { type CustomBlockRenderer, type TNode, useContentWidth } from '@native-html/render';
import { useContext, useEffect, useState } from 'react';
import { Image, type ImageSize, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { FastImageQuelva } from '@/components/ui/images/FastImageQuelva';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { PressContext } from './pressContext';
import { previewOf } from './previewOf';

/**
 * Taken off the window's width to get the widest a picture may be: 360 in a window of 400.
 */
const WINDOW_MARGIN = 40;
/**
 * Also the lasting size when the measurement fails, since its error is ignored.
 */
const UNTIL_MEASURED = { width: 100, height: 100 };

/**
 * The parent's `text-align` is read from its raw style attribute and goes before the picture's own
 * margins. Automatic margins on both sides centre a picture only directly under the body.
 */
function alignmentOf({ parent }: TNode, { marginLeft, marginRight }: ViewStyle) {
  const isTopLevel = !parent || parent.tagName === 'body';
  const parentStyle = parent?.attributes.style ?? '';
  if (/text-align: ?center/.test(parentStyle)) return 'center';
  if (/text-align: ?right/.test(parentStyle)) return 'flex-end';
  return isTopLevel && marginLeft === 'auto' && marginRight === 'auto' ? 'center' : 'flex-start';
}

/** A length of a style or an attribute in points; a percentage is a share of `whole`. */
function points(length: unknown, whole = 0) {
  // With a `whole` of 400, '50%' gives 200, and '120px' gives 120. A missing length parses to NaN,
  // which fails the comparison below and gives undefined, as do zero and negative lengths. Heights
  // are passed without a `whole`, so a percentage there counts as not given.
  const value = Number.parseFloat(String(length));
  const result = String(length).endsWith('%') ? (value * whole) / 100 : value;
  return result > 0 ? result : undefined;
}

/** Keyed, or the picture of a changed text, or of a recycled row, would keep the size or failure of the one before. */
export const ImgRenderer: CustomBlockRenderer = ({ tnode, style }) => (
  <Picture key={tnode.attributes.src} tnode={tnode} own={style as ViewStyle} />
);

function Picture({ tnode, own }: { tnode: TNode; own: ViewStyle }) {
  const { src, alt, ...attributes } = tnode.attributes;
  const windowWidth = useContentWidth();
  const takesPress = !!useContext(PressContext);
  const width = points(own.width ?? attributes.width, windowWidth);
  const height = points(own.height ?? attributes.height);

  const [measured, setMeasured] = useState<ImageSize>();
  const [failed, setFailed] = useState(false);
  const isSized = !!width && !!height;
  // Needed unless both sides are given, as one alone does not tell the proportions. `failed` is a
  // dependency so that a retry measures again.
  useEffect(() => {
    if (!src || isSized || failed) return;
    Image.getSize(
      src,
      (width, height) => width > 0 && height > 0 && setMeasured({ width, height }),
      () => {},
    );
  }, [src, isSized, failed]);

  const alignSelf = alignmentOf(tnode, own);
  if (!src || failed) return <MissingPicture alt={alt} alignSelf={alignSelf} tryAgain={() => setFailed(false)} />;

  const natural = isSized ? { width, height } : (measured ?? UNTIL_MEASURED);
  const aspectRatio = natural.width / natural.height;
  // A given width wins. With only a height of 50 and a measured image of 300 by 100, the ratio is
  // 3 and the width 150.
  const wanted = width ?? (height ? height * aspectRatio : natural.width);
  // For a wanted width of 800 in a window of 400, a `maxWidth` of 50% leaves min(360, 200) = 200.
  // The height is never set; it follows from the aspect ratio.
  const widest = Math.min(windowWidth - WINDOW_MARGIN, points(own.maxWidth, windowWidth) ?? wanted);
  const box = [styles.box, { alignSelf, width: Math.min(wanted, widest) } as const];
  const picture = (
    <FastImageQuelva
      source={{ uri: src }}
      accessibilityLabel={alt}
      onError={() => setFailed(true)}
      style={[styles.picture, { aspectRatio }]}
    />
  );

  // A plain view leaves the press to what lies around the text.
  if (!takesPress) return <View style={box}>{picture}</View>;
  return (
    <Touchable
      compact
      label={alt || t('MSG_ver_imagen')}
      style={box}
      onPress={() => push('imagePreview', previewOf(src))}
    >
      {picture}
    </Touchable>
  );
}

type MissingProps = Pick<ViewStyle, 'alignSelf'> & { alt?: string; tryAgain: () => void };

function MissingPicture({ alt, alignSelf, tryAgain }: MissingProps) {
  // `tryAgain` clears the failure, which replaces this placeholder with the picture, provided
  // there is a `src`.
  useOnReconnect(tryAgain);
  return (
    <View role="img" aria-label={alt || t('MSG_imagen')} style={[styles.box, styles.missing, { alignSelf }]}>
      <Icon name="image" size={20} color={AppColors.closeIconColor} />
      {!!alt && <Text style={styles.alt}>{alt}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  // Quotes, lists and cells are narrower than the window.
  box: { maxWidth: '100%', marginVertical: 2 },
  picture: { width: '100%' },
  missing: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    padding: 8,
    borderRadius: 4,
    backgroundColor: AppColors.lightGray,
  },
  alt: { flexShrink: 1, color: AppColors.closeIconColor },
});
