/*
 * Draws a linked account's picture from its normalised address; an empty `urlImagen` gives a null
 * source instead of a broken address.
 */
import { normalizeQuelvaUrlImage } from '@/app/utils/imageUrl';
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import type { LinkedAccount } from '@/people/records';

export function AccountAvatar({ account: { urlImagen }, size }: { account: LinkedAccount; size: number }) {
  return <UserQuelvaAvatar size={size} source={urlImagen ? { uri: normalizeQuelvaUrlImage(urlImagen) } : null} />;
}
