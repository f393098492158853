/*
 * Lets the user pick one mood phrase from a list and confirm it. The list reads the phrases from
 * the store and fetches them when they are absent. A tick changes local state only; the phrase
 * reaches the parent through the confirm button, and closing the modal is left to the parent as
 * well.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { getMoodColor, getMoodFontAwesomeIcon } from '@/components/ui/EntitiesUtils';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { Icon } from '@/components/ui/icons/Icon';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useLoad } from '@/components/ui/screen/useLoad';
import { pageColumn } from '@/components/ui/theme';
import type { MoodPhraseRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { getUserMoods } from '@/features/entities/actions';
import { t } from '@/i18n';

interface Props {
  show: boolean;
  onCloseModal: () => void;
  /**
   * Called on confirm, not on ticking a row.
   */
  onSelectedData: (mood: MoodPhraseRecord) => void;
}

/** The tick survives closing, so that a mood that could not be saved needs no second search. */
export function ModalUserMoodSentences({ show, onCloseModal, onSelectedData }: Props) {
  // Held above AppModal rather than in the list, so hiding the modal leaves it alone. It is lost
  // when the parent unmounts this component.
  const [selected, setSelected] = useState<MoodPhraseRecord>();
  const title = t('MSG_calltoaction_animo_ESTADO_ANIMO');
  return (
    <AppModal visible={show} label={title} onClose={onCloseModal}>
      <HeaderModal title={title} titleLines={2} onCloseModal={onCloseModal} />
      <Phrases selected={selected} onSelect={setSelected} />
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={onCloseModal}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnDisabled={!selected}
        confirmBtnAction={() => selected && onSelectedData(selected)}
      />
    </AppModal>
  );
}

/**
 * Kept apart from the modal so that the store reading and the loading belong to the list, while
 * the tick comes in from above.
 */
function Phrases({ selected, onSelect }: { selected?: MoodPhraseRecord; onSelect: (mood: MoodPhraseRecord) => void }) {
  const moods = useAppSelector((state) => state.entities.moods);
  // The fetch is handed over only while the store has no phrases, so a list that is already there
  // is not asked for again.
  const load = useLoad(moods ? undefined : getUserMoods);

  // Tests for a missing list, not for an empty one: an empty array goes on to the list below.
  if (!moods)
    return <NotLoaded load={load} icon="face-meh" failureText={t('MVL_no_se_han_podido_cargar_las_frases')} />;
  // The data array stays the same when the tick moves, so extraData is what tells the list to draw
  // its rows again. Rows compare ids rather than objects, which keeps the tick when the phrases
  // are replaced by fresh records.
  return (
    <List
      data={moods}
      extraData={selected}
      initialNumToRender={20}
      keyExtractor={(mood) => String(mood.idFraseEstadoAnimo)}
      contentContainerStyle={styles.list}
      ItemSeparatorComponent={SeparatorItem}
      ListFooterComponent={ListFinalMark}
      renderItem={({ item: mood }) => {
        // One colour by level serves the radio, the phrase and the glyph. The record's own icon
        // name wins over the glyph derived from the level.
        const color = getMoodColor(mood.nivel);
        return (
          <View style={styles.row}>
            <CheckBox
              radio
              label={mood.frase ?? ''}
              checked={mood.idFraseEstadoAnimo === selected?.idFraseEstadoAnimo}
              color={color}
              onChange={() => onSelect(mood)}
              style={styles.choice}
              labelStyle={[styles.phrase, { color }]}
            />
            <Icon
              name={mood.icon?.name ?? getMoodFontAwesomeIcon(mood.nivel)}
              size={23}
              color={color}
              style={styles.glyph}
            />
          </View>
        );
      }}
    />
  );
}

/**
 * The glyph floats over the row: 16 from the edge plus 23 wide makes 39, within the 52 that the
 * choice keeps free on its right. Without pointer events it lets a tap there reach the radio.
 */
const styles = StyleSheet.create({
  list: pageColumn,
  row: { justifyContent: 'center' },
  choice: { minHeight: 52, paddingLeft: 16, paddingRight: 52, gap: 14 },
  phrase: { fontSize: 14, fontWeight: 'bold' },
  glyph: { position: 'absolute', right: 16, pointerEvents: 'none' },
});
