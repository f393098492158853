/*
 * Lists the person's drafts, merging those in the store with the copies kept on the phone, and
 * lets each be reopened, synchronised or deleted. `useLiveLoad` runs the request while the rows
 * come from the store and the copies, so drafts can be listed even when the load fails.
 * `contentOf` turns a draft into what `ActionItem` draws, and each `DraftRow` handles its own
 * actions.
 */
import dayjs from 'dayjs';
import { useMemo } from 'react';
import { Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { confirm } from '@/components/ui/overlays/confirm';
import { List } from '@/components/ui/screen/List';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, offered, option } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector, useMyId } from '@/core/store/hooks';
import { isToday } from '@/core/utils/dates';
import { pictureIdsIn } from '@/features/timeline/compose/pictures';
import { deleteDraft, forgetCopy, getCopies, getDrafts, saveDraft } from '@/features/timeline/drafts/actions';
import {
  type DraftRecord,
  generateDraftDataToSave,
  isActivityDraft,
  mergeDrafts,
} from '@/features/timeline/drafts/DraftUtils';
import { dropPictures } from '@/features/timeline/drafts/unsentPictures';
import { t } from '@/i18n';
import { useLiveLoad } from '../useLiveLoad';
import { ActionItem, type ActionRowContent } from './ActionItem';
import { ColumnState } from './ColumnState';
import { ColumnWrapper, columnStyles } from './ColumnWrapper';
import { reopenDraft } from './reopenDraft';

type Listed = DraftRecord & { noSync?: true };

/**
 * Messages take their subject as title, and activity drafts their own title unless they are
 * comments. Other kinds keep the common fields only, without icon or title.
 */
function contentOf(draft: Listed): ActionRowContent {
  const time = dayjs(draft.timestamp);
  const day = isToday(time.valueOf()) ? t('MSG_hoy') : time.format('DD/MM/YYYY');
  const common = {
    text: draft.texto,
    dateText: `${day}, ${time.format('HH:mm')}`,
    numFiles: draft.adjuntos?.length,
    noSync: draft.noSync,
    solid: true,
  };
  if (draft.idEntidad === typeEntities.mensaje) {
    return { ...common, iconName: 'envelope', iconColor: AppColors.messageColor, title: draft.asunto ?? undefined };
  }
  if (!isActivityDraft(draft)) return common;
  const isComment = draft.idEntidad === typeEntities.comentario;
  // Missing names leave no stray separator: net "A" and group "B" give "A > B", net "A" alone
  // gives "A".
  const ubication = [draft.nombreRed, draft.nombreGrupo].filter(Boolean).join(' > ');
  return {
    ...common,
    iconName: 'file-lines',
    iconColor: AppColors.activityColor,
    ubication,
    isComment,
    title: isComment ? undefined : draft.titulo,
  };
}

/** The column of the last actions with the person's drafts: the server's, and those that only the phone has. */
export function DraftsView() {
  const idPersona = useMyId();
  const slice = useAppSelector((state) => state.drafts);
  const load = useLiveLoad(getDrafts);
  // The copies are read outside the slice, so the memo depends on the whole slice and not just on
  // `slice.drafts`: any change in it reads them again. Without a person there are no copies to
  // merge.
  const drafts = useMemo(
    () => mergeDrafts(slice.drafts, idPersona ? getCopies(idPersona) : []).drafts,
    [slice, idPersona],
  );

  return (
    <ColumnWrapper>
      <View style={columnStyles.content}>
        <Text role="heading" style={columnStyles.title}>
          {t('MSG_borradores')}
        </Text>
        <List
          data={drafts}
          keyExtractor={({ publicId }) => publicId}
          renderItem={({ item, index }) => (
            <DraftRow draft={item} first={index === 0} last={index === drafts.length - 1} />
          )}
        />
        {drafts.length === 0 ? (
          <ColumnState load={load} loaded={!!load.data} empty={t('MSG_no_hay_borradores_guardados')} />
        ) : (
          load.failure && <Button type="clear" title={t('MVL_volver_a_intentar')} onPress={load.retry} />
        )}
      </View>
    </ColumnWrapper>
  );
}

function DraftRow({ draft, first, last }: { draft: Listed; first: boolean; last: boolean }) {
  const dispatch = useAppDispatch();
  // Opening, synchronising and deleting share this one `submit`, whose `busy` puts the spinner on
  // the row.
  const { busy, submit } = useSubmit();
  const { publicId, noSync } = draft;
  const idPersona = useAppSelector(({ user }) => user.user?.idPersona ?? 0);
  // A copy may be a newer version of a draft that the server has.
  const onServer = useAppSelector(({ drafts }) => drafts.drafts.some((one) => one.publicId === publicId));

  async function remove() {
    // The server goes first. If it does not confirm, the copy and its pictures stay, so nothing is
    // lost and the person can try again. A draft that only the phone has skips the request.
    if (onServer && !(await submit(deleteDraft({ publicId })))?.ok) return;
    dispatch(forgetCopy(publicId));
    // The pictures are found through the ids in the draft's text, and dropped only once the draft
    // itself is gone.
    dropPictures(idPersona, pictureIdsIn(draft.texto ?? ''));
  }
  // Synchronising is offered only for a draft marked `noSync`; deleting is offered for all.
  const options = () =>
    offered([
      noSync && option('sync', t('MVL_sincronizar'), 'rotate', () => submit(saveDraft(generateDraftDataToSave(draft)))),
      option('delete', t('MSG_eliminar_borrador'), 'trash-alt', remove),
    ]);
  // The fallback when a draft cannot be reopened in a composer: its text can still be read on a
  // page of its own, titled by the draft's title, its subject or the general word for drafts, in
  // that order.
  async function offerText() {
    const { texto: text = '', titulo, asunto } = draft;
    const reads = await confirm(t('MSG_atencion'), t('MVL_el_destino_del_borrador_no_esta_disponible'), {
      acceptText: t('MSG_ver'),
      cancelText: t('MSG_cerrar'),
    });
    if (reads) push('webViewContent', { text, title: titulo || asunto || t('MSG_borradores') });
  }
  // `reopenDraft` yields the arguments for `push`, or nothing if there is no composer to open.
  const open = () => submit(reopenDraft(draft), (composer) => (composer ? push(...composer) : offerText()));

  return (
    <ActionItem
      content={contentOf(draft)}
      busy={busy}
      isFirstElement={first}
      isLastElement={last}
      onPress={open}
      onPressOptions={() => offer(options())}
    />
  );
}
