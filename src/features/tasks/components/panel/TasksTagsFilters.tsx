/*
 * Lets the person tick the tags that restrict the tasks, with a first row that stands for no
 * restriction. Each tick updates the local choice and reports it through onChange at once, while
 * resolve gets the list only on applying. The tags come from the slice and are requested when it
 * has none.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import type { OverlayControls } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { pageColumn } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getTagsTasks } from '../../actions/catalogues';
import type { TaskTagRecord } from '../../records';

/**
 * Shared by the row style and getItemLayout, which must agree: the row at index 3 is taken to
 * start at 165 without being measured.
 */
const ROW_HEIGHT = 55;
/** The row that lifts the restriction. No real tag is empty. */
const NO_TAGS: TaskTagRecord = { tag: '' };

type Props = OverlayControls<readonly string[]> & {
  initial: readonly string[];
  /** The choice outlives a closing without applying it. */
  onChange: (chosen: readonly string[]) => void;
};

export function TasksTagsFilters({ initial, onChange, resolve, dismiss, busy }: Props) {
  const tags = useAppSelector(({ tasks }) => tasks.tags);
  const load = useLoad(tags.length ? undefined : getTagsTasks);
  const [chosen, setChosen] = useState(initial);
  const title = t('MSG_restringir_a_estas_etiquetas');

  function toggle(tag: string) {
    // Leaves out the tapped tag and also the row without tags, so that row is never ticked
    // together with a real tag.
    const others = chosen.filter((one) => one && one !== tag);
    // Tapping the first row replaces everything with it, and tapping it again keeps it ticked.
    // From ["a", "b"], tapping "a" gives ["b"] and tapping "c" gives ["a", "b", "c"].
    const next = !tag ? [tag] : chosen.includes(tag) ? others : [...others, tag];
    setChosen(next);
    // The caller gets the choice with the mark of the first row still in it; only the confirm
    // button strips that mark, so "no tags" is applied as an empty list.
    onChange(next);
  }

  return (
    <AppModal label={title} onClose={dismiss}>
      <HeaderModal title={title} onCloseModal={dismiss} />
      <List
        data={[NO_TAGS, ...tags]}
        keyExtractor={({ tag }) => `#${tag}`}
        getItemLayout={(_, index) => ({ index, length: ROW_HEIGHT, offset: ROW_HEIGHT * index })}
        renderItem={({ item: { tag, color } }) => (
          <CheckBox
            label={tag || t('MSG_sin_etiquetas')}
            checked={chosen.includes(tag)}
            onChange={() => toggle(tag)}
            style={styles.row}
            labelStyle={!!color && { color }}
          />
        )}
        ListFooterComponent={
          <>
            <LoadHint loads={[load]} />
            <ListFinalMark />
          </>
        }
        contentContainerStyle={pageColumn}
      />
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_aplicar')}
        confirmBtnAction={() => resolve(chosen.filter(Boolean))}
        confirmBtnBusy={busy}
      />
    </AppModal>
  );
}

/**
 * The height is fixed and the overflow hidden, so a long label cannot stretch a row beyond what
 * the list calculates.
 */
const styles = StyleSheet.create({ row: { height: ROW_HEIGHT, overflow: 'hidden', paddingHorizontal: 16 } });
