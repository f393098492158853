/*
 * Shows message threads as one flat list whose rows are identified by strings. The ids of a
 * mailbox pass through `useArrivals`, are combined with the threads in the store into row keys,
 * and `Row` takes each key apart again to find its thread and position. A single set of keys,
 * `opened`, remembers both unfolded runs and expanded texts, and lives here because rows come and
 * go while scrolling. The options of a card are also handled here, with a cover over the screen
 * while one of them is being submitted.
 */
import { type Ref, useCallback, useMemo, useState } from 'react';
import { BusyCover } from '@/components/ui/BusyCover';
import { idAccion, typeEntities } from '@/components/ui/EntitiesUtils';
import type { ListHandle } from '@/components/ui/screen/List';
import { PagedList } from '@/components/ui/screen/PagedList';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useOnShow } from '@/components/ui/screen/useOnShow';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Thunk } from '@/core/store/store';
import { canCreateMessages } from '@/core/utils/UserUtils';
import { Layout } from '@/features/plusButton/components/Layout';
import { pinToFastList } from '@/features/recent/actions';
import { getTags } from '@/features/tags/actions';
import { editObjectTags } from '@/features/tags/selectTags';
import { tagType } from '@/features/tags/TagsUtils';
import { FoldBar } from '@/features/timeline/cards/ShowComments';
import { foldReplies } from '@/features/timeline/cards/threadRows';
import { t } from '@/i18n';
import { soundOnes } from '@/service/errors/soundOnes';
import { messagesSlice } from '../messagesSlice';
import type { InternalMessageRecord } from '../records';
import { MessageCard } from './MessageCard';
import { type Refreshable, useArrivals } from './useArrivals';

/**
 * Opens the tag editor with the tags the thread has now and stores what comes back. The store
 * changes only after the editor has resolved; if it rejects, the old tags stay.
 */
const editTags =
  ({ idMensaje, tagsObj: tags }: InternalMessageRecord): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const idEntornoObjeto = getState().user.user?.entorno?.idEntorno;
    const tagsObj = await dispatch(
      editObjectTags({ tipo: tagType.messages, idObjeto: idMensaje, idEntornoObjeto, tags }),
    );
    // The reducer looks the id up among whole threads, so this works for an opening message and
    // would change nothing for the id of an answer.
    dispatch(messagesSlice.actions.MESSAGES_SET_TAGS({ idMensaje, tagsObj }));
  };

type Props = { pages: Refreshable; empty: string; ref?: Ref<ListHandle<string>> };

/** A thread is drawn as rows of the list: "7/0" is message 7, "7/2" its second answer, and "7/readed-0" a folded run. */
export function MessageList({ pages: read, empty, ref }: Props) {
  // Everything below uses the merged pages and not `read`, whose ids lack the threads that have
  // left the mailbox since.
  const pages = useArrivals(read);
  const dispatch = useAppDispatch();
  const threads = useAppSelector((state) => state.messages.messages);
  const mayWrite = useAppSelector(({ user }) => canCreateMessages(user.user));
  /** The runs that were unfolded and the texts that were expanded. A row that is scrolled away keeps nothing. */
  const [opened, setOpened] = useState<ReadonlySet<string>>(new Set());
  const { busy, submit } = useSubmit();
  useOnReturn(useLoad(getTags, { tipo: tagType.messages }).refresh);

  // Turns thread ids into row keys: message 7 with two answers and nothing folded gives "7/0",
  // "7/1" and "7/2". While `pages.ids` is undefined the rows are undefined too, which stays
  // distinct from an empty mailbox. `opened` is a dependency because unfolding a run changes which
  // rows exist.
  const rows = useMemo(
    () =>
      pages.ids &&
      soundOnes(pages.ids, (id) => [
        `${id}/0`,
        ...foldReplies(id, threads[id]?.respuestas ?? [], opened).map((row) =>
          row.type === 'fold' ? row.key : `${id}/${row.position}`,
        ),
      ]),
    [pages.ids, threads, opened],
  );

  // Builds a new Set each time, since React and the memo above notice a change by identity. With
  // "7/1" open, toggling "7/1" empties the set and toggling "7/2" keeps both. The updater form
  // lets the callback stay the same for the life of the list.
  const toggle = useCallback((key: string) => {
    setOpened((before) => new Set(before.has(key) ? [...before].filter((one) => one !== key) : [...before, key]));
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: every drawing's `submit` does the same
  const showOptions = useCallback(
    async (message: InternalMessageRecord, isAnswer: boolean) => {
      const link = { entity: message, idEntity: typeEntities.mensaje, idAction: idAccion.abrir };
      const solid = { solid: true };
      // For an answer the two last entries are `false`, which leaves only the link. Tags and the
      // quick list belong to the whole thread.
      await offer([
        option('compartir', t('MSG_crear_enlace'), 'share-alt', () => push('newLink', link), solid),
        !isAnswer && option('etiquetas', t('MSG_etiquetas'), 'tags', () => dispatch(editTags(message)), solid),
        !isAnswer &&
          option('addFastList', t('MSG_anclar_a_lista_rapida'), 'star', () => submit(pinToFastList(message)), solid),
      ]);
    },
    [dispatch],
  );

  // `pages` counts threads and `ids` counts rows, so one thread may fill several rows.
  return (
    <Layout currentRoute="timelineMessages" canCreateMessages={mayWrite}>
      <PagedList
        ref={ref}
        pages={pages}
        ids={rows}
        isSettled={useOnShow()}
        Row={Row}
        rowProps={{ opened, toggle, showOptions }}
        icon="envelope"
        empty={empty}
        initialNumToRender={5}
        contentContainerStyle={pageColumn}
      />
      {busy && <BusyCover />}
    </Layout>
  );
}

type RowProps = {
  /**
   * A row key such as "7/2", not the id of a message.
   */
  id: string;
  opened: ReadonlySet<string>;
  toggle: (key: string) => void;
  showOptions: (message: InternalMessageRecord, isAnswer: boolean) => void;
};

function Row({ id, opened, toggle, showOptions }: RowProps) {
  const [idThread = '', part] = id.split('/');
  // Each row reads its own thread, so an update that replaces another thread's object does not
  // redraw it.
  const thread = useAppSelector(({ messages }) => messages.messages[idThread]);
  // "7/2" gives 2, while "7/readed-0" gives NaN, which is how a folded run is told from a card.
  const position = Number(part);
  const isOpen = opened.has(id);
  // An id can be listed while its thread is absent from the store; such a row draws nothing. The
  // check has to follow the hook above.
  if (!thread) return null;
  if (Number.isNaN(position)) {
    return (
      <FoldBar
        text={t(isOpen ? 'MSG_ocultar_respuestas' : 'MSG_desvelar_respuestas')}
        unfolded={isOpen}
        onPress={() => toggle(id)}
      />
    );
  }
  // The options get the thread even when an answer was pressed, so the link they offer leads to
  // the opening message.
  return (
    <MessageCard
      thread={thread}
      position={position}
      expanded={isOpen}
      onExpand={() => toggle(id)}
      onOptions={() => showOptions(thread, position > 0)}
    />
  );
}
