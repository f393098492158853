/*
 * Gathers what the person wants to send in a chat: typed text, emojis, prepared answers,
 * attachments, and voice or video notes. Text lives in a draft tied to the person and chat, and
 * submitting hands it to the screen. Files pass through the uploader, whose callback hands them
 * on. Recorded notes take a longer way: they are kept in the store, previewed, uploaded by the
 * same uploader, and offered again for as long as they wait unsent.
 */
import { type Ref, useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, type TextInput, View } from 'react-native';
import { EmojiSelector } from '@/components/editor/emoji/EmojiSelector';
import { Button } from '@/components/ui/controls/Button';
import { IconButton } from '@/components/ui/controls/IconButton';
import { useDismissKey } from '@/components/ui/gestures/useDismissKey';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { NotSent } from '@/components/ui/progress/NotSent';
import { PlatformAwareKeyboardSpacer } from '@/components/ui/screen/PlatformAwareKeyboardSpacer';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector, useMe } from '@/core/store/hooks';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { getFilename, typeFiles } from '@/features/files/FilesUtils';
import { updateEmojisMoreUsed } from '@/features/session/actions/preferences';
import { t } from '@/i18n';
import { isIOS } from '@/platform/os';
import { quoteOf } from '../actions/outbox';
import type { UploadedChatFile } from '../actions/sendFile';
import { forgetNote, keepNote, restoreNote, uploadNote } from '../actions/unsentNotes';
import { getChatTitle } from '../ChatUtils';
import { chatType, messageType } from '../codes';
import { Quote } from '../messages/QuoteMessage';
import type { ChatMessageRecord, ChatRecord, RecordedNote } from '../records';
import type { ShareParams } from '../routes';
import { CancelAudioRecording } from './CancelAudioRecording';
import { ChatAudioVideoPreview } from './ChatAudioVideoPreview';
import { ChatVideoRecord, type Facing } from './ChatVideoRecord';
import { ConversationFooterButton } from './ConversationFooterButton';
import { InputChat } from './InputChat';
import { ReplyStrip } from './ReplyStrip';
import { useTypingState } from './useTypingState';
import { useUnsent } from './useUnsent';
import { useVoiceRecording } from './useVoiceRecording';

type Props = ShareParams & {
  chat: ChatRecord;
  input: Ref<TextInput>;
  loadedMessages: boolean;
  messageToReply?: ChatMessageRecord;
  deleteReply: () => void;
  handleSubmit: (text: string) => void;
  handleSendMessageFile: (file: UploadedChatFile, source?: string) => unknown;
  handleIsWritting: (isWritting: boolean) => void;
};

/**
 * The props are spread last, so the label, the disabled state and the press reach the button
 * unchanged.
 */
const BarButton = ({ name, ...press }: { name: GlyphName; label: string; disabled?: boolean; onPress: () => void }) => (
  <IconButton icon={name} size={24} color={AppColors.closeIconColor} {...press} />
);

