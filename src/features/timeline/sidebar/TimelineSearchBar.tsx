/*
 * Holds the text while it is typed and passes it up once submitted. From then on the field shows
 * the parent's `searched` and is read-only, and its change handler cancels the search instead of
 * editing.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { SearchQuelva } from '@/components/ui/screen/SearchQuelva';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/**
 * Counted without the spaces around the text, so " ab " is too short and "abc" is enough.
 */
const SHORTEST = 3;

type Props = {
  /** The search on show. The field can't be changed while there is one. */
  searched?: string;
  /**
   * Receives trimmed text of at least `SHORTEST` characters.
   */
  search: (text: string) => void;
  cancelSearch: () => void;
};

export function TimelineSearchBar({ searched, search, cancelSearch }: Props) {
  const [text, setText] = useState('');

  function start() {
    if (text.trim().length < SHORTEST) return void showAlert('', t('MSG_el_texto_buscado_es_demasiado_corto'));
    Keyboard.dismiss();
    search(text.trim());
    // Emptied because `searched` now fills the field; otherwise the old text would come back after
    // cancelling.
    setText('');
  }

  return (
    <View style={styles.bar}>
      <SearchQuelva
        placeholder={t('MVL_buscar_en_quelva')}
        searchText={searched ?? text}
        readOnly={!!searched}
        handleSearch={searched ? cancelSearch : setText}
        onSubmitEditing={searched ? undefined : start}
        containerStyle={styles.field}
      />
      {!searched && (
        <Touchable label={t('MSG_buscar')} onPress={start} style={styles.button}>
          <Icon name="search" size={22} color={AppColors.primary} />
        </Touchable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignSelf: 'center',
    width: '100%',
    maxWidth: 600,
    paddingHorizontal: 10,
    paddingVertical: 1,
  },
  field: { flex: 1 },
  button: { alignItems: 'flex-end', minWidth: 36, paddingRight: 4 },
});
