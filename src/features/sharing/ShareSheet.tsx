/*
 * Shows a bottom sheet with the places something can be shared to, and opens the place that was
 * chosen. `chooseShareTarget` mounts the sheet as an overlay; a press on an option or a recent
 * chat only stores the answer in the sheet's state, which closes it. The overlay is settled once
 * the sheet is hidden, with the choice or with a dismissal. The sheet itself navigates nowhere:
 * the caller takes the target and hands it on with the shared content, for instance to
 * `openShareTarget`.
 */
import { type ReactNode, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { getPaleteValues, luminosos, strToColorTable } from '@/components/ui/ColorUtils';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { BottomSheet } from '@/components/ui/sheet/BottomSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { cutStackAt } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { canCreateMessages, canEmitChangeState } from '@/core/utils/UserUtils';
import { canWriteInChat, getChatTitle, newestFirst, otherMember } from '@/features/chats/ChatUtils';
import { getChatsToShareSelector } from '@/features/chats/chatsToShare';
import { chatType } from '@/features/chats/codes';
import type { ChatRecord } from '@/features/chats/records';
import type { SharedContentRecord, SharedQuelvaFile } from '@/features/files/records';
import { t } from '@/i18n';

/**
 * A conversation brings its whole chat record, because its screen is given both `chat` and
 * `idChat`. The other routes need nothing beyond the shared content.
 */
export type ShareTarget =
  { route: 'newActivityConfiguration' | 'chat' | 'newMessage' } | { route: 'conversation'; chat: ChatRecord };

/**
 * The name is also the React key and the label of the row, so two options in one sheet need
 * different names.
 */
type Option<Choice> = { name: string; icon: GlyphName; choice: Choice };
/**
 * `Extra` is the type of the caller's own choices. The sheet never looks into them and gives the
 * pressed one back as it came, so the caller has to tell them from a `ShareTarget`.
 */
type Content<Extra> = {
  title: string;
  preview: ReactNode;
  /** Before and after the usual four. */
  firstOptions?: readonly Option<Extra>[];
  extraOptions?: readonly Option<Extra>[];
  /** Offers nothing but a new activity. */
  onlyActivity?: boolean;
};

/**
 * The cut comes after the sort, so these are the newest ones among the chats that qualify.
 */
const RECENT_CHATS = 4;
const HEIGHT = 640;

/** Asks where something is to be shared to. Gives the target, the `choice` of an extra option, or nothing. */
export const chooseShareTarget = <Extra = never>(content: Content<Extra>, signal?: AbortSignal) =>
  openOverlay<ShareTarget | Extra>((controls) => <ShareSheet {...content} {...controls} />, { signal });

/** An open conversation gives way, with all above it: it would otherwise hide the target, or be open twice. */
export function openShareTarget(
  target: ShareTarget,
  shared: { shareQuelvaFile: SharedQuelvaFile } | { shareDataFromSelector: SharedContentRecord },
) {
  // The content is spread into the route's params under the key the caller used, `shareQuelvaFile`
  // or `shareDataFromSelector`, so the target screen must know both.
  if (target.route === 'conversation')
    cutStackAt('conversation', 'conversation', { ...shared, chat: target.chat, idChat: target.chat.idChat });
  else cutStackAt('conversation', target.route, shared);
}

/**
 * Builds the options from the user's rights and the chats at hand. Nothing here calls `resolve` or
 * `dismiss` before the sheet is hidden, so the caller can't go on while it is still sliding away.
 */
function ShareSheet<Extra>({
  title,
  preview,
  firstOptions = [],
  extraOptions = [],
  onlyActivity,
  resolve,
  dismiss,
}: Content<Extra> & OverlayControls<ShareTarget | Extra>) {
  const user = useMe();
  // The store may have no list of chats yet when a share has started the app; the fallback serves
  // until then. Once the list arrives, the selector renders the sheet again with it.
  const listed = useAppSelector((state) => state.chats.chats) ?? getChatsToShareSelector();
  // Undefined while the sheet is open, `{}` after it was dismissed without a choice, and `{ choice
  // }` after a press. Any object closes the sheet, and only one with a choice resolves.
  const [answer, setAnswer] = useState<{ choice?: ShareTarget | Extra }>();
  // A ref and not state, so that scrolling doesn't render the whole sheet again. The sheet around
  // the list shares it.
  const scrolled = useRef(0);

  // Everything below draws on this list, so a chat the user can't write in shows up neither as the
  // saved messages nor among the recent ones.
  const chats = listed.filter(canWriteInChat);
  const saved = chats.find(({ idTipoChat }) => idTipoChat === chatType.interchange);
  // `sort` works in place, but on the new array that `filter` gives, so the store's own list keeps
  // its order. For a user who may not emit, the filter leaves nothing and the whole row is absent.
  const recent = chats
    .filter(
      ({ idTipoChat }) =>
        canEmitChangeState(user) && (idTipoChat === chatType.private || idTipoChat === chatType.group),
    )
    .sort(newestFirst)
    .slice(0, RECENT_CHATS);
  // Kept apart from the list because it is also the single option under `onlyActivity`.
  const newActivity: Option<ShareTarget> = {
    name: t('MSG_escribir_NUEVAACTIVIDAD'),
    icon: 'file-lines',
    choice: { route: 'newActivityConfiguration' },
  };
  // An option that isn't available is left as a falsy entry and dropped when the rows are drawn.
  // Without a saved chat and without the right to create messages, two of the usual four remain:
  // the new activity and the chats.
  const options: (Option<ShareTarget | Extra> | false | undefined)[] = [
    ...firstOptions,
    saved && {
      name: t('MSG_mensajes_guardados'),
      icon: 'circle-bookmark',
      choice: { route: 'conversation', chat: saved },
    },
    newActivity,
    { name: t('MVL_enviar_por_chat'), icon: 'comments', choice: { route: 'chat' } },
    canCreateMessages(user) && { name: t('MSG_nuevo_mensaje'), icon: 'envelope', choice: { route: 'newMessage' } },
    ...extraOptions,
  ];

  // Closing after a press may report a dismissal as well, so `onDismiss` keeps an answer that is
  // already there; a bare `{}` would lose the choice. `onHidden` then reads the answer to settle
  // the overlay.
  return (
    <BottomSheet
      label={title}
      open={!answer}
      height={HEIGHT}
      scrolled={scrolled}
      onDismiss={() => setAnswer(answer ?? {})}
      onHidden={() => (answer?.choice ? resolve(answer.choice) : dismiss())}
    >
      <ScrollView
        contentContainerStyle={styles.content}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          scrolled.current = nativeEvent.contentOffset.y;
        }}
      >
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {preview}
        {(onlyActivity ? [newActivity] : options)
          .filter((option) => !!option)
          .map(({ name, icon, choice }) => (
            <Touchable key={name} label={name} onPress={() => setAnswer({ choice })} style={styles.option}>
              <Icon name={icon} solid size={26} color={AppColors.secondary} />
              <Text style={styles.optionText}>{name}</Text>
            </Touchable>
          ))}
        {recent.length > 0 && (
          <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.recent}>
            {recent.map((chat) => {
              const isPrivate = chat.idTipoChat === chatType.private;
              // Set for a private chat alone. For a group it stays undefined, and the text under
              // the picture falls back to the chat's title.
              const other = isPrivate ? otherMember(chat, user) : undefined;
              const name = getChatTitle(chat, user);
              return (
                <Touchable
                  key={chat.idChat}
                  label={name}
                  onPress={() => setAnswer({ choice: { route: 'conversation', chat } })}
                  style={styles.chat}
                >
                  <View style={[AppStyles.containerCentered, styles.chatPicture]}>
                    {isPrivate ? (
                      <PersonPicture size={50} person={other} />
                    ) : (
                      <Icon
                        name="hashtag"
                        solid
                        size={40}
                        color={strToColorTable(String(chat.idChat), getPaleteValues(luminosos))}
                      />
                    )}
                    <Icon
                      name={isPrivate ? 'comment' : 'comments'}
                      solid
                      size={20}
                      color={AppColors.primary}
                      style={styles.kind}
                    />
                  </View>
                  <Text numberOfLines={1} style={styles.chatName}>
                    {other?.nombre ?? name}
                  </Text>
                </Touchable>
              );
            })}
          </ScrollView>
        )}
      </ScrollView>
    </BottomSheet>
  );
}

/**
 * `kind` is a badge that reaches 10 to the right of the 50 by 50 picture and 4 below it; the
 * chat's width of 90 leaves room for that.
 */
const styles = StyleSheet.create({
  content: { gap: 8, paddingHorizontal: 12, paddingBottom: 12 },
  title: { marginBottom: 4, fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: AppColors.secondary },
  option: {
    flexDirection: 'row',
    gap: 14,
    minHeight: 50,
    paddingHorizontal: 14,
    borderRadius: 10,
    backgroundColor: AppColors.lightGray,
  },
  optionText: { flex: 1, fontSize: 16, color: AppColors.secondary },
  recent: { marginTop: 4, paddingTop: 12, borderTopWidth: 1, borderTopColor: AppColors.gray },
  chat: { alignItems: 'center', gap: 6, width: 90 },
  chatPicture: { width: 50, height: 50 },
  kind: { position: 'absolute', right: -10, bottom: -4 },
  chatName: { maxWidth: 84, fontSize: 12, color: AppColors.textPrimary },
});