/** The composer. It sends nothing itself: texts and uploaded files go to the screen. */
export function ConversationFooter({
  chat,
  loadedMessages: enabled,
  messageToReply,
  shareDataFromSelector: shared,
  shareQuelvaFile,
  ...props
}: Props) {
  const dispatch = useAppDispatch();
  const me = useMe();
  const uploader = useRef<FilesUploaderHandle>(null);
  // A ref, since moving the caret needs no redraw. It is undefined until the field first reports a
  // selection.
  const caret = useRef<number>(undefined);
  const typing = useTypingState(props.handleIsWritting);
  const [text, setText] = useUnsent('text', me?.idPersona, chat.idChat);
  const [showsEmojis, setShowsEmojis] = useState(false);
  const [filming, setFilming] = useState(false);
  // Held here because the recorder is unmounted on closing; the chosen camera thus remains for the
  // next video.
  const [facing, setFacing] = useState<Facing>('back');
  const { idChat } = chat;
  // One note per chat. Its stage selects what is drawn, 'preview' the dialog and 'waiting' the
  // strip with retry and discard, and while it exists no new voice note can be started.
  const note = useAppSelector(({ chats }) => chats.unsentNotes[idChat]);
  // Voice and video both end here, so either kind reaches the preview through the store and not
  // through local state.
  const onRecorded = (recorded: RecordedNote) => dispatch(keepNote(idChat, recorded));
  const voice = useVoiceRecording(me?.idPersona, onRecorded);
  const responses = chat.idTipoChat === chatType.support ? chat.servicioSoporte?.respuestasPreparadas : undefined;

  // With the panel closed no handler is given, which leaves the dismiss key to others.
  useDismissKey(showsEmojis ? () => setShowsEmojis(false) : undefined);
  useEffect(() => void dispatch(restoreNote(idChat)), [dispatch, idChat]);
  // Shared text is added below an existing draft: "hi" and a link become two lines, while an empty
  // draft gets no leading line break. The updater function avoids a dependency on `text`, which
  // would add the content again after every key.
  useEffect(() => {
    if (shared?.type === 'text' || shared?.type === 'url')
      setText((typed) => (typed ? `${typed}\n` : '') + shared.value.text);
    if (shared?.type === 'file')
      void uploader.current?.uploadShareFile({ shareFiles: shared.values, showPreview: true });
  }, [shared, setText]);
  // Separate from the effect above, so that a change of one kind of shared content does not
  // process the other a second time.
  useEffect(() => {
    if (shareQuelvaFile) void uploader.current?.copyFile(shareQuelvaFile, { showPreview: true });
  }, [shareQuelvaFile]);

  // The way for input by hand, by key or emoji, which also counts as typing. Shared text and
  // prepared answers call `setText` directly and send no typing signal.
  function type(typed: string) {
    setText(typed);
    typing.typed();
  }

  function insertEmoji(emoji: string) {
    // The remembered caret can lie beyond the text, for instance at 5 after sending has emptied
    // the field; it is then cut to 0. Without a known caret the emoji goes to the end.
    const at = Math.min(caret.current ?? text.length, text.length);
    // With "hello", the caret at 2 and an emoji of length 2, the emoji lands after "he" and the
    // caret moves to 4, so a second emoji follows the first even if the field reports no selection
    // in between.
    caret.current = at + emoji.length;
    dispatch(updateEmojisMoreUsed({ emoji }));
    type(text.slice(0, at) + emoji + text.slice(at));
  }

  function submit() {
    // Comes before the clean-up, so the screen receives the message while the quoted one is still
    // set.
    props.handleSubmit(text);
    setText('');
    props.deleteReply();
    typing.stopped();
  }

  // Only the name changes from .mov to .mp4; the address still points to the recorded file. The
  // message type travels along as callback data, so that the upload is known as a voice or video
  // note.
  const upload = ({ type: kind, uri }: RecordedNote) =>
    uploader.current?.uploadFile({
      uri,
      fileName: getFilename({ uri }).replace('.mov', '.mp4'),
      fileSize: 0,
      dataToCallback: { typeFile: messageType[kind] },
    });
  // The upload is passed as a function, so the action decides when to run it. Sending from the
  // preview and retrying from the strip are the same step.
  const sendNote = () => dispatch(uploadNote(idChat, upload));
  const dropNote = () => dispatch(forgetNote(idChat));

  async function chooseResponse() {
    const chosen = await chooseOption(responses?.map(({ id, texto }) => ({ id, name: texto })));
    // Replaces the whole draft, unlike shared text, which is appended. Leaving the menu without a
    // choice keeps the draft.
    if (chosen) setText(chosen.name);
  }

  return (
    <View style={styles.footer}>
      <FilesUploader
        ref={uploader}
        place={idChat}
        typeFile={typeFiles.chat}
        currentChat={chat}
        chatData={{ chatName: getChatTitle(chat, me) }}
        canCopyQuelvaFiles
        showPreview
        showPercentageProgress
        showNumFilesUploaded={false}
        uploadFileCallback={(file, source) => {
          // Empties the uploader before the file goes to the screen. The screen's result is
          // returned to the uploader.
          uploader.current?.resetFiles();
          return props.handleSendMessageFile(file, source);
        }}
      />
      {note?.stage === 'waiting' && (
        <NotSent
          text={`${t(note.type === 'video' ? 'MSG_video_mensaje' : 'MSG_audio')}: ${t('MVL_no_enviado')}`}
          retry={sendNote}
          discard={async () => {
            // Discarding a waiting note asks first, whereas cancelling the preview drops it at
            // once.
            if (await confirmDeletion(t('MSG_eliminar_mensaje'))) dropNote();
          }}
        />
      )}
      <ReplyStrip>
        {messageToReply && (
          <View style={styles.reply}>
            <View style={styles.rest}>
              <Quote quoted={quoteOf(messageToReply)} usersChat={chat.integrantes} lines={2} />
            </View>
            <BarButton name="times" label={t('MSG_cancelar')} onPress={props.deleteReply} />
          </View>
        )}
      </ReplyStrip>
      {!!responses?.length && <Button type="clear" title={t('MSG_respuesta_preparada')} onPress={chooseResponse} />}
      <View style={styles.bar}>
        <View style={[styles.rest, styles.field]}>
          <BarButton
            name="face-smile"
            label={t('MVL_emojis')}
            disabled={!enabled}
            onPress={() => {
              // Keyboard and emoji panel exclude each other: opening the panel hides the keyboard,
              // and focusing the field closes the panel.
              Keyboard.dismiss();
              setShowsEmojis(!showsEmojis);
            }}
          />
          <BarButton
            name="paperclip"
            label={t('MVL_adjuntar_archivos')}
            disabled={!enabled}
            onPress={() => uploader.current?.openSelectTypeFile()}
          />
          <InputChat
            ref={props.input}
            placeholder={t(
              chat.idTipoChat === chatType.diffusion
                ? 'MSG_escribe_tu_difundido_aqui__CHAT'
                : 'MSG_escribe_tu_mensaje_aqui',
            )}
            value={text}
            readOnly={!enabled}
            onChangeText={type}
            onFocus={() => setShowsEmojis(false)}
            onSelectionChange={({ nativeEvent }) => {
              // With a range selected this is its end, so an emoji is put after the range and
              // replaces nothing.
              caret.current = nativeEvent.selection.end;
            }}
            style={[styles.rest, styles.input]}
          />
          {voice.startedAt !== undefined && <CancelAudioRecording startedAt={voice.startedAt} />}
        </View>
        <ConversationFooterButton
          enableFooter={enabled}
          enableSendButton={!!text}
          canSendAudio={!note}
          submitAction={submit}
          voice={voice}
          recordVideo={() => {
            Keyboard.dismiss();
            setFilming(true);
          }}
        />
      </View>
      <EmojiSelector visible={showsEmojis} onEmojiSelected={insertEmoji} />
      {isIOS && <PlatformAwareKeyboardSpacer />}
      {filming && (
        <ChatVideoRecord
          facing={facing}
          onFlip={() => setFacing(facing === 'back' ? 'front' : 'back')}
          sendVideoMessage={onRecorded}
          onCloseModal={() => setFilming(false)}
        />
      )}
      {note?.stage === 'preview' && <ChatAudioVideoPreview note={note} onSend={sendNote} onCancel={dropNote} />}
    </View>
  );
}

/**
 * Aligning to the bottom keeps the buttons beside the last line when the field grows taller.
 */
const styles = StyleSheet.create({
  footer: { backgroundColor: AppColors.white },
  reply: { flexDirection: 'row', alignItems: 'center', paddingLeft: 12, paddingRight: 4, paddingTop: 8 },
  bar: { flexDirection: 'row', alignItems: 'flex-end', gap: 2, padding: 4 },
  field: { flexDirection: 'row', alignItems: 'flex-end' },
  input: { marginVertical: 3 },
  rest: { flex: 1 },
});
