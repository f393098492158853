import type { RouteParams } from '@/core/navigation/params';

/** What the image preview needs to show a picture of a text. */
export function previewOf(urlImage: string): RouteParams['imagePreview'] {
  const idFichero = /^[^?#]*\?(?:[^#]*?&)?idFichero=([^&#]+)/.exec(urlImage)?.[1];
  return {
    file: { idFichero: idFichero ?? `_${Date.now()}`, nombre: '' },
    urlImage,
    urlImagePreview: idFichero ? urlImage.replace('getPreview=0', 'getPreview=1') : urlImage,
  };
}
