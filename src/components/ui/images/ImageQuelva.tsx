import { Image, type ImageProps } from 'react-native';
import { type PictureSource, pictureRequest } from './pictureRequest';

interface Props extends Omit<ImageProps, 'source'> {
  source: PictureSource;
}

/** A picture of the platform's servers in the plain image view. */
export function ImageQuelva({ source, ...rest }: Props) {
  // Android reads the headers of a source only when it comes in a list; a browser takes no list.
  const request = pictureRequest(source);
  return <Image {...rest} source={request.headers ? [request] : request} />;
}
