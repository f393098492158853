import { useEffect, useState } from 'react';
import type { Id } from '@/core/utils/sameId';
import { files } from '@/platform/files';
import {
  downloadPicture,
  getLastTimeGetQuelvaImage,
  needUptateBackgroundImage,
  pictureDate,
  picturePath,
  pictureUrl,
} from './dailyPicture';

/** `key` changes when the same address holds another picture. */
type Picture = { uri: string; key: string; isFile?: boolean };

async function storedPicture(date: string): Promise<Picture | undefined> {
  const last = getLastTimeGetQuelvaImage();
  const path = picturePath(date);
  try {
    if (!last || !(await files.check(path))) return undefined;
    return { uri: await files.showableUri(path), key: String(last), isFile: true };
  } catch {
    return undefined;
  }
}

function remotePicture(date: string, idPersona?: Id | null): Picture {
  const uri = pictureUrl(date, idPersona);
  return { uri, key: uri };
}

type Pictures = { picture?: Picture; loaded?: Picture };

const replaceBy = (picture: Picture) => (pictures: Pictures) => ({ ...pictures, picture });

/** The day's file when there is one, else the service's address. The day and the person are those of the first drawing. */
export function useBackgroundImageQuelva(person?: Id | null) {
  const [{ date, idPersona }] = useState({ date: pictureDate(), idPersona: person });
  const [{ picture, loaded }, setPictures] = useState<Pictures>({});

  useEffect(() => {
    async function show() {
      const stored = await storedPicture(date);
      setPictures(replaceBy(stored ?? remotePicture(date, idPersona)));
      if (!idPersona || (stored && !needUptateBackgroundImage())) return;
      const fresh = (await downloadPicture(date, idPersona)) && (await storedPicture(date));
      if (fresh) setPictures(replaceBy(fresh));
    }
    void show();
  }, [date, idPersona]);

  /** A picture can report its end when the next one has already taken its place; it must not come back. */
  const setLoaded = (layer: Picture) =>
    setPictures((pictures) => (pictures.picture === layer ? { picture: layer, loaded: layer } : pictures));

  /** For a file that can't be drawn. */
  function setDeleteFile() {
    files.delete(picturePath(date)).catch(() => {});
    setPictures(replaceBy(remotePicture(date, idPersona)));
  }

  // The picture in view stays underneath until the next one has been read, so that nothing blinks.
  const layers = loaded?.key === picture?.key ? [picture] : [loaded, picture];
  return { layers, setLoaded, setDeleteFile };
}
