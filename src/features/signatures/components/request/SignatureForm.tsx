/*
 * Shows the nets, the caller's own fields, a text and the file of a signature action, and hands
 * the finished text to `onConfirm`. The typed text lives here as plain text and feeds both the
 * leave guard and the mention input. The people who can be mentioned are loaded for the first net
 * and its group, then used twice: to offer them while typing and to recognise them on confirming.
 * The caller does the sending, sets `busy`, and must call `allowLeaving` before closing the
 * screen.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { MentionsList } from '@/components/editor/mentions/MentionsList';
import { usePlainMentions } from '@/components/editor/mentions/usePlainMentions';
import { IconButton } from '@/components/ui/controls/IconButton';
import { InputForm } from '@/components/ui/form/InputForm';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { Icon } from '@/components/ui/icons/Icon';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { parseContentToGetMentions } from '@/core/utils/TextUtils';
import { textToHtml } from '@/core/utils/textToHtml';
import { getUsersCanBeMentioned } from '@/features/activities/actions/reads';
import type { FileRecord } from '@/features/files/records';
import type { NetRecord } from '@/features/nets/records';
import { t } from '@/i18n';
import type { SignatureText } from '../../records';

type Props = {
  nets: readonly NetRecord[];
  /** The group of the first net whose members can be mentioned. Nobody can without it. */
  idGrupo?: number;
  file: FileRecord;
  initialText: string;
  confirmText: string;
  /** False while the fields among the children lack something. */
  isComplete?: boolean;
  busy: boolean;
  /** Before it closes the screen, it calls `allowLeaving`: a text that the person has changed is guarded. */
  onConfirm: (text: SignatureText, allowLeaving: () => void) => void;
  children?: ReactNode;
};

/** The form of whatever is done to a document in a signature net: its own fields, the activity's text and the file. */
export function SignatureForm({
  nets,
  idGrupo,
  file,
  initialText,
  confirmText,
  isComplete = true,
  busy,
  onConfirm,
  children,
}: Props) {
  // `initialText` is the starting value of the state, so a later change of the prop does not
  // replace what is in the field. It does move the reference that the guard compares with.
  const [text, setText] = useState(initialText);
  // The guard compares values rather than remembering that something was typed: adding a letter
  // turns it on, and deleting that letter turns it off again. The fields among the children do not
  // count for it.
  const allowLeaving = useLeaveGuard(text !== initialText, mayDiscard);
  const idRed = nets[0]?.idRed;
  // Without both ids there is no loader, so the zeros below merely satisfy the parameter types and
  // do not reach `getUsersCanBeMentioned`.
  const audience = useLoad(idRed && idGrupo ? getUsersCanBeMentioned : undefined, {
    idRed: idRed ?? 0,
    idGrupo: idGrupo ?? 0,
  });
  // Empty until the data has arrived, and also when there is no loader, so the rest of the form
  // works without waiting for it.
  const users = audience.data?.users.filter(({ puedeSerMencionado }) => puedeSerMencionado) ?? [];
  const { input, list, toggle } = usePlainMentions(text, setText, users);

  // Mentions are taken out of the plain text first and the remaining result becomes HTML
  // afterwards; parsing the HTML instead would search text that has already been converted. It
  // needs the same `users` that the input offered. Mentions 4 and 9 are sent as "4,9", and none as
  // an empty string.
  function confirm() {
    const { result, mentions } = parseContentToGetMentions({ content: text, users });
    onConfirm({ texto: textToHtml(result), idsPersonasEntornosMencionadas: mentions.join(',') }, allowLeaving);
  }

  // The mentions list stands outside the scroll view, just above the footer, so it does not scroll
  // away with the fields. Nets are keyed by `idRed`, so the same net must not appear twice in
  // `nets`.
  return (
    <View style={AppStyles.container}>
      <ScrollView keyboardShouldPersistTaps="handled">
        {nets.map((net) => (
          <View key={net.idRed} style={styles.net}>
            <Icon font="glyphicons" name="cluster" size={18} color={AppColors.primary} />
            <Text numberOfLines={1} style={styles.name}>
              {net.nombre}
            </Text>
          </View>
        ))}
        <View style={styles.fields}>
          {children}
          <InputForm
            {...input}
            id="text"
            label={t('MSG_texto_de_la_actividad')}
            placeholder={t('MSG_escribe_aqui_para_mencionar_a_personas_pulsa_ARROBA')}
            multiline
            autoGrow
            onChangeText={(_, typed) => input.onChangeText(typed)}
          />
          <ItemForm label={t('MSG_selecciona_los_ficheros_enviar_firmar_FIRMA_DIGITAL')}>
            <View style={styles.file}>
              <Icon name="check-square" solid size={22} color={AppColors.primary} />
              <Text numberOfLines={2} style={styles.name}>
                {file.nombre}
              </Text>
            </View>
          </ItemForm>
        </View>
      </ScrollView>
      <MentionsList {...list} />
      <FooterScreen
        leftComponent={
          <IconButton
            icon="at"
            size={24}
            label={t('MVL_mencionar_a_alguien')}
            aria-expanded={list.open}
            onPress={toggle}
          />
        }
        confirmBtnText={confirmText}
        // A mention would go out as plain text before it is known who can be mentioned.
        confirmBtnDisabled={!text || !isComplete || (audience.loading && text.includes('@'))}
        confirmBtnBusy={busy}
        confirmBtnAction={confirm}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  net: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginBottom: 1,
    paddingHorizontal: 16,
    paddingVertical: 10,
    backgroundColor: AppColors.lightGray,
  },
  name: { flex: 1, fontSize: 15, color: AppColors.textPrimary },
  fields: { paddingVertical: 16, paddingHorizontal: 6 },
  file: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 10 },
});
