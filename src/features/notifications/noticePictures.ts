/*
 * Builds the addresses of the pictures in a notice: an attached file or the sender's avatar. Both
 * read the stored credentials on each call and give undefined when the token or the picture is
 * missing, so the notice can go out without it.
 */
import { getCredentials } from '@/core/LocalStore';
import type { PersonRecord } from '@/core/records';
import { fillToken } from '@/core/utils/imageUrl';
import { extensionesImagenes, getURLFile } from '@/features/files/FilesUtils';
import type { PushPayloadRecord } from './records';

// A push is handled without a signed-in store, so these addresses are signed with the stored credentials.

type File = PushPayloadRecord['fichero'];

export const isPicture = (file: File) => extensionesImagenes.includes(file?.extension ?? '');

export async function getRemoteNotificationUrlFile(file: File): Promise<string | undefined> {
  const { TOKEN, idPersona } = (await getCredentials()) ?? {};
  if (!TOKEN || !file?.idFichero) return undefined;
  return getURLFile({ file, token: TOKEN, idPersona });
}

export async function getRemoteNotificationUrlAvatar(person: PersonRecord | undefined): Promise<string | undefined> {
  const { TOKEN, idPersona } = (await getCredentials()) ?? {};
  if (!TOKEN || !person?.urlImagen) return undefined;
  // The address may name another person, so the first idPersona is replaced by the stored one that
  // goes with the token: with 7 stored, idPersona=12 becomes idPersona=7.
  return fillToken(person.urlImagen, TOKEN).replace(/idPersona=\d+/, `idPersona=${idPersona}`);
}
