/*
 * Draws the icon of a chat. `glyphOf` decides by the kind of chat: if it gives a glyph, that is
 * drawn, otherwise the other person's picture with their current state.
 */
import { View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import type { UserQuelvaAvatarProps } from '@/components/ui/avatar/UserQuelvaAvatar';
import { getPaleteValues, luminosos, strToColorTable } from '@/components/ui/ColorUtils';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { PersonRecord } from '@/core/records';
import { usePersonState } from '@/core/store/hooks';
import { bestUserName, getUserPersonalStatus } from '@/core/utils/UserUtils';
import { chatType } from '../codes';
import type { ChatRecord } from '../records';

type Presses = Pick<UserQuelvaAvatarProps, 'onPress' | 'onLongPress'>;

/**
 * Worked out once on loading, as each coloured glyph draws on the same palette.
 */
const BRIGHT = getPaleteValues(luminosos);

/** A person's picture, with their personal state as it is now. */
export function ChatUserAvatar({
  currentUser,
  size,
  ...presses
}: Presses & { currentUser: PersonRecord; size: number }) {
  return (
    <PersonPicture
      {...presses}
      size={size}
      label={bestUserName(currentUser)}
      person={currentUser}
      userMood={currentUser.estadoAnimo}
      currentUserStatus={getUserPersonalStatus({ estado: usePersonState(currentUser) })}
      personalUserStatusIconSize={8}
    />
  );
}

/**
 * Returns undefined for a private chat and for any kind not handled here, which makes `ChatIcon`
 * turn to the picture.
 */
function glyphOf({ idTipoChat, idChat, idReunion }: ChatRecord) {
  if (idTipoChat === chatType.interchange) return { name: 'bookmark', color: AppColors.primary } as const;
  if (idTipoChat === chatType.diffusion) return { name: 'megaphone', color: strToColorTable(idChat, BRIGHT) } as const;
  if (idTipoChat !== chatType.group && idTipoChat !== chatType.support) return undefined;
  // A group or support chat with a meeting takes its colour from the meeting's id, so chats of the
  // same meeting share it.
  return {
    name: idReunion ? 'handshake' : 'hashtag',
    color: strToColorTable(String(idReunion || idChat), BRIGHT),
  } as const;
}

/** The other person's picture for a private chat, and a glyph for the other kinds. Only the picture can be pressed. */
export function ChatIcon({ chat, size = 34, ...presses }: Presses & { chat: ChatRecord; size?: number }) {
  const glyph = glyphOf(chat);
  // May be missing. Without a glyph either, the box stays empty but keeps its size, so a row
  // doesn't shift. At the default size of 34 the box is 40 wide, and a glyph is capped at 28.
  const person = chat.integranteChatPrivadoMovil;
  return (
    <View style={[AppStyles.containerCentered, { width: size + 6, height: size + 6 }]}>
      {glyph ? (
        <Icon solid size={Math.min(28, size)} {...glyph} />
      ) : (
        person && <ChatUserAvatar currentUser={person} size={size} {...presses} />
      )}
    </View>
  );
}
