/*
 * Combines a search box, a button for filing a new ticket and the paged list of tickets. The text
 * being typed is local state, while the text the list answers belongs to the parent: a search goes
 * up through onSearch and comes back as searched, which changes the page request. Comparing the
 * two decides whether the main button searches or cancels, and the loaded pages decide whether an
 * ordinary user may file a ticket yet.
 */
import { useMemo, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import type { ListHandle } from '@/components/ui/screen/List';
import { PagedList } from '@/components/ui/screen/PagedList';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { usePages } from '@/components/ui/screen/usePages';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { NewContentIndicator } from '@/features/timeline/sidebar/indicators';
import { t } from '@/i18n';
import { getIncidences } from '../../actions/tickets';
import type { ListParams } from '../../IncidencesUtils';
import { IncidenceItem } from './IncidenceItem';

type Props = {
  supervisorMode?: boolean;
  params: ListParams;
  /** The text that the list answers; empty while nothing is searched. */
  searched: string;
  onSearch: (text: string) => void;
  onCancel: () => void;
};

export function TicketList({ supervisorMode = false, params, searched, onSearch, onCancel }: Props) {
  // The prop only seeds this state on mount; a later change of searched does not overwrite what
  // the user has typed.
  const [text, setText] = useState(searched);
  const hasNewContent = useAppSelector(({ incidences }) => incidences.hasNewContent);
  // An empty search is sent as null, not as an empty string.
  const pages = usePages(getIncidences, { ...params, filtro: searched || null });
  const list = useRef<ListHandle<number>>(null);
  // This component renders on each keystroke; the memo gives the rows the same props object until
  // supervisorMode changes.
  const rowProps = useMemo(() => ({ supervisorMode }), [supervisorMode]);

  const typed = text.trim();
  // Before the first page arrives ids is undefined, which does not count as having reached the
  // end.
  const hasEnded = !!pages.ids && !pages.hasMore;
  // Stays true while the answered text is still in the box and more pages may follow. With "luz"
  // searched, typing "luz " trims to the same text and keeps the cancel button, whereas "luz roja"
  // brings the search button back.
  const searching = !!searched && typed === searched && !hasEnded && !pages.failure;
  // Somebody else may have filed the same problem, so a ticket is filed only after looking for it.
  const mayFile = supervisorMode || (!!searched && !!typed && (hasEnded || !!pages.ids?.length));

  // Jumps to the top without animation before reloading, so that the fresh first page is what the
  // user sees.
  function reloadFromTop() {
    list.current?.scrollToOffset({ offset: 0, animated: false });
    void pages.reload();
  }

  function search() {
    Keyboard.dismiss();
    // Repeating the same text would give the parent a value it already has and change nothing, so
    // the list is reloaded directly.
    if (typed === searched) reloadFromTop();
    else onSearch(typed);
  }

  // Both texts have to be emptied: resetting only the local one would leave the list filtered by
  // the old search.
  function clear() {
    setText('');
    onSearch('');
  }

  // The button stays pressable when filing is barred, so that the alert can explain why. For an
  // ordinary user, a search returning ids [4] is enough; an empty result is enough only once there
  // are no more pages.
  async function file() {
    if (!mayFile)
      return showAlert(
        t('MSG_atencion'),
        t(
          'MSG_debe_buscar_primero_la_incidencia_antes_de_poder_generar_un_nuevo_ticket_ya_que_otros_usuarios_han_podido_reportar_la_misma_incidencia__INCIDENCIAS',
        ),
      );
    const advice = t('MSG_no_publiques_incidencias_que_ya_hayan_sido_comunicadas_por_otros_usuarios__INCIDENCIAS');
    // Passes the text as typed, untrimmed, to the new ticket, so the user need not write it again.
    if (await confirm('', advice, { acceptText: t('MSG_continuar'), cancelable: false }))
      push('newIncidence', { text, supervisorMode });
  }

  // Submitting from the keyboard searches even while the button reads cancel, and an empty box is
  // ignored. The new-content indicator leaves an active search through onCancel; without one it
  // reloads from the top.
  return (
    <>
      <View style={pageColumn}>
        <SearchQuelva
          hideSearchBorders
          placeholder={t('MSG_describe_la_incidencia_sugerencia_idea_INCIDENCIAS')}
          searchText={text}
          handleSearch={setText}
          handleOnClear={clear}
          onSubmitEditing={() => typed && search()}
        />
      </View>
      <View style={styles.buttons}>
        <Button
          title={t(searching ? 'MVL_cancelar' : 'MSG_buscar')}
          disabled={!typed}
          onPress={searching ? onCancel : search}
          style={styles.button}
        />
        <Button
          type="outline"
          color={mayFile ? AppColors.highlight : AppColors.darkGray}
          title={t('MSG_nuevo_ticket__INCIDENCIAS')}
          onPress={file}
          style={styles.button}
        />
      </View>
      <View style={styles.list}>
        <PagedList
          ref={list}
          pages={pages}
          ids={pages.ids}
          Row={IncidenceItem}
          rowProps={rowProps}
          icon="bug"
          empty={t('MVL_no_hay_tickets')}
        />
        {hasNewContent && <NewContentIndicator onPress={searched ? onCancel : reloadFromTop} />}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  buttons: {
    ...pageColumn,
    flexDirection: 'row',
    gap: 10,
    paddingHorizontal: 10,
    paddingBottom: 10,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
  },
  button: { flex: 1 },
  list: { flex: 1 },
});
