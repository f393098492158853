import { memo, type ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ImageQuelva } from '@/components/ui/images/ImageQuelva';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { useBackgroundImageQuelva } from './useBackgroundImageQuelva';

interface Props {
  children?: ReactNode;
  blurRadius?: number;
}

/** Fills its parent with the picture of the day, and draws its children on top. */
export const BackgroundImageQuelva = memo(function BackgroundImageQuelva({ children, blurRadius = 0 }: Props) {
  return (
    <View style={styles.frame}>
      <DailyPicture blurRadius={blurRadius} />
      {children}
    </View>
  );
});

const BLURRED_WIDTH = 64;
/** A blur fades at its edges, which are kept out of sight. */
const OVERSIZE = 1.5;

/** Blurring a whole screen is slow, so a small copy is blurred and then enlarged. */
function useLooks(blurRadius: number) {
  const { width, height } = useWindowDimensions();
  if (!blurRadius || !width) return { style: StyleSheet.absoluteFill };
  const scale = width / BLURRED_WIDTH;
  const small = { width: BLURRED_WIDTH, height: height / scale };
  const centre = { left: (width - small.width) / 2, top: (height - small.height) / 2 };
  return {
    blurRadius: blurRadius / (scale * OVERSIZE) / 2,
    resizeMethod: 'resize',
    style: { position: 'absolute', ...small, ...centre, transform: [{ scale: scale * OVERSIZE }] },
  } as const;
}

const DailyPicture = memo(function DailyPicture({ blurRadius }: { blurRadius: number }) {
  const { layers, setLoaded, setDeleteFile } = useBackgroundImageQuelva(
    useAppSelector((state) => state.user.idPersona),
  );
  const looks = useLooks(blurRadius);
  return layers.map(
    (layer) =>
      layer && (
        <ImageQuelva
          key={layer.key}
          testID={blurRadius ? undefined : 'daily-picture'}
          aria-hidden
          // Android would go on drawing what the same path held before.
          source={{ uri: layer.uri, cache: layer.isFile ? 'reload' : undefined }}
          resizeMode="cover"
          {...looks}
          onLoad={() => setLoaded(layer)}
          onError={() => layer === layers.at(-1) && layer.isFile && setDeleteFile()}
        />
      ),
  );
});

const styles = StyleSheet.create({ frame: { flex: 1, overflow: 'hidden', backgroundColor: AppColors.primary } });
