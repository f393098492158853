import { callServer } from '@/service/callServer';
import { found } from '@/service/found';
import { WITHOUT_SESSION } from './withoutSession';

export type ChatInvitationRecord = {
  idB64: string;
  aceptada?: boolean;
  email: string;
  /** Who invites. `imagen` is a PNG picture in Base64. */
  persona?: { imagen?: string; nombreCompleto?: string };
  entorno?: { nombre?: string };
  /** How long ago, in the server's words. */
  antiguedad?: string;
};

type Registration = { idB64: string; email: string; nombre: string; apellidos: string; password: string };

export const getChatInvitation = ({ idB64 }: { idB64: string }) =>
  callServer(
    'chats_getConversacionExterna',
    { idB64 },
    {
      ...WITHOUT_SESSION,
      pick: (data?: { arrayChatsInvitaciones?: ChatInvitationRecord[] }) =>
        data?.arrayChatsInvitaciones?.find((invitation) => invitation.idB64 === idB64),
      quiet: true,
    },
  );

/** Its screen tells a failure in words of its own. */
export const acceptInvitationChat = (registration: Registration) =>
  callServer('chats_aceptarConversacionExterna', registration, {
    ...WITHOUT_SESSION,
    lookUp: found(getChatInvitation(registration), (invitation) => !!invitation?.aceptada),
  });
