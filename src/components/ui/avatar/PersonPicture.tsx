import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { UserQuelvaAvatar, type UserQuelvaAvatarProps } from './UserQuelvaAvatar';

type Props = Omit<UserQuelvaAvatarProps, 'source'> & { person: { urlImagen?: string | null } | null | undefined };

/** The picture that a record names, and no more: `PersonAvatar` also follows the person's mood and state. */
export function PersonPicture({ person, ...avatar }: Props) {
  return <UserQuelvaAvatar {...avatar} source={{ uri: normalizeQuelvaUrlImage(person?.urlImagen ?? '') }} />;
}
