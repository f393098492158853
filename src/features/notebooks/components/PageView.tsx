/*
 * Shows a stored note for reading only, on its own colour and with a notice at the bottom saying
 * so. The header menu offers to send the note by chat, to pin it to the fast list or to create a
 * link to it.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import { useHeader } from '@/components/ui/headers/useHeader';
import { Icon } from '@/components/ui/icons/Icon';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch } from '@/core/store/hooks';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { pinToFastList } from '@/features/recent/actions';
import { fastListOption } from '@/features/recent/RecentContentUtils';
import { t } from '@/i18n';
import { getPageColor } from '../NotebookUtils';
import type { NotebookPageRecord } from '../records';

/**
 * The note is shared as JSON with the keys that getNotebookPageFormChatMessage reads at the other
 * end. The defaults matter because JSON.stringify leaves out undefined values; with them an
 * untitled page still sends an empty titulo. The colour travels as stored, and the reader looks it
 * up by name.
 */
function handleSendByChat({ titulo = '', texto = '', color = '' }: NotebookPageRecord) {
  push('chat', { shareDataFromSelector: { type: 'note', value: JSON.stringify({ titulo, texto, color }) } });
}

export function PageView({ page }: { page: NotebookPageRecord }) {
  const dispatch = useAppDispatch();

  async function openMenu() {
    // The actions run only when their entry is picked. The fast list entry takes its look from
    // fastListOption and gets its run here, since that is what needs this page.
    await offer([
      option('sendByChat', t('MVL_enviar_por_chat'), 'comments', () => handleSendByChat(page)),
      { ...fastListOption(), run: () => dispatch(pinToFastList(page)) },
      option('createLink', t('MSG_crear_enlace'), 'share-nodes', () =>
        push('newLink', { entity: page, idEntity: typeEntities.pagina, idAction: idAccion.abrir }),
      ),
    ]);
  }
  useHeader({ openMenu });

  // The title goes into a plain Text, which would show entities literally, so "&amp;" is decoded
  // to "&" first; the body needs no such step because HTMLRender takes HTML. The double negation
  // keeps an empty title from being rendered as a bare string, which React Native does not accept
  // outside a Text.
  return (
    <>
      <ScrollView style={{ backgroundColor: getPageColor(page.color) }} contentContainerStyle={styles.page}>
        {!!page.titulo && (
          <Text role="heading" selectable style={styles.title}>
            {decodeEntities(page.titulo)}
          </Text>
        )}
        <HTMLRender selectable text={page.texto} />
      </ScrollView>
      <View style={styles.notice}>
        <Icon name="lock" size={16} color={AppColors.closeIconColor} />
        <Text style={styles.noticeText}>{t('MVL_nota_de_solo_lectura')}</Text>
      </View>
    </>
  );
}

/**
 * In a row a long text would not shrink by default; flexShrink lets the notice wrap beside the
 * lock on narrow screens.
 */
const styles = StyleSheet.create({
  page: { ...pageColumn, gap: 12, padding: 20 },
  title: { fontSize: 20, fontWeight: '500', color: AppColors.secondary },
  notice: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, padding: 14 },
  noticeText: { flexShrink: 1, fontSize: 14, color: AppColors.closeIconColor },
});
