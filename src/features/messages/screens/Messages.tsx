/*
 * Shows a given set of messages, named by ids in the route, in the same list as the mailboxes.
 * `onlyPage` fits the reading by ids to the form that `usePages` expects.
 */
import { usePages } from '@/components/ui/screen/usePages';
import type { ScreenProps } from '@/core/navigation/params';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import type { Page } from '@/service/paging';
import { getMessagesByIds } from '../actions';
import { MessageList } from '../components/MessageList';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    messages: { idsMessages: Id[] };
  }
}

/**
 * Gives a single page with no mark for a next one. The ids are taken from the reply, so a
 * requested message that does not come back gets no row, and a failed read is passed on as it is.
 */
const onlyPage =
  (_: unknown, idsMensajes: Id[]): ServerAction<Page<Id, never>> =>
  async (dispatch) => {
    const read = await dispatch(getMessagesByIds({ idsMensajes }));
    return read.ok ? { ok: true, data: { ids: read.data.map(({ idMensaje }) => idMensaje) } } : read;
  };

export function Messages({ route }: ScreenProps<'messages'>) {
  const pages = usePages(onlyPage, route.params.idsMessages);
  return <MessageList pages={pages} empty={t('MSG_la_entidad_ya_no_existe_o_no_tiene_acceso_a_ella')} />;
}
