import { Image, type ImageProps } from 'expo-image';
import { type PictureSource, pictureRequest } from './pictureRequest';

const FITS = { contain: 'contain', cover: 'cover', stretch: 'fill', center: 'scale-down' } as const;

interface Props extends Omit<ImageProps, 'source' | 'resizeMode'> {
  source: PictureSource;
  resizeMode?: keyof typeof FITS;
}

/** A picture of the platform's servers, through the memory and disk cache. */
export function FastImageQuelva({ source, resizeMode = 'contain', ...rest }: Props) {
  return (
    <Image
      cachePolicy="memory-disk"
      priority="normal"
      // A picture without words of its own is decoration, which a screen reader skips.
      accessibilityLabel={rest.alt ?? ''}
      contentFit={FITS[resizeMode]}
      {...rest}
      source={pictureRequest(source)}
    />
  );
}
