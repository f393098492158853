/*
 * Opens a modal with recently used places and hands back the one that is confirmed.
 * chooseSuggestion puts SuggestionsModal into an overlay and passes the overlay's resolve and
 * dismiss as choose and close. Ticking a row just marks it; the place is delivered when the
 * confirm button is pressed.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { placeKey, type RecentNetGroupRecord } from './choices';

/** Chooses net and group in one step, among those used lately. */
export const chooseSuggestion = (places: RecentNetGroupRecord[]) =>
  openOverlay<RecentNetGroupRecord>(({ resolve, dismiss }) => (
    <SuggestionsModal places={places} choose={resolve} close={dismiss} />
  ));

/**
 * The modal itself, its header and the cancel button share close, so leaving by any of them gives
 * no place.
 */
type Props = { places: RecentNetGroupRecord[]; choose: (place: RecentNetGroupRecord) => void; close: () => void };

function SuggestionsModal({ places, choose, close }: Props) {
  // Holds one place, so ticking another row moves the mark, and ticking the same row again keeps
  // it. Rows are compared by placeKey, which is also the list key, and not by object. Until
  // something is chosen the confirm button stays disabled.
  const [chosen, setChosen] = useState<RecentNetGroupRecord>();
  return (
    <AppModal label={t('MVL_redes_recientes')} onClose={close}>
      <HeaderModal title={t('MVL_redes_recientes')} onCloseModal={close} />
      <List
        data={places}
        keyExtractor={placeKey}
        ItemSeparatorComponent={SeparatorItem}
        ListFooterComponent={ListFinalMark}
        renderItem={({ item }) => (
          <CheckBox
            label={`${item.nombreRed} › ${item.nombreGrupo}`}
            checked={!!chosen && placeKey(chosen) === placeKey(item)}
            onChange={() => setChosen(item)}
            style={styles.row}
            labelStyle={styles.label}
          />
        )}
      />
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MSG_cerrar')}
        cancelBtnAction={close}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnDisabled={!chosen}
        confirmBtnAction={() => chosen && choose(chosen)}
      />
    </AppModal>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 65, paddingHorizontal: 16 },
  label: { fontSize: 16, color: AppColors.link },
});
