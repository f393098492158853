/*
 * Shows a linked account's picture at the given size, with a null source when the account has no
 * picture address.
 */
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import type { LinkedAccount } from '@/core/records';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';

export function AccountAvatar({ account: { urlImagen }, size }: { account: LinkedAccount; size: number }) {
  return <UserQuelvaAvatar size={size} source={urlImagen ? { uri: normalizeQuelvaUrlImage(urlImagen) } : null} />;
}
