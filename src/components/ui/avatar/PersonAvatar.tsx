/*
 * Gathers what an avatar needs from a person's record and the store, then leaves the drawing to
 * UserQuelvaAvatar.
 */
import { UserQuelvaAvatar } from '@/components/ui/avatar/UserQuelvaAvatar';
import type { PersonRecord } from '@/core/records';
import { useAppSelector, usePersonState } from '@/core/store/hooks';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { getUserPersonalStatus, isSameUser } from '@/core/utils/UserUtils';

interface Props {
  person: PersonRecord;
  size: number;
  statusSize?: number;
}

/** A person's picture with their mood and their latest personal state. One's own follows the own record. */
export function PersonAvatar({ person, size, statusSize }: Props) {
  // Yields null for anybody else, so that changes to the own record do not redraw the avatars of
  // other people.
  const own = useAppSelector(({ user }) => (isSameUser(person, user.user) ? user.user : null));
  const estado = usePersonState(person);
  const { urlImagen, estadoAnimo, bloqueada } = own ?? person;
  // The picture in the own dock profile comes first and is used as it is; otherwise the record's
  // address is normalized. An empty result becomes a null source below.
  const uri = own?.dock?.perfil?.urlImagen ?? normalizeQuelvaUrlImage(urlImagen);
  return (
    <UserQuelvaAvatar
      size={size}
      source={uri ? { uri } : null}
      userMood={estadoAnimo}
      currentUserStatus={getUserPersonalStatus(own ?? { estado })}
      personalUserStatusIconSize={statusSize}
      showUserLocked={!!bloqueada}
    />
  );
}
