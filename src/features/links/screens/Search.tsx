/*
 * Searches by text and category and lists the hits page by page, or opens the typed text directly
 * when it is a manageable address. `handleSearch` chooses between the two: it sets `query`, which
 * starts `usePages`, or calls `openLink`. One button serves both, searching when idle and
 * cancelling when busy. Hits live in a store slice shared by all open searches, so the slice is
 * reset when the last of them unmounts.
 */
import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { ActivityIndicator, Keyboard, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { PagedList } from '@/components/ui/screen/PagedList';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { usePages } from '@/components/ui/screen/usePages';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch } from '@/core/store/hooks';
import { t } from '@/i18n';
import { decodeLink } from '../decodeLink';
import { isManageableURL } from '../LinksUtils';
import { resetSearch, searchPage } from '../search/actions';
import { SearchItem } from '../search/SearchItem';
import { ALL_KINDS, searchSelectorOptions } from '../search/SearchUtils';

/**
 * Adds this screen's params to the app-wide type by declaration merging. They may be missing
 * altogether, hence the optional access to `route.params`.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    search: { searchText?: string } | undefined;
  }
}

const SHORTEST_TEXT = 3;

// A link can open a search over another, and both read their hits from the one slice.
let openSearches = 0;

export function Search({ route }: ScreenProps<'search'>) {
  const dispatch = useAppDispatch();
  const [decoding, setDecoding] = useState(false);
  // Holds the link being decoded as a token, compared by identity. It is a ref because changing it
  // must not redraw, and because code still running after an `await` has to see the newest value.
  const awaitedLink = useRef<object>(undefined);
  const [typed, setTyped] = useState(route.params?.searchText ?? '');
  const [category, setCategory] = useState(ALL_KINDS);
  // `startedAt` makes a repeated search a new one.
  const [query, setQuery] = useState<{ texto: string; idEntidad: number; startedAt: number }>();
  const [cancelled, setCancelled] = useState(false);
  // With no query yet, `usePages` gets no function to load with, so nothing is searched.
  const pages = usePages(query && searchPage, query ?? { texto: '' });
  // Stays true between two pages, when no request is running but more hits may follow. `waiting`
  // is narrower: it needs a request under way or a link being decoded, and drives the spinner.
  const searching = !!query && !cancelled && !pages.failure && (!pages.ids || pages.hasMore);
  const waiting = decoding || (searching && !!pages.asking);
  const busy = searching || decoding;
  // Follows the query and not the typed text, so the marks in the rows match the search that found
  // them. The memo keeps the same object while the person types.
  const rowProps = useMemo(() => ({ searched: query?.texto ?? '' }), [query]);

  async function openLink(url: string) {
    // Each call makes a new object, so opening a second link or cancelling turns the first one's
    // `stillWanted` false. The older call then leaves `decoding` alone, as it may belong to the
    // newer one.
    const link = { url, stillWanted: (): boolean => awaitedLink.current === link };
    awaitedLink.current = link;
    setDecoding(true);
    await dispatch(decodeLink(link));
    if (link.stillWanted()) setDecoding(false);
  }

  // Ends a decoding and a search alike. `query` is kept, so the hits already found stay on screen,
  // with `hasMore` forced to false further down.
  function cancel() {
    awaitedLink.current = undefined;
    setDecoding(false);
    setCancelled(true);
  }

  function handleSearch(idEntidad = category.id) {
    const texto = typed.trim();
    // The length is taken after trimming: a two-letter word with spaces around it counts 2 and is
    // refused, while three letters pass.
    if (texto.length < SHORTEST_TEXT) return void showAlert('', t('MSG_el_texto_buscado_es_demasiado_corto'));
    Keyboard.dismiss();
    if (isManageableURL(texto)) return void openLink(texto);
    setCancelled(false);
    setQuery({ texto, idEntidad, startedAt: Date.now() });
  }

  /** Between two pages the person may already be after something else, which ends the search. */
  function type(text: string) {
    // Typing is ignored during a request, but emptying the field goes through, cancels it and
    // removes the query.
    if (text && waiting) return;
    cancel();
    if (!text) setQuery(undefined);
    setTyped(text);
  }

  async function chooseCategory() {
    const chosen = await chooseOption(searchSelectorOptions);
    if (!chosen) return;
    setCategory(chosen);
    // The id is passed on because `category` keeps its old value until the next render. An idle
    // screen just remembers the choice.
    if (searching) handleSearch(chosen.id);
  }

  // An effect event reads the current state without being a dependency, so the search from the
  // route's text starts on mount and is not repeated as the person types.
  const searchAtOnce = useEffectEvent(() => typed && handleSearch());
  useEffect(() => {
    openSearches += 1;
    searchAtOnce();
    return () => {
      openSearches -= 1;
      // With two searches open, closing the upper one leaves the count at 1 and the hits in place;
      // closing the other brings it to 0 and clears them.
      if (openSearches === 0) dispatch(resetSearch());
    };
  }, [dispatch]);

  // Counts the hits loaded so far; the `+` beside it says that more may come.
  const count = pages.ids?.length ?? 0;
  return (
    <View style={AppStyles.container}>
      <SearchQuelva
        searchText={typed}
        handleSearch={type}
        placeholder={t('MVL_buscar_en_quelva')}
        enterKeyHint="done"
        hideSearchBorders
      />
      <View style={styles.controls}>
        <Touchable label={`${t('MSG_categoria')}: ${category.name}`} onPress={chooseCategory} style={styles.category}>
          <Text style={styles.label}>{t('MSG_categoria')}</Text>
          <Icon name={category.icon.name ?? 'asterisk'} size={16} color={AppColors.primary} />
          <Text numberOfLines={1} style={styles.chosen}>
            {category.name}
          </Text>
          <Icon name="chevron-down" size={14} color={AppColors.closeIconColor} />
        </Touchable>
        {waiting && <ActivityIndicator aria-hidden color={AppColors.primary} />}
        <Button
          type={busy ? 'outline' : 'solid'}
          title={t(busy ? 'MVL_cancelar' : 'MSG_buscar')}
          onPress={() => (busy ? cancel() : handleSearch())}
        />
      </View>
      {query && count > 0 && (
        <Text style={styles.count}>
          {t('MVL_resultados_obtenidos')}: {count}
          {searching && '+'}
        </Text>
      )}
      {query && (!cancelled || pages.ids) ? (
        <PagedList
          pages={cancelled ? { ...pages, hasMore: false } : pages}
          ids={pages.ids}
          Row={SearchItem}
          rowProps={rowProps}
          icon="magnifying-glass"
          empty={t('MSG_no_se_han_encontrado_resultados_para_su_busqueda')}
          failureText={t('MSG_la_busqueda_no_se_ha_podido_realizar')}
        />
      ) : (
        <EmptyState
          icon="magnifying-glass"
          title={t('MVL_que_quiere_buscar')}
          message={t('MVL_que_quiere_buscar_DESC')}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  controls: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    paddingBottom: 8,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: AppColors.border,
  },
  category: { flex: 1, flexDirection: 'row', gap: 8 },
  label: { fontSize: 14, color: AppColors.closeIconColor },
  chosen: { flexShrink: 1, fontSize: 15, fontWeight: '600', color: AppColors.textPrimary },
  count: {
    paddingHorizontal: 12,
    paddingVertical: 6,
    fontSize: 13,
    color: AppColors.closeIconColor,
    backgroundColor: AppColors.lightGray,
  },
});
